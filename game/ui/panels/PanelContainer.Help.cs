namespace WrackleGame;

// The button that leads from a window to its lesson.
public partial class PanelContainer
{
    /// <summary>Shown while the open panel has a <see cref="TutorialIDProvider"/>.</summary>
    [Authored] Button? _panelTutorialButton;

    protected override void OnCreated() => _panelTutorialButton.OrNull()?.Clicked.Add(OpenCurrentPanelTutorial);

    public void OpenCurrentPanelTutorial()
    {
        var lesson = TutorialIDProvider.TutorialID;
        if (lesson == TutorialID.None) return;
        Close();
        TutorialEvent.Dispatch(GameEventType.TutorialPanelPopup, lesson);
    }

    void ShowTutorialButton() =>
        _panelTutorialButton.OrNull()?.SceneObject.SetActive(TutorialIDProvider.TutorialID != TutorialID.None);
}
