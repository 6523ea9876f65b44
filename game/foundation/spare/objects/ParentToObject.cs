namespace WrackleGame;

/// <summary>Moves its object below another one when it starts.</summary>
public sealed class ParentToObject : Component
{
    [Authored] bool _keepWorldPosition = true;
    [Authored] Transform _newParent = null!;

    protected override void OnStarted() => Transform.SetParent(_newParent, _keepWorldPosition);
}
