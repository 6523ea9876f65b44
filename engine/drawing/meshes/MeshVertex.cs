using System.Numerics;
using System.Runtime.InteropServices;

namespace Keel;

/// <summary>
/// 20 bytes: position, normal as signed bytes (127 = 1) with the <see cref="Finish"/> in the fourth,
/// colour as sRGB bytes with the baked light in the fourth (255 = open sky, 0 = buried).
/// </summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public struct MeshVertex
{
    public Vector3 Position;
    public sbyte NormalX, NormalY, NormalZ;

    /// <summary>What the surface does besides reflecting light; see <see cref="Keel.Finish"/>.</summary>
    public sbyte Finish;

    public byte Red, Green, Blue;
    public byte Openness;

    public Vector3 Normal
    {
        readonly get => new Vector3(NormalX, NormalY, NormalZ) / 127f;
        set => (NormalX, NormalY, NormalZ) = (ToSigned(value.X), ToSigned(value.Y), ToSigned(value.Z));
    }

    static sbyte ToSigned(float value) => (sbyte)Math.Clamp(MathF.Round(value * 127), -127, 127);
}

/// <summary>
/// The values of <see cref="MeshVertex.Finish"/>: 1 to 127 glow (127 = full), -1 to -8 a colour slot, and these.
/// </summary>
public static class Finish
{
    public const sbyte Plain = 0;

    /// <summary>Thin cloth: each of its two sides is lit from both.</summary>
    public const sbyte Cloth = -127;

    public const int ColorSlots = 8;

    public static sbyte Glow(float strength) => (sbyte)Math.Clamp(MathF.Round(strength * 127), 1, 127);

    /// <summary>
    /// Slot 0 to 7. The vertex bears the slot's default colour; an object with colours of its own
    /// multiplies it by (its colour / default colour), which gives the same in sRGB and in linear light.
    /// </summary>
    public static sbyte Slot(int slot) => (sbyte)(-1 - slot);
}
