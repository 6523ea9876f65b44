/*
 * Shows a tutorial's title as a button and opens that tutorial on a click. CreateParameters hands
 * out the ID set on the widget, and Show writes the ID it receives into the same field, so the
 * click opens the page whose title is shown. Hovering enlarges the image or the text until the
 * pointer leaves or the button is clicked.
 */
namespace WrackleGame;

/// <summary>Leaves the guide for a lesson.</summary>
public sealed class TutorialButtonWidget
    : ParameterWidget<TutorialButtonWidget.Parameters>, IPointerEnterHandler, IPointerExitHandler
{
    public sealed record Parameters(TutorialID PageID) : BaseParameters
    {
        public override IEnumerable<string> Words => [Tutorial.GetTitle(PageID).Text];
    }

    [Authored] Button _button = null!;
    [Authored] Transform _imageTransform = null!;
    [Authored] Label _text = null!;
    [Authored] float _imageHoverScale = 1.1f, _textHoverScale = 1.05f;
    [Authored] TutorialID _tutorialPageID;

    protected override void OnCreated() => _button.Clicked.Add(OpenTutorialPage);

    public override BaseParameters CreateParameters(Dictionary<string, object?>? parameters) => new Parameters(_tutorialPageID);

    public void OpenTutorialPage()
    {
        // Without a UIManager only the closing is skipped; the event still goes out.
        GameManager.UIManager?.ClosePanel(PanelID.SurvivalGuide);
        TutorialEvent.Dispatch(GameEventType.TutorialPanelPopup, _tutorialPageID);
        ResetScales();
    }

    public void OnPointerEnter(PointerEvent e)
    {
        // A hit on anything but the image's own object enlarges the text.
        if (e.Hit.Object == _imageTransform.SceneObject) _imageTransform.LocalScale = new(_imageHoverScale);
        else _text.Transform.LocalScale = new(_textHoverScale);
    }

    public void OnPointerExit(PointerEvent e) => ResetScales();

    protected override void Show(Parameters parameters)
    {
        _tutorialPageID = parameters.PageID;
        _text.Term = Tutorial.GetTitle(_tutorialPageID);
    }

    void ResetScales() => _imageTransform.LocalScale = _text.Transform.LocalScale = new(1);
}
