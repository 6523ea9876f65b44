namespace WrackleGame;

/// <summary>How the sea's current runs and how things sink.</summary>
public sealed class WorldPhysicsProperties : Asset
{
    [Authored] public Vector3 RelativeWrackleDirection;
    [Authored] public float RelativeWrackleSpeed;
    [Authored] public float MaximumWrackleForce = 150;

    /// <summary>A sinking thing becomes so many times heavier, and has this damping.</summary>
    [Authored] public float MassMultiplier = 15, NewDrag;

    /// <summary>How strongly the world's drift moves swimmers.</summary>
    [Authored] public float NavigatorWorldSpeedMultiplier = 0.0025f;

    /// <summary>What has sunk so deep is destroyed.</summary>
    [Authored] public float DestructionHeight = -30;

    /// <summary>The game's, or the defaults in a scene without one.</summary>
    public static WorldPhysicsProperties Current => GameSettings.Installed?.GameplaySettings.WorldPhysics ?? new();
}
