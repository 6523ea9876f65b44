/*
 * Keeps its state as the index of the inherited list, 0 for off and 1 for on, so a flip is one
 * step by Previous or Next, which do nothing while the control isn't interactable.
 */
namespace WrackleGame;

/// <summary>An arrow list with two options, off and on. A click or submit flips it.</summary>
public sealed class ArrowToggle : ArrowList, ISubmitHandler, IPointerClickHandler
{
    [Authored] TermRef _offLabel;
    [Authored] TermRef _onLabel;

    public bool IsOn => Index > 0;

    /// <summary>
    /// Works only once OnCreated has added the options, since an empty list ignores any index.
    /// </summary>
    public void SetIsOnWithoutNotify(bool isOn) => SetIndexWithoutNotify(isOn ? 1 : 0);

    public void Toggle()
    {
        if (IsOn) Previous();
        else Next();
    }

    public override void AddOptions(IEnumerable<object> options) =>
        Log.Exception(new NotSupportedException("An arrow toggle has its own two options"), this);

    public void OnSubmit(UiEvent e) => Toggle();

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Button == MouseButton.Left) Toggle();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Called on the base because the override here only logs. The index goes from -1 to 0, so
        // the toggle starts off, without a signal.
        base.AddOptions([_offLabel, _onLabel]);
    }
}
