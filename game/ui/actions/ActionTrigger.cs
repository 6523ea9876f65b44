/*
 * Binds a button to an action, given by Initialize or authored, and mirrors its label, icon and
 * state. A click runs Trigger, which passes it on to the action.
 */
namespace WrackleGame;

/// <summary>A button in a menu that shows an action and does it.</summary>
public sealed class ActionTrigger : Button
{
    [Authored] ActionBase? _action;
    [Authored] Image? _actionIconImage;
    [Authored] Label? _actionLabel;

    public ActionBase? Action { get; private set; }

    public Signal<ActionTrigger> OnSelected { get; } = new();

    /// <summary>Its menu reads the gamepad's button itself, and must not find the action done already.</summary>
    public bool IgnoresSubmit { get; set; }

    public void Initialize(ActionBase action)
    {
        Action = action;
        if (_actionLabel.Exists()) _actionLabel.Term = action.GetLabel();
        ShowIcon();
        SceneObject.SetActive(true);
    }

    public void Trigger()
    {
        // Asked again here, since Interactable is refreshed only once a frame and may be out of
        // date.
        if (Action is { IsInteractable: true }) Action.Trigger();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Clicked.Add(Trigger);
        // An action that Initialize set earlier takes precedence over the authored one.
        if (Action is null && _action is not null) Initialize(_action);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // The action's icon may have changed while the button was disabled.
        ShowIcon();
    }

    protected override void OnLateFrame()
    {
        if (Action is not null) Interactable = Action.IsInteractable;
    }

    public override void OnSubmit(UiEvent e)
    {
        // Only the submit event is held back; Trigger can still be called.
        if (!IgnoresSubmit) base.OnSubmit(e);
    }

    public override void OnSelect(UiEvent e)
    {
        base.OnSelect(e);
        OnSelected.Raise(this);
    }

    void ShowIcon()
    {
        if (_actionIconImage.Exists()) _actionIconImage.OverrideSprite = Action?.GetIcon();
    }
}
