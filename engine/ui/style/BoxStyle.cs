namespace Keel;

/// <param name="Ring">Drawn around the box: shows the selection to whoever plays without a mouse.</param>
/// <param name="ContentAlpha">The opacity of what lies on the box.</param>
/// <param name="Lift">How far it stands above its place.</param>
public sealed record StyledLook(BoxLook Box, BoxLook? Ring = null, float ContentAlpha = 1, float Lift = 0)
{
    /// <summary>On the way from one look to another; the ring is there at once.</summary>
    public static StyledLook Mix(StyledLook from, StyledLook to, float progress) => to with
    {
        Box = to.Box with
        {
            Fill = Color.Lerp(from.Box.Fill, to.Box.Fill, progress),
            Outline = Color.Lerp(from.Box.Outline, to.Box.Outline, progress),
            Shadow = Numbers.Lerp(from.Box.Shadow, to.Box.Shadow, progress),
        },
        ContentAlpha = Numbers.Lerp(from.ContentAlpha, to.ContentAlpha, progress),
        Lift = Numbers.Lerp(from.Lift, to.Lift, progress),
    };
}

/// <summary>
/// A box by name: board, paper, slot, button. Panels name a style and never a colour. The looks of a control follow from the
/// normal one: a little lighter, darker, with a ring around it, pale.
/// </summary>
public sealed class BoxStyle : Asset
{
    const float AlmostWhite = 0.8f;
    const float PressedDepth = 2;

    [Authored] Grain _grain;
    [Authored] Ink? _fill, _outline;
    [Authored] float _outlineWidth, _radius, _wave, _shadow;
    [Authored] float _shadowDrop = 5, _shadowSoftness = 16, _lift;
    [Authored] bool _nails;
    [Authored] Padding _padding;
    [Authored(Default = "mustard")] Ink? _ring;
    [Authored(Default = "grey")] Ink? _disabled;
    /// <summary>Between the box and its ring.</summary>
    [Authored] float _ringGap = 4;
    /// <summary>
    /// How much of the fill is seen while nobody touches it: 0 for a row that only shows when it is pointed at.
    /// </summary>
    [Authored] float _restingFill = 1;
    /// <summary>The opacity of what lies on the greyed box: more where it can't be changed but is still read.</summary>
    [Authored] float _greyedContent = 0.8f;

    StyledLook[]? _looks;

    BoxStyle() { }

    public BoxStyle(string name, BoxLook look)
    {
        Name = name;
        _looks = [.. Enumerable.Repeat(new StyledLook(look), 5)];
    }

    /// <summary>Between the edge and what lies on the box.</summary>
    public Padding Padding => _padding;

    public float RingGap => _ringGap;

    /// <summary>One at the left and one at the right end.</summary>
    public bool HasNails => _nails;

    public StyledLook For(Look look) => (_looks ??= MakeLooks())[(int)look];

    StyledLook[] MakeLooks()
    {
        var fill = _fill?.Color ?? Color.Clear;
        var normal = new BoxLook
        {
            Grain = _grain, Fill = fill, Outline = _outline?.Color ?? Color.Clear, OutlineWidth = _outlineWidth,
            Radius = _radius, Wave = _wave, Shadow = _shadow, ShadowDrop = _shadowDrop, ShadowSoftness = _shadowSoftness,
        };
        var ring = _ring is null
            ? null
            : new BoxLook { Fill = Color.Clear, Outline = _ring.Color, OutlineWidth = 3.5f, Radius = _radius + _ringGap };
        var pale = _disabled is null ? fill : Color.Lerp(fill, _disabled.Color, 0.6f).WithAlpha(fill.A);
        return
        [
            new(normal with { Fill = fill.WithAlpha(fill.A * _restingFill) }, Lift: _lift),
            new(normal with { Fill = Shade(fill, 1.22f) }, Lift: _lift),
            new(normal with { Fill = Shade(fill, 0.84f), Shadow = _shadow * 0.4f },
                Lift: _shadow > 0 ? _lift - PressedDepth : _lift),
            new(normal with { Fill = Shade(fill, 1.05f) }, ring, Lift: _lift),
            new(normal with { Fill = pale.WithAlpha(pale.A * _restingFill), Shadow = _shadow * 0.5f },
                ContentAlpha: _greyedContent, Lift: _lift),
        ];
    }

    /// <summary>What is almost white can't become lighter: there a pointer makes it darker.</summary>
    static Color Shade(Color color, float factor)
    {
        if (factor > 1 && color.G > AlmostWhite) factor = 1 - (factor - 1) * 0.3f;
        return new(MathF.Min(1, color.R * factor), MathF.Min(1, color.G * factor), MathF.Min(1, color.B * factor), color.A);
    }
}
