using System.Numerics;

namespace Keel;

public enum FillKind { Whole, Horizontal, Vertical, Radial }

/// <summary>A styled box, a picture, or a picture on a box.</summary>
public class Image : Graphic
{
    [Authored] BoxStyle? _style;
    [Authored] Sprite? _sprite;
    [Authored] bool _keepsAspect = true, _fillsFromEnd;
    [Authored] FillKind _fill;
    [Authored] float _fillAmount = 1, _borderWidth;
    [Authored] Color _borderColor = Color.White;

    const float LookSeconds = 0.09f;

    static readonly BoxLook Nail = new()
    {
        Grain = Grain.Raised, Fill = new(0.82f, 0.80f, 0.76f), Outline = new(0.24f, 0.16f, 0.13f),
        OutlineWidth = 1.6f, Radius = 4,
    };

    Sprite? _overrideSprite;
    Look _look;
    bool _hasRing;
    StyledLook? _shown, _lookFrom;

    public BoxStyle? Style
    {
        get => _style;
        set
        {
            if (_style == value) return;
            _style = value;
            ShowLook(1);
        }
    }

    /// <summary>The picture of its own; an <see cref="OverrideSprite"/> may hide it.</summary>
    public Sprite? Sprite { get => _sprite; set => Set(ref _sprite, value, changesSize: true); }

    /// <summary>Shown instead of <see cref="Sprite"/> until it is none again.</summary>
    public Sprite? OverrideSprite { get => _overrideSprite; set => Set(ref _overrideSprite, value); }

    public Sprite? ShownSprite => _overrideSprite ?? _sprite;

    /// <summary>A whole picture in place of a sprite: a portrait, a camera's view.</summary>
    public Texture? Texture
    {
        get => ShownSprite?.Texture;
        set
        {
            if (value != Texture) Sprite = value is null ? null : new Sprite("", value);
        }
    }

    /// <summary>A line around the picture's shape, in units; 0 for none.</summary>
    public float BorderWidth { get => _borderWidth; set => Set(ref _borderWidth, value); }

    public FillKind Fill { get => _fill; set => Set(ref _fill, value); }

    /// <summary>0 to 1, from the left, from below or clockwise from the top.</summary>
    public float FillAmount { get => _fillAmount; set => Set(ref _fillAmount, value.Clamp01()); }

    /// <summary>Which of its style's looks it shows; the control that owns it decides.</summary>
    public Look Look
    {
        get => _look;
        set
        {
            if (_look == value) return;
            _look = value;
            // In a template; its style may not have been read yet.
            if (_style is null || !SceneObject.IsInPlay) return;
            _lookFrom = Shown;
            // A press must be felt at once.
            BeginFade(value == Look.Pressed ? 0 : LookSeconds);
        }
    }

    /// <summary>The ring of the selection around whatever look it shows: also what can't be used can be selected.</summary>
    public bool HasRing { get => _hasRing; set => Set(ref _hasRing, value); }

    StyledLook? Shown => _shown ??= _style?.For(_look);

    protected internal override float ContentAlpha => Shown?.ContentAlpha ?? 1;

    protected internal override void ShowFade(float progress)
    {
        base.ShowFade(progress);
        ShowLook(progress);
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        ShowLook(1);
    }

    void ShowLook(float progress)
    {
        if (!SceneObject.IsInPlay) return;
        _shown = _style?.For(_look);
        if (progress < 1 && _shown is { } look && _lookFrom is { } from) _shown = StyledLook.Mix(from, look, progress);
        RectTransform.Nudge = new(0, _shown?.Lift ?? 0);
        MarkDrawing();
    }

    protected internal override LayoutSizes Measure(int axis) =>
        _style is null && _sprite is { } sprite ? LayoutSizes.Fixed(sprite.Size[axis]) : default;

    protected internal override void Paint(Painter painter)
    {
        var rect = RectTransform.Rect;
        var sweep = _fill == FillKind.Radial ? _fillAmount : 1;
        if (_style is { } style && Shown is { } look)
        {
            painter.Box(FilledPart(rect), look.Box, Painted, sweep);
            var ring = _hasRing ? style.For(Look.Selected).Ring : look.Ring;
            if (ring is not null) painter.Box(rect.Grow(style.RingGap), ring, Painted);
            if (style.HasNails) PaintNails(painter, rect);
            rect = style.Padding.Inside(rect);
        }
        if (ShownSprite is not { } sprite) return;
        if (_keepsAspect) rect = FitInto(rect, sprite.Size);
        var shown = FilledPart(rect);
        var part = sprite.Part;
        if (shown != rect)
        {
            var scale = part.Size / rect.Size;
            // The picture's y points down.
            var cut = new Vector2(shown.X - rect.X, rect.Max.Y - shown.Max.Y);
            part = new(part.Min + cut * scale, shown.Size * scale);
        }
        if (_borderWidth > 0) PaintBorder(painter, shown, sprite.Texture, part, sweep);
        painter.Texture(shown, sprite.Texture, part, Painted, sweep);
    }

    void PaintBorder(Painter painter, Rect rect, Texture texture, Rect part, float sweep)
    {
        const int copies = 12;
        for (var i = 0; i < copies; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / copies);
            painter.Texture(rect.Move(new Vector2(cos, sin) * _borderWidth), texture, part, _borderColor, sweep, isShape: true);
        }
    }

    void PaintNails(Painter painter, Rect rect)
    {
        const float inset = 13, size = 7;
        painter.Box(new(rect.X + inset - size / 2, rect.Center.Y - size / 2, size, size), Nail, Painted);
        painter.Box(new(rect.Max.X - inset - size / 2, rect.Center.Y - size / 2, size, size), Nail, Painted);
    }

    Rect FilledPart(Rect rect)
    {
        if (_fillAmount >= 1) return rect;
        var size = _fill switch
        {
            FillKind.Horizontal => new Vector2(rect.Width * _fillAmount, rect.Height),
            FillKind.Vertical => new Vector2(rect.Width, rect.Height * _fillAmount),
            _ => rect.Size,
        };
        return new(_fillsFromEnd ? rect.Max - size : rect.Min, size);
    }

    static Rect FitInto(Rect rect, Vector2 size)
    {
        if (size.X <= 0 || size.Y <= 0) return rect;
        var fitted = size * MathF.Min(rect.Width / size.X, rect.Height / size.Y);
        return new(rect.Center - fitted / 2, fitted);
    }

    void Set<T>(ref T field, T value, bool changesSize = false)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MarkDrawing();
        if (changesSize) MarkLayout();
    }
}
