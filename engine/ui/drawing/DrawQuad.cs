using System.Numerics;

namespace Keel;

public enum DrawKind : byte
{
    /// <summary>A board, paper or button: <see cref="DrawQuad.Source"/> is its <see cref="BoxLook"/>.</summary>
    Box,
    /// <summary>A part of a <see cref="Texture"/>.</summary>
    Texture,
    /// <summary>A letter of a <see cref="FontFace"/>.</summary>
    Glyph,
    /// <summary>The <see cref="Canvas"/> in <see cref="DrawQuad.Source"/> is drawn here.</summary>
    List,
}

/// <summary>
/// One thing to paint. Its corners are Origin, Origin + Across, Origin + Up and the sum of all: pixels of the screen, +y up, or
/// units of a canvas that stands in the world. A letter's origin is its place on the base line, its sides are one letter height
/// (the font's size) long.
/// </summary>
public struct DrawQuad
{
    public Vector2 Origin, Across, Up;

    /// <summary>
    /// Multiplies what is painted; its alpha holds all opacities above it. See <see cref="Color.Pack"/>; not premultiplied.
    /// </summary>
    public uint Tint;

    public DrawKind Kind;

    /// <summary>Index into <see cref="DrawList.Clips"/>; the first one clips nothing.</summary>
    public ushort Clip;

    /// <summary>The letter within its font.</summary>
    public ushort Glyph;

    /// <summary>
    /// A letter's border, in letter heights: the letter grown on all sides by so much. 0 for the letter itself. A texture with it
    /// shows only its shape, in the tint.
    /// </summary>
    public float Stroke;

    /// <summary>How much is painted, clockwise from the top: 1 is all, 0.25 the upper right quarter.</summary>
    public float Sweep;

    public object Source;

    /// <summary>
    /// Picture: the part to show, in its pixels, +y down. Box: its size in units, at which radius and outline are given.
    /// </summary>
    public Rect Part;
}
