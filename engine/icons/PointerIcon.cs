using SkiaSharp;

namespace Keel;

/// <summary>
/// The mouse pointer: an arrow, perhaps with a sign of what a click will do. It points with its upper left corner.
/// </summary>
public sealed class PointerIcon : BakedIcon
{
    const string Arrow = "M0 0L0 330L78 262L128 378L190 352L140 240L242 236Z";

    [Authored] GlyphIcon? _sign;
    [Authored] Ink? _ink;

    internal override int Pixels => 96;

    internal override float Line => 5;

    internal override string Recipe => $"{Arrow} {_sign?.Recipe} {_ink?.Color}";

    /// <summary>For the system, which shows the pointer: as on the sheet, whose own pixels aren't kept.</summary>
    public Texture OwnTexture => field ??= PaintAlone();

    internal override void Paint(SKCanvas canvas, float margin)
    {
        canvas.Translate(margin, margin);
        canvas.Scale((Pixels - 2 * margin) / GlyphIcon.Drawn);
        using var arrow = SKPath.ParseSvgPathData(Arrow);
        using var paint = IconPaint.Of(Color.Parse("fff3d8"));
        canvas.DrawPath(arrow, paint);
        if (_sign is null) return;
        canvas.Translate(210, 210);
        canvas.Scale(0.59f);
        using var sign = _sign.MakePath();
        using var mark = IconPaint.Of(_ink?.Color ?? Color.White);
        canvas.DrawPath(sign, mark);
    }

    Texture PaintAlone()
    {
        using var painted = IconSheet.Painted(this);
        return new(Pixels, Pixels, painted.Bytes);
    }
}
