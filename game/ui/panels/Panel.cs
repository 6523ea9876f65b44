namespace WrackleGame;

/// <summary>One page of the game's UI. A <see cref="PanelContainer"/> shows it.</summary>
public class Panel : UiElement
{
    [Authored] PanelID _id = PanelID.None;
    [Authored] TermRef _titleString;
    [Authored] SoundEvent? _openSound;
    [Authored] SoundEvent? _closeSound;

    public virtual PanelID ID => _id;

    public virtual TermRef Title => _titleString;

    public Signal Closed { get; } = new();

    /// <summary>Once, while the game loads, though the panel is hidden.</summary>
    public virtual void Initialize() { }

    public virtual bool CanBeOpened(PanelID id, IPanelContext? context) => id == ID;

    public bool IsOpen() => SceneObject.ActiveSelf;

    /// <summary>False when it refuses; then another panel is asked.</summary>
    public virtual bool Open(PanelID id, IPanelContext? context)
    {
        if (id != ID) return false;
        OnOpen(context);
        FinalUpdate.RegisterEndOfFrameOneShot(DispatchPanelOpenEvent);
        AudioManager.PlayOneShot(_openSound);
        SceneObject.SetActive(true);
        OnOpened(context);
        // The stick's pointer would keep the D-pad from the controls that are selected here.
        if (GetInChildren<SelectableGroup>(includeInactive: true).Exists()) WrackleInputManager.PutJoystickMouseAway();
        return true;
    }

    public virtual void Close()
    {
        OnClose();
        // A gamepad begins at the top next time, and not on the button that it pressed last.
        Get<SelectableGroup>()?.DeselectSelected();
        Closed.Raise();
        AudioManager.PlayOneShot(_closeSound);
        FinalUpdate.RegisterEndOfFrameOneShot(DispatchPanelClosedEvent);
        SceneObject.SetActive(false);
    }

    /// <summary>For close buttons. The window goes with its panel: left empty, it would still shade and block the town.</summary>
    public void ClickClose()
    {
        if (GetInParents<PanelContainer>().OrNull() is { } window && window.OpenPanel == this) window.Close();
        else Close();
    }

    /// <summary>Before the panel is shown.</summary>
    protected virtual void OnOpen(IPanelContext? context) { }

    protected virtual void OnOpened(IPanelContext? context) { }

    protected virtual void OnClose() { }

    public virtual void OnContainerStateChanged(PanelContainerState state) { }

    protected void DispatchPanelOpenEvent() => PanelEvent.DispatchPanelOpenedEvent(this);

    protected void DispatchPanelClosedEvent() => PanelEvent.DispatchPanelClosedEvent(this);
}
