using System.Numerics;

namespace Keel;

/// <summary>All of a model that rules may lean on: what its text says without anything being baked.</summary>
public sealed class ModelLayout
{
    /// <summary>In place of a part's index: the model itself.</summary>
    public const int Body = -1;

    public static readonly ModelLayout None = new() { Name = "" };

    public required string Name { get; init; }

    /// <summary>What moves on its own. Parents come before their children.</summary>
    public ModelPart[] Parts { get; init; } = [];

    /// <summary>Named places: where to stand, to hold, to moor. Namesakes are numbered: shelf_1, shelf_2.</summary>
    public ModelAnchor[] Anchors { get; init; } = [];

    /// <summary>Points that give light at night.</summary>
    public Vector3[] Lamps { get; init; } = [];

    /// <summary>Points where smoke rises while the place is at work.</summary>
    public Vector3[] Smokes { get; init; } = [];

    /// <summary>One of each group is shown: the first, unless another is chosen.</summary>
    public ModelVariant[] Variants { get; init; } = [];

    /// <summary>Scenery of which little is in sight at once: it keeps its low form in the distance.</summary>
    public bool IsLarge { get; init; }

    /// <summary>The vertices of the ground that one can walk on.</summary>
    public Vector3[] GroundPoints { get; init; } = [];

    /// <summary>Three indices a triangle.</summary>
    public int[] GroundTriangles { get; init; } = [];

    /// <summary>Every group can also be left off, by an empty name.</summary>
    public bool HasVariant(string group, string name)
    {
        foreach (var variant in Variants)
            if (variant.Group == group && (name.Length == 0 || variant.Name == name)) return true;
        return false;
    }

    /// <summary>Where a part's origin rests in the model.</summary>
    public Vector3 PositionOf(int part) => part == Body ? Vector3.Zero : PositionOf(Parts[part].Parent) + Parts[part].Pivot;

    /// <summary>Where an anchor rests in the model.</summary>
    public Vector3 PositionOf(ModelAnchor anchor) => PositionOf(anchor.Part) + anchor.Position;

    internal bool IsShown(int index, IReadOnlyDictionary<string, string>? chosen)
    {
        var (group, name, isFirst) = Variants[index];
        return chosen is not null && chosen.TryGetValue(group, out var wanted) ? wanted == name : isFirst;
    }
}

/// <param name="Parent">Index of the part it hangs on, or <see cref="ModelLayout.Body"/>.</param>
/// <param name="Pivot">Where the part's own origin, about which it turns, sits in its parent.</param>
public sealed record ModelPart(string Name, int Parent, Vector3 Pivot);

/// <param name="Part">Index of the part that carries it, in whose space it is, or <see cref="ModelLayout.Body"/>.</param>
/// <param name="Turn">Degrees about the upward axis.</param>
public sealed record ModelAnchor(string Name, int Part, Vector3 Position, float Turn)
{
    /// <summary>Whether it bears the name, with or without a number.</summary>
    public bool IsOneOf(string name) => Name == name
        || (Name.StartsWith(name + "_", StringComparison.Ordinal) && char.IsAsciiDigit(Name[^1]));
}

/// <summary>One of several things that a model can wear in one place: group "hat", name "straw".</summary>
public sealed record ModelVariant(string Group, string Name, bool IsFirst);
