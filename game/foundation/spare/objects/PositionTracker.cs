namespace WrackleGame;

/// <summary>Follows a target over the water and keeps its own height.</summary>
public sealed class PositionTracker : SceneBehaviour
{
    [Authored] Transform? _targetTransform;

    protected override void OnFrame()
    {
        if (_targetTransform.Exists()) Transform.Position = _targetTransform.Position.SetY(Transform.Position.Y);
    }
}
