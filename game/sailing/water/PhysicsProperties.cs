namespace WrackleGame;

/// <summary>
/// How a kind of thing behaves on the water: whether it floats, how finely that is computed, and what its body is like.
/// </summary>
public sealed class PhysicsProperties : Asset
{
    /// <summary>A visual's collider is copied to the controller's object instead of being used where it is.</summary>
    [Authored] public bool CopyVisualPrefabCollider = true;

    [Authored] public bool Buoyant = true;
    [Authored] public Buoyancy.QualityLevel BuoyancySetting;

    /// <summary>Far from the camera or out of its view, easing takes the place of forces.</summary>
    [Authored] public bool AllowsBuoyancyLevelOfDetail;
    [Authored] public float BuoyancyLevelOfDetailCameraDistance = float.MaxValue;
    [Authored] public bool FloatUpright;
    [Authored] public float UprightRotationalSpeed = 1;

    /// <summary>What doesn't float moves with the world instead of with the town.</summary>
    [Authored] public bool AttachToWorld;
    [Authored] public bool SlowDownNearTownheart;

    /// <summary>Water has 1000.</summary>
    [Authored, Limit(1)] public float Density = 500;

    /// <summary>Sample cells along each axis of the collider.</summary>
    [Authored] public Vector3 Slices = new(2);

    /// <summary>Only the cells inside a hull's shape carry it.</summary>
    [Authored] public bool IsConcave;
    [Authored] public int VoxelsLimit = 16;
    [Authored] public bool SpawnBeneathWaterSurface = true;

    /// <summary>The share of the way to the water level that one easing step covers.</summary>
    [Authored] public float WaterLevelLerp = 1;

    /// <summary>
    /// While a talk holds time, the thing itself follows the waves that are seen, with all that is on it; elsewhere only looks
    /// do.
    /// </summary>
    [Authored] public bool RidesShownWaves;

    [Authored] public bool IsTrigger;
    [Authored, Limit(0.001)] public float Mass = 1;
    [Authored] public float Drag = 1;
    [Authored] public float AngularDrag = 1;
    [Authored] public bool UseGravity = true;
    [Authored] public bool IsKinematic;
    [Authored] public Axes FreezePosition;
    [Authored] public Axes FreezeRotation;
}
