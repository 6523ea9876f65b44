namespace WrackleGame;

/// <summary>On a control that is shown and hidden in play: its group links the others anew.</summary>
public sealed class SelectableGroupMember : Component
{
    [Authored] SelectableGroup _selectableGroup = null!;

    protected override void OnEnabled() => _selectableGroup.Activate();

    protected override void OnDisabled()
    {
        if (_selectableGroup.Exists()) _selectableGroup.Activate();
    }
}
