/*
 * Paints a filled disc and, centred on it, the path of another glyph icon in a second colour. The
 * sheet that holds the icon calls Paint and draws the outline round the result.
 */
using SkiaSharp;

namespace Keel;

/// <summary>A sign on a coloured disc: it can be read over water and roofs alike.</summary>
public sealed class DiscIcon : BakedIcon
{
    const float SignShare = 0.62f;

    [Authored] GlyphIcon _sign = null!;
    [Authored] Ink _ink = null!;
    [Authored(Default = "light")] Ink _signInk = null!;

    /// <summary>Of the disc itself.</summary>
    public Ink Ink => _ink;

    internal override int Pixels => 96;

    internal override float Line => 5;

    /// <summary>
    /// Takes in the glyph's own recipe, so that a changed path also changes the hash under which
    /// the sheet is cached.
    /// </summary>
    internal override string Recipe => $"disc {_sign.Recipe} {_ink.Color} {_signInk.Color}";

    internal override void Paint(SKCanvas canvas, float margin)
    {
        var width = Pixels - 2 * margin;
        canvas.Translate(Pixels / 2f, Pixels / 2f);
        using var fill = IconPaint.Of(_ink.Color);
        canvas.DrawCircle(0, 0, width / 2, fill);
        canvas.Scale(width * SignShare / GlyphIcon.Drawn);
        // Applied to the path before the scale and the move above: its middle, 256, 256, lands on
        // the disc's centre.
        canvas.Translate(-GlyphIcon.Drawn / 2, -GlyphIcon.Drawn / 2);
        using var sign = _sign.MakePath();
        using var mark = IconPaint.Of(_signInk.Color);
        canvas.DrawPath(sign, mark);
    }
}
