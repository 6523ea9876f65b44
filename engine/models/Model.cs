using System.Numerics;

namespace Keel;

/// <summary>
/// A baked model in three forms. What moves on its own is in <see cref="Parts"/> and not in the model's own meshes.
/// </summary>
public sealed class Model : ModelForms
{
    public required string Name { get; init; }

    /// <summary>Parents come before their children.</summary>
    public ModelPart[] Parts { get; init; } = [];

    /// <summary>Points that give light at night.</summary>
    public Vector3[] Lamps { get; init; } = [];

    /// <summary>Points where smoke rises while the place is at work.</summary>
    public Vector3[] Smokes { get; init; } = [];

    /// <summary>Named places: where to stand, to hold, to moor.</summary>
    public ModelAnchor[] Anchors { get; init; } = [];
}

public sealed class ModelPart : ModelForms
{
    public required string Name { get; init; }

    /// <summary>Index of the part it hangs on; -1 for the model itself.</summary>
    public int Parent { get; init; } = -1;

    /// <summary>Where the part's own origin, about which it turns, sits in its parent.</summary>
    public Vector3 Pivot { get; init; }
}

public abstract class ModelForms
{
    /// <summary>With bevels and gaps, for close views and icons.</summary>
    public Mesh Full { get; init; } = Mesh.Empty;

    /// <summary>For the town as it is played.</summary>
    public Mesh Low { get; init; } = Mesh.Empty;

    /// <summary>At most 1,500 triangles, for distance and for machines without a graphics card.</summary>
    public Mesh Far { get; init; } = Mesh.Empty;
}

/// <param name="Part">Index of the part that carries it, in whose space it is; -1 for the model itself.</param>
/// <param name="Turn">Degrees about the upward axis.</param>
public sealed record ModelAnchor(string Name, int Part, Vector3 Position, float Turn);
