using SkiaSharp;

namespace Keel;

/// <summary>A sprite that is painted from authored data, on one sheet with all others.</summary>
public abstract class BakedIcon : Sprite
{
    public override Texture Texture => Icons.Sheet.Texture;

    public override Rect Part => Icons.Sheet.PartOf(this);

    /// <summary>Its width and height on the sheet.</summary>
    internal abstract int Pixels { get; }

    /// <summary>How thick the dark line around it is, in pixels of the sheet.</summary>
    internal virtual float Line => MathF.Max(2.5f, Pixels * 0.02f);

    /// <summary>Up to this many pixels on either side of their middle, parts get a hair's breadth of that line.</summary>
    internal virtual int Thin => 0;

    /// <summary>Changes whenever the icon would look different.</summary>
    internal abstract string Recipe { get; }

    /// <summary>Fills the canvas, leaving the margin free for the outline.</summary>
    internal abstract void Paint(SKCanvas canvas, float margin);

    protected internal override void OnLoaded() => Icons.Sheet.Add(this);

    protected internal override void OnUnloaded() => Icons.Sheet.Remove(this);
}

/// <summary>An item, a building or a creature: its model, seen from above and from the side.</summary>
public sealed class ModelIcon : BakedIcon, IChecked
{
    [Authored] string _model = "";

    /// <summary>Degrees to turn the model further about its upward axis.</summary>
    [Authored] float _turn;

    /// <summary>For buildings, which are shown larger.</summary>
    [Authored] bool _large;

    internal override int Pixels => _large ? 192 : 128;

    public IEnumerable<string> FindFaults() => Models.FindFaults(_model);

    // The full line would make a girder of every rope.
    internal override int Thin => Pixels / 96;

    internal override string Recipe => $"{Models.Library.KeyOf(_model)} {_turn}";

    internal override void Paint(SKCanvas canvas, float margin) =>
        ModelPortrait.Paint(canvas, Models.Get(_model), Pixels, margin, _turn);
}

/// <summary>A flat sign for an action, a tab or a warning; white, to be tinted.</summary>
public sealed class GlyphIcon : BakedIcon
{
    internal const float Drawn = 512;

    /// <summary>The outline as SVG path data within 512 x 512.</summary>
    [Authored] string _path = "";

    internal override int Pixels => 128;

    internal override string Recipe => _path;

    internal override void Paint(SKCanvas canvas, float margin)
    {
        using var path = MakePath();
        var size = Pixels - 2 * margin;
        canvas.Translate(margin, margin);
        canvas.Scale(size / Drawn);
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.DrawPath(path, paint);
    }

    internal SKPath MakePath() =>
        SKPath.ParseSvgPathData(_path) ?? throw new InvalidDataException($"The glyph '{Name}' has no readable path");
}
