using SkiaSharp;

namespace Keel;

/// <summary>
/// A button of a gamepad or a mouse, as hints show it: its shape, its letter or sign, and the ways in which it is pushed.
/// </summary>
public sealed class ButtonIcon : BakedIcon
{
    enum Shape { Round, Wide, Stick, Cross, Mouse }

    [Flags]
    enum Ways { None = 0, Up = 1, Right = 2, Down = 4, Left = 8, All = 15 }

    static readonly Color Plain = Color.Parse("80634f"), Letter = Color.Parse("fff3d8"), Pushed = Color.Parse("ebae42");

    [Authored] Shape _shape;
    [Authored] string _text = "";

    /// <summary>Lines as SVG path data, 50 to each side of the middle.</summary>
    [Authored] string _sign = "";

    [Authored] Ink? _ink;
    [Authored] Ways _ways;

    internal override int Pixels => 96;

    internal override string Recipe => $"{_shape} {_text} {_sign} {_ink?.Color} {_ways}";

    internal override void Paint(SKCanvas canvas, float margin)
    {
        canvas.Translate(Pixels / 2f, Pixels / 2f);
        canvas.Scale((Pixels - 2 * margin) / 100);
        using var body = IconPaint.Of(_ink?.Color ?? Plain);
        using var pushed = IconPaint.Of(Pushed);
        switch (_shape)
        {
            case Shape.Round:
                canvas.DrawCircle(0, 0, 48, body);
                DrawWays(canvas, "M-35-33A48 48 0 0 1 35-33Z", pushed);
                break;
            case Shape.Wide:
                canvas.DrawRoundRect(new(-50, -31, 50, 31), 18, 18, body);
                break;
            case Shape.Stick:
                canvas.DrawCircle(0, 0, 32, body);
                DrawWays(canvas, "M0-50L15-37H-15Z", pushed);
                break;
            case Shape.Cross:
                canvas.DrawRoundRect(new(-17, -48, 17, 48), 7, 7, body);
                canvas.DrawRoundRect(new(-48, -17, 48, 17), 7, 7, body);
                // Broader than the arm, for in a row of hints the whole cross has but twenty pixels.
                DrawWays(canvas, "M0-50L34-10H-34Z", pushed);
                break;
            case Shape.Mouse:
                PaintMouse(canvas, body, pushed);
                break;
        }
        if (_text.Length > 0) PaintText(canvas);
        if (_sign.Length > 0) PaintSign(canvas);
    }

    /// <summary>Left and right are the buttons, up the wheel.</summary>
    void PaintMouse(SKCanvas canvas, SKPaint body, SKPaint pushed)
    {
        using var gap = IconPaint.Of(Color.Parse("4a322a"));
        var whole = new SKRect(-34, -48, 34, 48);
        canvas.DrawRoundRect(whole, 32, 32, body);
        canvas.Save();
        canvas.ClipRoundRect(new(whole, 32), antialias: true);
        if ((_ways & Ways.Left) != 0) canvas.DrawRect(new(-34, -48, -2, -4), pushed);
        if ((_ways & Ways.Right) != 0) canvas.DrawRect(new(2, -48, 34, -4), pushed);
        canvas.DrawRect(new(-34, -5, 34, -1), gap);
        canvas.DrawRect(new(-2, -48, 2, -4), gap);
        canvas.Restore();
        canvas.DrawRoundRect(new(-10, -40, 10, -12), 10, 10, gap);
        canvas.DrawRoundRect(new(-6, -36, 6, -16), 6, 6, (_ways & Ways.Up) != 0 ? pushed : body);
    }

    void PaintSign(SKCanvas canvas)
    {
        using var path = SKPath.ParseSvgPathData(_sign);
        using var line = IconPaint.Of(Letter);
        (line.IsStroke, line.StrokeWidth, line.StrokeCap, line.StrokeJoin) = (true, 9, SKStrokeCap.Round, SKStrokeJoin.Round);
        canvas.DrawPath(path, line);
    }

    void PaintText(SKCanvas canvas)
    {
        var face = Fonts.Main(FontKind.Heading);
        var size = _shape switch { Shape.Stick => 42, Shape.Round => _text.Length > 1 ? 54 : 66, _ => 56 };
        using var font = new SKFont(face.Typeface, size);
        using var paint = IconPaint.Of(Letter);
        canvas.DrawText(_text, 0, font.Size * face.CapHeight / 2, SKTextAlign.Center, font, paint);
    }

    /// <summary>The shape of the upward way, turned into each that is pushed.</summary>
    void DrawWays(SKCanvas canvas, string upward, SKPaint paint)
    {
        using var path = SKPath.ParseSvgPathData(upward);
        for (var quarter = 0; quarter < 4; quarter++)
        {
            if (((int)_ways & 1 << quarter) != 0) canvas.DrawPath(path, paint);
            canvas.RotateDegrees(90);
        }
    }
}
