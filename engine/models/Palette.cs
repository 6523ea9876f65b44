using System.Numerics;

namespace Keel;

/// <summary>A colour as sRGB parts from 0 to 1, with what its surface does (<see cref="Finish"/>).</summary>
readonly record struct Pigment(Vector3 Rgb, sbyte Finish)
{
    public Pigment Lit(float factor) => this with { Rgb = Rgb * factor };

    /// <summary>What several that lie side by side look like from afar.</summary>
    public static Pigment MeanOf(ReadOnlySpan<Pigment> tones)
    {
        var sum = Vector3.Zero;
        foreach (var tone in tones) sum += tone.Rgb;
        return tones[0] with { Rgb = sum / tones.Length };
    }
}

/// <summary>
/// A colour that can differ from figure to figure: coat, hat. Its place in the list is the number in <see cref="Finish.Slot"/>.
/// </summary>
public sealed record ColorSlot(string Name, Color Usual);

/// <summary>The colours that models may name. The first eight under "slots" can differ from object to object.</summary>
sealed class Palette
{
    readonly Dictionary<string, Pigment> _tones = [];

    public Palette(ModelItem text)
    {
        foreach (var name in text.Names.Where(name => name != "slots")) _tones[name] = new(RgbOf(text, name), Finish.Plain);
        if (text.Item("slots") is not { } slots) return;

        Slots = [.. slots.Names.Select(name => new ColorSlot(name, ColorOf(slots, name)))];
        if (Slots.Length > Finish.ColorSlots) throw slots.Fault($"at most {Finish.ColorSlots} slots");
        for (var i = 0; i < Slots.Length; i++) _tones[Slots[i].Name] = new(RgbOf(slots, Slots[i].Name), Finish.Slot(i));
    }

    public ColorSlot[] Slots { get; } = [];

    public bool TryGet(string name, out Pigment tone) => _tones.TryGetValue(name, out tone);

    static Vector3 RgbOf(ModelItem text, string name)
    {
        var color = ColorOf(text, name);
        return new(color.R, color.G, color.B);
    }

    static Color ColorOf(ModelItem text, string name) =>
        Color.TryParse(text.Text(name), out var color)
            ? color
            : throw text.Fault($"'{name}' needs a colour like \"#B98656\"", name);
}
