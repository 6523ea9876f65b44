namespace WrackleGame;

/// <summary>
/// The sea's current and the push of the moving world, for navigation and drifting debris. Both are fixed for a scene.
/// </summary>
public sealed class PhysicsManager : SceneBehaviour
{
    public Vector3 MovingWorldDirection { get; } = Vector3.UnitZ;

    public float MovingWorldForce { get; private set; }

    /// <summary>Of length 1, or zero in a sea without a current.</summary>
    public Vector3 MovingWrackleDirection { get; private set; } = Vector3.UnitZ;

    public float MovingWrackleForce { get; private set; } = 500;

    /// <summary>The current as the force of one physics step.</summary>
    public Vector3 MainForce => MovingWrackleDirection * MovingWrackleForce * GameSpeedManager.FIXED_DELTA_TIME;

    public void Initialize()
    {
        MovingWorldForce = 0;
        UpdateWorldMovement(WorldPhysicsProperties.Current);
    }

    public void UpdateWorldMovement(WorldPhysicsProperties world)
    {
        var current = world.RelativeWrackleDirection.Direction() * (MovingWorldForce + world.RelativeWrackleSpeed);
        MovingWrackleForce = MathF.Min(current.Length(), world.MaximumWrackleForce);
        MovingWrackleDirection = current.Direction();
    }
}
