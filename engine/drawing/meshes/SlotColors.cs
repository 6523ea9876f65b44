using System.Numerics;

namespace Keel;

/// <summary>What a figure wears in place of its model's usual colours: coat, trousers, hat.</summary>
/// <param name="usual">The model's own colour for each slot.</param>
public sealed class SlotColors(IReadOnlyList<Color> usual)
{
    readonly Vector4[] _factors = [.. Enumerable.Repeat(Vector4.One, Finish.ColorSlots)];

    /// <summary>In light, by slot: vertices bear the usual colour with their own wear, which this leaves alone.</summary>
    public ReadOnlySpan<Vector4> Factors => _factors;

    /// <summary>Grows with every change.</summary>
    public int Version { get; private set; }

    public void Set(int slot, Color color)
    {
        _factors[slot] = color.ToLinear() / Vector4.Max(usual[slot].ToLinear(), new(0.001f));
        Version++;
    }
}
