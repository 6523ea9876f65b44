/*
 * Registers an object with WrackleInputManager to receive cancels while it is enabled. OnFrame
 * retries until GetUICancel reports no cancel, then pushes it once. TryCancel holds the reaction,
 * which CancelTrigger turns into a signal.
 */
namespace WrackleGame;

/// <summary>Lets "cancel" close or undo something while it is shown.</summary>
public abstract class CancelTriggerBase : SceneBehaviour, ICancelable
{
    [Authored] InputFlags _activeInputs = InputFlags.All;

    bool _push;

    public bool HasActiveInput() => WrackleInputManager.HasActiveInput(_activeInputs);

    public virtual Front Front => Front.Panel;

    public abstract bool TryCancel();

    protected override void OnEnabled()
    {
        _push = true;
        TryPush();
    }

    protected override void OnFrame() => TryPush();

    protected override void OnDisabled()
    {
        _push = false;
        WrackleInputManager.RemoveCancelable(this);
    }

    // The press that showed it must not cancel it.
    void TryPush()
    {
        if (!_push || WrackleInputManager.GetUICancel(false)) return;
        _push = false;
        WrackleInputManager.PushCancelable(this);
    }
}

public sealed class CancelTrigger : CancelTriggerBase
{
    public Signal Canceled { get; } = new();

    public override bool TryCancel()
    {
        // A refused cancel leaves it registered and raises nothing.
        if (!HasActiveInput()) return false;
        // Once pushed, _push is false, so after this it stays unregistered until it is disabled
        // and enabled again.
        WrackleInputManager.RemoveCancelable(this);
        Canceled.Raise();
        return true;
    }
}
