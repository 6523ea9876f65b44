using System.Numerics;

namespace Keel;

/// <summary>Something visible on a canvas, which the pointer can hit.</summary>
public abstract class Graphic : UiElement
{
    [Authored] Color _color = Color.White;
    [Authored] Ink? _ink;
    [Authored] bool _takesPointer = true;
    [Authored] Padding _pointerPadding;

    Color _tint = Color.White, _tintFrom = Color.White, _tintTo = Color.White;

    public Color Color
    {
        get => _color;
        set
        {
            if (_color == value) return;
            _color = value;
            MarkDrawing();
        }
    }

    /// <summary>Multiplies the colour, by name.</summary>
    public Ink? Ink
    {
        get => _ink;
        set
        {
            if (_ink == value) return;
            _ink = value;
            MarkDrawing();
        }
    }

    /// <summary>What a control makes of the colour while it is pressed, selected and so on.</summary>
    public Color Tint => _tint;

    public bool TakesPointer { get => _takesPointer; set { _takesPointer = value; Ui.Changed(); } }

    /// <summary>Makes the area for the pointer smaller, or larger where negative.</summary>
    public Padding PointerPadding { get => _pointerPadding; set { _pointerPadding = value; Ui.Changed(); } }

    /// <summary>Whether the pointer stops here although nothing listens; texts let it through to what lies behind.</summary>
    protected internal virtual bool IsSolidAt(Vector2 local) => true;

    /// <summary>The opacity of all that lies on it.</summary>
    protected internal virtual float ContentAlpha => 1;

    protected Color Painted => (_ink?.Color ?? Color.White) * _color * _tint;

    /// <summary>In units from the pivot.</summary>
    protected internal abstract void Paint(Painter painter);

    /// <summary>Changes the tint over some seconds of real time.</summary>
    public void FadeTint(Color to, float seconds)
    {
        _tintTo = to;
        if (_tint != to) BeginFade(seconds);
    }

    /// <summary>Calls <see cref="ShowFade"/> from now on until the time is over; at once where nobody would see it.</summary>
    protected void BeginFade(float seconds)
    {
        _tintFrom = _tint;
        if (seconds > 0 && IsActiveAndEnabled)
        {
            Fades.Start(this, seconds);
            return;
        }
        if (SceneObject.IsInPlay) Fades.Stop(this);
        ShowFade(1);
    }

    /// <param name="progress">0 to 1.</param>
    protected internal virtual void ShowFade(float progress)
    {
        _tint = Color.Lerp(_tintFrom, _tintTo, progress);
        MarkDrawing();
    }

    /// <summary>Within its own rectangle, whether the pointer hits it.</summary>
    protected internal virtual bool IsHit(Vector2 local)
    {
        var rect = RectTransform.Rect;
        // A button that gives way still takes the click at the edge where it was.
        if (RectTransform.Nudge is { Y: not 0 } nudge) rect = rect.Include(rect.Move(-nudge));
        return local.X >= rect.X + _pointerPadding.Left && local.Y >= rect.Y + _pointerPadding.Bottom
            && local.X < rect.Max.X - _pointerPadding.Right && local.Y < rect.Max.Y - _pointerPadding.Top;
    }

    protected internal override void OnEnabled()
    {
        MarkLayout();
        MarkDrawing();
    }

    protected internal override void OnDisabled()
    {
        MarkLayout();
        MarkDrawing();
    }
}
