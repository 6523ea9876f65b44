/*
 * Holds a colour as four floats and converts it to and from linear light, packed bytes and hex
 * text. Parse and TryParse go through Unpack, and ToHex through Pack, so text and bytes share one
 * layout. Only packing clamps the parts; the vector conversions and tinting let values outside 0
 * to 1 through.
 */
using System.Globalization;
using System.Numerics;

namespace Keel;

/// <summary>A colour as painters name it (sRGB), each part from 0 to 1; alpha isn't multiplied in.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static Color White => new(1, 1, 1);
    public static Color Black => new(0, 0, 0);
    public static Color Clear => new(0, 0, 0, 0);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>
    /// Blends the sRGB values as they are, not the light, and alpha along with them; t is held to 0
    /// to 1.
    /// </summary>
    public static Color Lerp(Color a, Color b, float t) => FromVector(Vector4.Lerp(a.ToVector(), b.ToVector(), t.Clamp01()));

    /// <summary>Tints one colour with another.</summary>
    public static Color operator *(Color a, Color b) => FromVector(a.ToVector() * b.ToVector());

    public Vector4 ToVector() => new(R, G, B, A);

    public static Color FromVector(Vector4 v) => new(v.X, v.Y, v.Z, v.W);

    /// <summary>The amounts of light, as shaders add them up.</summary>
    public Vector4 ToLinear() => new(ToLight(R), ToLight(G), ToLight(B), A);

    public static Color FromLinear(Vector4 light) => new(FromLight(light.X), FromLight(light.Y), FromLight(light.Z), light.W);

    /// <summary>Four bytes that lie in memory as red, green, blue, alpha.</summary>
    public uint Pack() => ToByte(R) | ToByte(G) << 8 | ToByte(B) << 16 | ToByte(A) << 24;

    public static Color Unpack(uint packed) =>
        new((packed & 255) / 255f, (packed >> 8 & 255) / 255f, (packed >> 16 & 255) / 255f, (packed >> 24) / 255f);

    /// <summary>Reads "rgb", "rrggbb" or "rrggbbaa", with or without a leading "#".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        // On failure the caller gets all zeros, alpha included, since default skips the
        // constructor's alpha of 1.
        color = default;
        text = text.TrimStart('#');
        if (text.Length is not (3 or 6 or 8)) return false;
        if (!uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var digits)) return false;
        // Each digit is doubled: "f80" becomes ff8800, and the next step adds the alpha to make
        // ff8800ff.
        if (text.Length == 3) digits = (digits >> 8 & 15) * 0x110000 + (digits >> 4 & 15) * 0x1100 + (digits & 15) * 0x11;
        if (text.Length != 8) digits = digits << 8 | 255;
        // Text has red in the highest byte, Unpack expects it in the lowest, so the byte order is
        // turned round.
        color = Unpack(System.Buffers.Binary.BinaryPrimitives.ReverseEndianness(digits));
        return true;
    }

    /// <inheritdoc cref="TryParse"/>
    public static Color Parse(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"'{text}' is no colour");

    public string ToHex()
    {
        var digits = System.Buffers.Binary.BinaryPrimitives.ReverseEndianness(Pack());
        // Full alpha is dropped, which TryParse puts back when it reads six digits.
        return (digits & 255) == 255 ? (digits >> 8).ToString("x6") : digits.ToString("x8");
    }

    /// <summary>
    /// Without the clamp a part above 1 would spill into the next colour's bits in Pack.
    /// </summary>
    static uint ToByte(float part) => (uint)Numbers.RoundToInt(part.Clamp01() * 255);

    static float ToLight(float part) => part <= 0.04045f ? part / 12.92f : MathF.Pow((part + 0.055f) / 1.055f, 2.4f);

    /// <summary>
    /// Undoes ToLight. Negative light takes the straight branch, so the power never sees it and
    /// can't return NaN.
    /// </summary>
    static float FromLight(float light) => light <= 0.0031308f ? light * 12.92f : 1.055f * MathF.Pow(light, 1 / 2.4f) - 0.055f;
}
