namespace Keel;

/// <summary>What one look of a control changes in its style; what isn't said stays.</summary>
public sealed class LookChange
{
    [Authored] Ink? _fill, _outline, _ring;
    [Authored] float? _outlineWidth, _shadow;
    [Authored] float _contentAlpha = 1;

    internal StyledLook Apply(BoxLook normal, float ringGap) => new(
        normal with
        {
            Fill = _fill?.Color ?? normal.Fill,
            Outline = _outline?.Color ?? normal.Outline,
            OutlineWidth = _outlineWidth ?? normal.OutlineWidth,
            Shadow = _shadow ?? normal.Shadow,
        },
        _ring is null ? null : new() { Fill = Color.Clear, Outline = _ring.Color, OutlineWidth = 3, Radius = normal.Radius + ringGap },
        _contentAlpha);
}

/// <param name="Ring">Drawn around the box: shows the selection to whoever plays without a mouse.</param>
/// <param name="ContentAlpha">The opacity of what lies on the box.</param>
public sealed record StyledLook(BoxLook Box, BoxLook? Ring, float ContentAlpha = 1);

/// <summary>A box by name: board, paper, slot, button. Panels name a style and never a colour.</summary>
public sealed class BoxStyle : Asset
{
    [Authored] Grain _grain;
    [Authored] Ink? _fill, _outline;
    [Authored] float _outlineWidth, _radius, _wave, _shadow;
    [Authored] float _shadowDrop = 5, _shadowSoftness = 16, _ringGap = 4;
    [Authored] Padding _padding;
    [Authored] LookChange? _highlighted, _pressed, _selected, _disabled;

    StyledLook[]? _looks;

    BoxStyle() { }

    public BoxStyle(string name, BoxLook look)
    {
        Name = name;
        _looks = [.. Enumerable.Repeat(new StyledLook(look, null), 5)];
    }

    /// <summary>Between the edge and what lies on the box.</summary>
    public Padding Padding => _padding;

    public float RingGap => _ringGap;

    public StyledLook For(Look look) => (_looks ??= MakeLooks())[(int)look];

    StyledLook[] MakeLooks()
    {
        var normal = new BoxLook
        {
            Grain = _grain, Fill = _fill?.Color ?? Color.Clear, Outline = _outline?.Color ?? Color.Clear, OutlineWidth = _outlineWidth,
            Radius = _radius, Wave = _wave, Shadow = _shadow, ShadowDrop = _shadowDrop, ShadowSoftness = _shadowSoftness,
        };
        return [new(normal, null), Changed(_highlighted), Changed(_pressed), Changed(_selected ?? _highlighted), Changed(_disabled)];

        StyledLook Changed(LookChange? change) => change?.Apply(normal, _ringGap) ?? new(normal, null);
    }
}
