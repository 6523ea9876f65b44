namespace WrackleGame;

/// <summary>How the sea's current runs, how the world moves by, and how things sink.</summary>
public sealed class WorldPhysicsProperties : Asset
{
    [Authored] public Vector3 RelativeWrackleDirection;
    [Authored] public float RelativeWrackleSpeed;
    [Authored] public float MaximumWrackleForce = 150;
    [Authored] public float WorldMass = 10;
    [Authored] public float WorldDrag = 0.8f;
    [Authored] public float WorldAngularDrag = 0.2f;

    /// <summary>A sinking thing becomes so many times heavier, and has this damping.</summary>
    [Authored] public float MassMultiplier = 15, NewDrag;

    /// <summary>How strongly the world's drift moves swimmers.</summary>
    [Authored] public float NavigatorWorldSpeedMultiplier = 0.0025f;

    /// <summary>What has sunk so deep is destroyed.</summary>
    [Authored] public float DestructionHeight = -30;

    /// <summary>The game's, or the defaults in a scene without one.</summary>
    public static WorldPhysicsProperties Current => GameSettings.Installed?.GameplaySettings.WorldPhysics ?? new();
}
