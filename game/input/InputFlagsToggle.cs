/*
 * Shows or hides its own object by whether the active input matches _flags. OnEnabled hides it at
 * once on a mismatch; later device changes reach OnActiveInputUpdated, which uses animator
 * triggers where it can.
 */
namespace WrackleGame;

/// <summary>Shows its object only to those who play with certain devices, perhaps with a movement.</summary>
public sealed class InputFlagsToggle : Component
{
    [Authored] InputFlags _flags = InputFlags.All;
    [Authored] string _enableTrigger = "";
    [Authored] string _disableTrigger = "";

    Animator? _animator;

    bool IsMeant => WrackleInputManager.HasActiveInput(_flags);

    protected override void OnCreated()
    {
        _animator = Get<Animator>();
        // Added here and not in OnEnabled, since a hidden object must still hear the change that
        // shows it again.
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);
    }

    protected override void OnEnabled()
    {
        if (!IsMeant) SceneObject.SetActive(false);
    }

    void OnActiveInputUpdated(GameEvent? gameEvent)
    {
        if (IsMeant)
        {
            SceneObject.SetActive(true);
            TryTrigger(_enableTrigger);
        }
        // The movement hides it at its end.
        else if (!TryTrigger(_disableTrigger)) SceneObject.SetActive(false);
    }

    bool TryTrigger(string trigger)
    {
        if (!_animator.Exists() || trigger.Length == 0) return false;
        // Clears a trigger still waiting from an earlier change, so only the newest one counts.
        _animator.ResetTrigger(_enableTrigger);
        _animator.ResetTrigger(_disableTrigger);
        _animator.SetTrigger(trigger);
        return true;
    }
}
