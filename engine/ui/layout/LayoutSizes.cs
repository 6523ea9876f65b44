namespace Keel;

/// <summary>
/// What an element asks for along one axis: never less than Min, Preferred if there is room, and of what is left over a share
/// by the weight of Flexible.
/// </summary>
public readonly record struct LayoutSizes(float Min, float Preferred, float Flexible = 0)
{
    public static LayoutSizes Fixed(float size) => new(size, size);

    public LayoutSizes Add(LayoutSizes other) => new(Min + other.Min, Preferred + other.Preferred, Flexible + other.Flexible);

    public LayoutSizes Join(LayoutSizes other) =>
        new(MathF.Max(Min, other.Min), MathF.Max(Preferred, other.Preferred), MathF.Max(Flexible, other.Flexible));
}

/// <summary>What the layout remembers of a rectangle, so that unchanged parts cost nothing.</summary>
struct LayoutState
{
    public LayoutSizes Width, Height;

    /// <summary>The sizes above are out of date.</summary>
    public bool IsWidthStale = true, IsHeightStale = true;

    /// <summary>Something here or below must be placed anew.</summary>
    public bool IsUnsettled = true;

    public LayoutState() { }
}
