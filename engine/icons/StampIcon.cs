/*
 * Builds the stamp in layers, each over the last: paper with holes cut from its edge, a coloured
 * field with a glow, the subject's own painted picture, then the value if there is one. The field
 * lies within the paper and the subject within the field, so a change to the margin moves them
 * all.
 */
using SkiaSharp;

namespace Keel;

/// <summary>Another icon as a postage stamp: on a coloured field, with a perforated edge and perhaps a face value.</summary>
public sealed class StampIcon : BakedIcon
{
    /// <summary>
    /// Steps along an edge, not holes: both corners get one, which makes eight to a side.
    /// </summary>
    const int Holes = 7;
    const float HoleRadius = 4.4f, Border = 10, Room = 4;

    static readonly SKColor Paper = new(0xFF, 0xF6, 0xE0), Dark = new(0x3E, 0x29, 0x22);

    [Authored] BakedIcon _subject = null!;
    [Authored] Color _field = Color.White;
    [Authored] string _value = "";

    internal override int Pixels => 128;

    internal override float Line => 1.6f;

    internal override string Recipe => $"{_subject.Recipe} {Field} {_value} {Border}";

    /// <summary>
    /// Leaves out the alpha of the authored colour, so the field is opaque.
    /// </summary>
    SKColor Field => (SKColor)new SKColorF(_field.R, _field.G, _field.B);

    internal override void Paint(SKCanvas canvas, float margin)
    {
        // A square that filled its cell would bleed into its neighbours on the sheet when they are drawn small.
        var sheet = SKRect.Inflate(SKRect.Create(Pixels, Pixels), -margin - Room, -margin - Room);
        var field = SKRect.Inflate(sheet, -Border, -Border);
        PaintPaper(canvas, sheet);

        using var glow = SKShader.CreateRadialGradient(new(field.MidX, field.MidY - 8), field.Width * 0.7f,
            [Paper.WithAlpha(130), Paper.WithAlpha(0)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Color = Field, IsAntialias = true };
        canvas.DrawRoundRect(field, 3, 3, paint);
        // The shader takes the place of the colour: the second pass lays only the glow over the
        // field.
        paint.Shader = glow;
        canvas.DrawRoundRect(field, 3, 3, paint);

        using var subject = IconSheet.Painted(_subject);
        var room = _subject is GlyphIcon ? 12 : 3;
        canvas.DrawBitmap(subject, SKRect.Inflate(field, -room, -room), new SKSamplingOptions(SKCubicResampler.Mitchell));
        if (_value.Length > 0) PaintValue(canvas, field.Right - 4, field.Bottom - 5);
    }

    static void PaintPaper(SKCanvas canvas, SKRect sheet)
    {
        using var paint = new SKPaint { Color = Paper, IsAntialias = true };
        canvas.DrawRect(sheet, paint);
        // From here circles erase to transparency, whatever the paint's colour.
        paint.BlendMode = SKBlendMode.Clear;
        for (var i = 0; i <= Holes; i++)
        {
            // Serves as x and as y, which works only while the sheet is square and as far from the
            // top as from the left.
            var along = sheet.Left + sheet.Width * i / Holes;
            foreach (var edge in (float[])[sheet.Left, sheet.Right])
            {
                canvas.DrawCircle(along, edge, HoleRadius, paint);
                canvas.DrawCircle(edge, along, HoleRadius, paint);
            }
        }
    }

    void PaintValue(SKCanvas canvas, float right, float baseLine)
    {
        using var font = new SKFont(Fonts.Main(FontKind.Heading).Typeface, 34);
        using var paint = new SKPaint { Color = Dark, IsAntialias = true, IsStroke = true, StrokeWidth = 6 };
        paint.StrokeJoin = SKStrokeJoin.Round;
        // The stroke reaches 3 pixels beyond the letters; the fill then covers its inner half and
        // leaves a dark rim.
        canvas.DrawText(_value, right, baseLine, SKTextAlign.Right, font, paint);
        (paint.Color, paint.IsStroke) = (Paper, false);
        canvas.DrawText(_value, right, baseLine, SKTextAlign.Right, font, paint);
    }
}
