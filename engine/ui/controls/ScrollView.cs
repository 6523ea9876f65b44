using System.Numerics;

namespace Keel;

/// <summary>A window onto content that is larger: moved by wheel, bars and drag.</summary>
public class ScrollView
    : UiElement, IScrollHandler, IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    /// <summary>Units per notch of the wheel.</summary>
    const float WheelStep = 60;
    const float Friction = 5;
    const float FingerFriction = 20;
    const float ShortestHandle = 36;

    [Authored] RectTransform? _content, _viewport;
    [Authored] bool _horizontal, _vertical = true, _hidesBars = true, _followsSelection;
    [Authored] Scrollbar? _horizontalBar, _verticalBar;
    [Authored] float _sensitivity = 1;

    Vector2 _grabbedAt, _contentAtGrab, _velocity, _shown;
    RectTransform? _followed;
    bool _isDragging, _isMovingBars;
    int _draggedIn;

    /// <summary>With the new <see cref="NormalizedPosition"/>.</summary>
    public Signal<Vector2> Scrolled { get; } = new();

    public RectTransform? Content { get => _content; set { _content = value; MarkLayout(); } }

    /// <summary>What shows the content; itself where none was given.</summary>
    public RectTransform Viewport => _viewport.Exists() ? _viewport : RectTransform;

    public bool Horizontal { get => _horizontal; set => _horizontal = value; }

    public bool Vertical { get => _vertical; set => _vertical = value; }

    /// <summary>Shows by itself what keys or pad select in it.</summary>
    public bool FollowsSelection { get => _followsSelection; set => _followsSelection = value; }

    /// <summary>How far a notch of the wheel goes.</summary>
    public float Sensitivity { get => _sensitivity; set => _sensitivity = value; }

    public Scrollbar? HorizontalBar { get => _horizontalBar.OrNull(); set =>
        Attach(ref _horizontalBar, value, MoveHorizontally); }

    public Scrollbar? VerticalBar { get => _verticalBar.OrNull(); set => Attach(ref _verticalBar, value, MoveVertically); }

    /// <summary>(0, 0) shows the lower left end, (1, 1) the upper right one.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(NormalizedAlong(0), NormalizedAlong(1));
        set
        {
            if (!_content.Exists()) return;
            StopMoving();
            var place = _content.AnchoredPosition;
            // From where it really lies: content that has just shrunk may be beyond its end.
            for (var axis = 0; axis < 2; axis++) place[axis] -= Hidden(axis) * value[axis].Clamp01() - Below(axis);
            MoveTo(place);
        }
    }

    /// <summary>0 across, 1 up and down.</summary>
    public bool CanScroll(int axis) => (axis == 0 ? _horizontal : _vertical) && Hidden(axis) > 0;

    public void GoToTop() => NormalizedPosition = NormalizedPosition with { Y = 1 };

    public void StopMoving() => _velocity = default;

    /// <summary>Moves no further than needed to show the whole element, with some room around it.</summary>
    public void Reveal(RectTransform element, float margin = 8)
    {
        if (!_content.Exists()) return;
        var area = InViewport(element).Grow(margin);
        var view = Viewport.Rect;
        var place = _content.AnchoredPosition;
        for (var axis = 0; axis < 2; axis++)
        {
            if (area.Max[axis] > view.Max[axis]) place[axis] += view.Max[axis] - area.Max[axis];
            else if (area.Min[axis] < view.Min[axis]) place[axis] += view.Min[axis] - area.Min[axis];
        }
        StopMoving();
        MoveTo(place);
    }

    /// <summary>Shows the selected control, now and after the next layout: a list that was just filled has none.</summary>
    public void Follow(RectTransform control)
    {
        Reveal(control);
        _followed = control;
    }

    /// <summary>Brings the element to the middle on each axis that scrolls, as far as the content reaches.</summary>
    public void Center(RectTransform element)
    {
        if (!_content.Exists()) return;
        StopMoving();
        MoveTo(_content.AnchoredPosition + Viewport.Rect.Center - InViewport(element).Center);
    }

    Rect InViewport(RectTransform element)
    {
        var m = element.ToWorldMatrix * Inverse(Viewport.ToWorldMatrix);
        return Painter.BoundsOf(element.Rect, new(m.M11, m.M12, m.M21, m.M22, m.M41, m.M42));
    }

    protected internal override void OnCreated()
    {
        // The wheel turns the list between its rows too.
        if (!Get<Graphic>().Exists()) SceneObject.Add<ClickCatcher>();
        _horizontalBar.OrNull()?.ValueChanged.Add(MoveHorizontally);
        _verticalBar.OrNull()?.ValueChanged.Add(MoveVertically);
    }

    protected internal override void OnDisabled() => (_isDragging, _velocity) = (false, default);

    protected internal override void OnLateFrame()
    {
        if (!_content.Exists()) return;
        if (_followed.Exists()) Reveal(_followed);
        _followed = null;
        // A finger that rests before it lets go throws nothing.
        if (_isDragging && _draggedIn != Frame.Number) _velocity *= MathF.Exp(-FingerFriction * Clock.UnscaledDelta);
        // A list that grew, shrank or was moved by others still shows no gap.
        if (!_isDragging && _velocity.LengthSquared() > 1)
        {
            _velocity *= MathF.Exp(-Friction * Clock.UnscaledDelta);
            MoveTo(_content.AnchoredPosition + _velocity * Clock.UnscaledDelta);
        }
        else MoveTo(_content.AnchoredPosition);
    }

    public virtual void OnScroll(PointerEvent e)
    {
        if (!_content.Exists()) return;
        var notches = e.Scroll;
        if (!_vertical && _horizontal && notches.X == 0) notches = new(-notches.Y, 0);
        StopMoving();
        MoveTo(_content.AnchoredPosition + new Vector2(notches.X, -notches.Y) * WheelStep * _sensitivity);
    }

    public virtual void OnInitializePotentialDrag(PointerEvent e) => StopMoving();

    public virtual void OnBeginDrag(PointerEvent e)
    {
        if (e.Button != MouseButton.Left || !_content.Exists() || !Viewport.ScreenToLocal(e.PressPosition, out _grabbedAt))
            return;
        _contentAtGrab = _content.AnchoredPosition;
        _isDragging = true;
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (!_isDragging || !_content.Exists() || !Viewport.ScreenToLocal(e.Position, out var local)) return;
        var before = _content.AnchoredPosition;
        MoveTo(_contentAtGrab + local - _grabbedAt);
        // Only a finger throws a list; a mouse leaves it where it is.
        if (e.PointerId < 0) return;
        var speed = (_content.AnchoredPosition - before) / MathF.Max(0.005f, Clock.UnscaledDelta);
        _velocity = Vector2.Lerp(_velocity, speed, 0.5f);
        _draggedIn = Frame.Number;
    }

    public virtual void OnEndDrag(PointerEvent e) => _isDragging = false;

    internal void SetParts(RectTransform content, Scrollbar? bar, RectTransform? viewport = null) =>
        (_content, _verticalBar, _viewport) = (content, bar, viewport);

    void MoveHorizontally(float value) => MoveAlong(0, value);

    void MoveVertically(float value) => MoveAlong(1, value);

    void MoveAlong(int axis, float value)
    {
        if (_isMovingBars) return;
        var position = NormalizedPosition;
        position[axis] = value;
        NormalizedPosition = position;
    }

    void Attach(ref Scrollbar? field, Scrollbar? bar, Action<float> move)
    {
        field.OrNull()?.ValueChanged.Remove(move);
        field = bar;
        bar.OrNull()?.ValueChanged.Add(move);
        ShowBars();
    }

    float Hidden(int axis) =>
        _content.Exists() ? MathF.Max(0, _content.Size[axis] * _content.LocalScale[axis] - Viewport.Size[axis]) : 0;

    /// <summary>How far the content's lower edge lies below the viewport's.</summary>
    float Below(int axis)
    {
        var content = _content!;
        var place = content.LocalPosition;
        if (!ReferenceEquals(content.Parent, Viewport)) place = Viewport.ToLocal(content.Position);
        return Viewport.Rect.Min[axis] - (place[axis] + content.Rect.Min[axis] * content.LocalScale[axis]);
    }

    float NormalizedAlong(int axis)
    {
        var hidden = Hidden(axis);
        return hidden <= 0 ? axis : (Below(axis) / hidden).Clamp01();
    }

    void MoveTo(Vector2 place)
    {
        var content = _content!;
        var by = place - content.AnchoredPosition;
        for (var axis = 0; axis < 2; axis++)
        {
            var below = Below(axis);
            var hidden = Hidden(axis);
            // What is smaller than its window lies at the start: left and top.
            var start = axis == 0 ? 0 : Viewport.Size.Y - content.Size.Y * content.LocalScale.Y;
            if (!(axis == 0 ? _horizontal : _vertical)) by[axis] = 0;
            else if (hidden <= 0) by[axis] = below + start;
            else by[axis] = below - Math.Clamp(below - by[axis], 0, hidden);
        }
        if (MathF.Abs(by.X) + MathF.Abs(by.Y) > 0.001f) content.AnchoredPosition += by;
        ShowBars();
    }

    void ShowBars()
    {
        _isMovingBars = true;
        ShowBar(HorizontalBar, 0);
        ShowBar(VerticalBar, 1);
        _isMovingBars = false;
        var position = NormalizedPosition;
        if (position.Near(_shown)) return;
        _shown = position;
        Scrolled.Raise(position);
    }

    void ShowBar(Scrollbar? bar, int axis)
    {
        if (!bar.Exists() || !_content.Exists()) return;
        var whole = _content.Size[axis] * _content.LocalScale[axis];
        if (_hidesBars) bar.SceneObject.SetActive(Hidden(axis) > 0.5f);
        var least = ShortestHandle / MathF.Max(ShortestHandle, bar.RectTransform.Size[axis]);
        bar.Size = whole <= 0 ? 1 : MathF.Max(least, Viewport.Size[axis] / whole);
        bar.Value = NormalizedAlong(axis);
    }

    static Matrix4x4 Inverse(Matrix4x4 matrix) => Matrix4x4.Invert(matrix, out var inverse) ? inverse : Matrix4x4.Identity;
}
