namespace WrackleGame;

/// <summary>Turns a look of fish about its middle, so that they swim instead of drifting.</summary>
public sealed class CirclingFish : Component
{
    /// <summary>Degrees a second.</summary>
    [Authored] float _speed = -40;

    // Beyond the town's reach nobody could see it.
    protected override void OnStarted() => Enabled = GetInParents<Wrackle>().Exists();

    protected override void OnFrame() =>
        Transform.LocalRotation = Angles.FromEuler(0, Transform.LocalRotation.Euler().Y + _speed * Clock.Delta, 0);
}
