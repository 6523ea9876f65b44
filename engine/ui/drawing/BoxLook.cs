namespace Keel;

/// <summary>What a box is made of.</summary>
public enum Grain : byte
{
    Plain,
    /// <summary>Boards, as many as fit at about 30 units each.</summary>
    Wood,
    Paper,
    /// <summary>Sunken: dark at the top.</summary>
    Slot,
    /// <summary>Raised: light at the top, a light upper and a dark lower edge.</summary>
    Raised,
}

/// <summary>
/// How a box with round corners is painted; one shader draws them all. A clear fill leaves the outline alone, and a radius is
/// never more than half the box. Lengths are in units of the canvas: a quad's pixels for
/// each unit are the length of its Across divided by the width of its Part.
/// </summary>
public sealed record BoxLook
{
    public Grain Grain { get; init; }
    public Color Fill { get; init; } = Color.White;
    public Color Outline { get; init; }

    /// <summary>The outline lies on the edge, half of it outside.</summary>
    public float OutlineWidth { get; init; }
    public float Radius { get; init; }

    /// <summary>How far a hand-cut edge strays from the straight line.</summary>
    public float Wave { get; init; }

    /// <summary>The shadow's darkness, 0 to 1.</summary>
    public float Shadow { get; init; }
    public float ShadowDrop { get; init; } = 5;
    public float ShadowSoftness { get; init; } = 16;
}
