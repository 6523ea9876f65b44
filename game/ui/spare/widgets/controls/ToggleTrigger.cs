namespace WrackleGame;

/// <summary>Switches a toggle on whenever its own object is shown.</summary>
public sealed class ToggleTrigger : Component
{
    [Authored] Toggle _target = null!;
    [Authored] bool _withoutNotify = true;
    [Authored] bool _selects;

    protected override void OnEnabled()
    {
        if (_withoutNotify) _target.SetIsOnWithoutNotify(true);
        else _target.IsOn = true;
        if (_selects) _target.Select();
    }
}
