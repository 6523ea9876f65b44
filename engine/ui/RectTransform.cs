using System.Numerics;

namespace Keel;

/// <summary>
/// The rectangle of a UI element. The anchors are points of the parent's rectangle, 0 to 1 from its lower left corner; where they
/// lie apart, the rectangle stretches with the parent. Inside a layout the layout decides place and size, and
/// <see cref="SizeDelta"/> is only a wish.
/// </summary>
public sealed class RectTransform : Transform
{
    static readonly Vector2 Middle = new(0.5f);

    [Authored] Vector2 _anchorMin = Middle, _anchorMax = Middle, _pivot = Middle, _anchoredPosition;
    [Authored("size")] Vector2 _sizeDelta;

    Vector2 _size, _nudge;
    bool _isWidthGiven, _isHeightGiven;

    internal LayoutState Layout = new();
    internal Canvas? OwnCanvas;

    public Vector2 AnchorMin { get => _anchorMin; set { _anchorMin = value; Arrange(); } }

    public Vector2 AnchorMax { get => _anchorMax; set { _anchorMax = value; Arrange(); } }

    /// <summary>The point about which it turns and grows, 0 to 1 from its own lower left corner; its origin.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set
        {
            _pivot = value;
            Arrange();
            // They are placed as seen from it.
            ArrangeChildren();
        }
    }

    /// <summary>From the anchors to the pivot.</summary>
    public Vector2 AnchoredPosition { get => _anchoredPosition; set { _anchoredPosition = value; Arrange(); } }

    /// <summary>Moves it a little away from its place, which stays its own in every layout.</summary>
    public Vector2 Nudge
    {
        get => _nudge;
        set
        {
            if (_nudge.X == value.X && _nudge.Y == value.Y) return;
            var by = value - _nudge;
            _nudge = value;
            Place(LocalPosition + new Vector3(by, 0));
            MarkDrawing();
        }
    }

    /// <summary>The size, less what the anchors span.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set
        {
            _sizeDelta = value;
            if (_isWidthGiven || _isHeightGiven) MarkLayout();
            Arrange();
        }
    }

    /// <summary>The lower left corner as seen from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>The upper right corner as seen from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>The rectangle as seen from its own pivot.</summary>
    public Rect Rect => new(-_pivot * _size, _size);

    /// <summary>The real size; setting it leaves the anchors alone.</summary>
    public Vector2 Size
    {
        get => _size;
        set => SizeDelta = value - ParentRect.Size * (_anchorMax - _anchorMin);
    }

    public float Width { get => _size.X; set => Size = _size with { X = value }; }

    public float Height { get => _size.Y; set => Size = _size with { Y = value }; }

    Rect ParentRect => Parent is RectTransform parent ? parent.Rect : default;

    public void SetOffsets(Vector2 min, Vector2 max)
    {
        _sizeDelta = max - min;
        _anchoredPosition = min + _sizeDelta * _pivot;
        Arrange();
    }

    /// <summary>Fills the parent, with room left at its edges.</summary>
    public void Stretch(float margin = 0)
    {
        (_anchorMin, _anchorMax) = (Vector2.Zero, Vector2.One);
        SetOffsets(new(margin), new(-margin));
    }

    /// <summary>Anchors and pivot at one point, as (1, 1) for the upper right corner.</summary>
    public void Pin(Vector2 corner, Vector2 position, Vector2? size = null)
    {
        _anchorMin = _anchorMax = _pivot = corner;
        _anchoredPosition = position;
        if (size is { } given) _sizeDelta = given;
        Arrange();
    }

    /// <summary>Lower left, upper left, upper right, lower right; for a canvas on the screen in pixels.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var (min, max) = (Rect.Min, Rect.Max);
        corners[0] = ToWorld(new(min, 0));
        corners[1] = ToWorld(new(min.X, max.Y, 0));
        corners[2] = ToWorld(new(max, 0));
        corners[3] = ToWorld(new(max.X, min.Y, 0));
    }

    /// <summary>In pixels, for a rectangle on a canvas on the screen.</summary>
    public Rect ScreenRect
    {
        get
        {
            var (min, max) = (ToWorld(new(Rect.Min, 0)), ToWorld(new(Rect.Max, 0)));
            return Rect.Between(new(min.X, min.Y), new(max.X, max.Y));
        }
    }

    /// <summary>A point of the screen as seen from the pivot; on a canvas in the world where the eye's ray meets it.</summary>
    public bool ScreenToLocal(Vector2 screenPoint, out Vector2 local)
    {
        local = default;
        var canvas = FindCanvas();
        if (!canvas.Exists() || !PointerPick.TryPlacePoint(canvas, screenPoint, out var world, out _)) return false;
        // Shrunk to nothing, it lies nowhere, and not under every point.
        if (!Matrix4x4.Invert(ToWorldMatrix, out var toLocal)) return false;
        var found = Vector3.Transform(world, toLocal);
        local = new(found.X, found.Y);
        return true;
    }

    /// <summary>The canvas that draws it: its own or the nearest one above.</summary>
    public Canvas? FindCanvas()
    {
        for (Transform? at = this; at is { }; at = at.Parent)
            if (at is RectTransform { OwnCanvas: { IsAlive: true } canvas }) return canvas;
        return null;
    }

    /// <summary>The canvas at the top, which decides the scale and the space.</summary>
    public Canvas? FindRootCanvas()
    {
        Canvas? found = null;
        for (Transform? at = this; at is { }; at = at.Parent)
            if (at is RectTransform { OwnCanvas: { IsAlive: true } canvas }) found = canvas;
        return found;
    }

    internal void MarkDrawing() => FindCanvas().OrNull()?.MarkDrawing();

    /// <summary>
    /// The layout gives place and size along one axis; low is the distance of the lower edge from the parent's.
    /// </summary>
    internal void Give(int axis, float low, float size)
    {
        var parent = ParentRect;
        var place = parent.Min[axis] + low + size * _pivot[axis];
        var anchor = parent.Min[axis] + parent.Size[axis] * float.Lerp(_anchorMin[axis], _anchorMax[axis], _pivot[axis]);
        SetGiven(axis);
        _anchoredPosition[axis] = place - anchor;
        var local = LocalPosition;
        if (local[axis] != place + _nudge[axis])
        {
            local[axis] = place + _nudge[axis];
            Place(local);
            MarkDrawing();
        }
        SetSize(axis == 0 ? _size with { X = size } : _size with { Y = size });
    }

    /// <summary>The layout gives the size alone, about the pivot.</summary>
    internal void GiveSize(int axis, float size)
    {
        SetGiven(axis);
        SetSize(axis == 0 ? _size with { X = size } : _size with { Y = size });
    }

    /// <summary>No layout holds it any longer: its own wishes count again.</summary>
    internal void Release()
    {
        if (!_isWidthGiven && !_isHeightGiven) return;
        _isWidthGiven = _isHeightGiven = false;
        Arrange();
    }

    protected internal override Transform NewChild() => new RectTransform();

    protected internal override Transform CopyValues()
    {
        var copy = new RectTransform
        {
            _anchorMin = _anchorMin, _anchorMax = _anchorMax, _pivot = _pivot,
            _anchoredPosition = _anchoredPosition, _sizeDelta = _sizeDelta, _size = _size,
        };
        copy.TakePose(this);
        return copy;
    }

    protected override void OnPoseSet()
    {
        var anchor = AnchorPoint();
        _anchoredPosition = new Vector2(LocalPosition.X, LocalPosition.Y) - _nudge - anchor;
        MarkDrawing();
    }

    protected override void OnParentChanged()
    {
        _isWidthGiven = _isHeightGiven = false;
        Arrange();
        MarkLayout();
        MarkDrawing();
        if (SceneObject.IsInPlay) Ui.Reordered();
    }

    protected override void OnChildrenChanged()
    {
        // A child that came with a copied tree knows nothing yet of this parent's size.
        if (ChildCount > 0 && Children[^1] is RectTransform last) last.Arrange();
        MarkLayout();
        MarkDrawing();
    }

    protected internal override void OnActiveChanged()
    {
        // The root of a scene or template was never put below anything.
        Arrange();
        MarkLayout();
        MarkDrawing();
    }

    /// <summary>Something below or here wants another size: the next layout looks into it.</summary>
    public void MarkLayout() => LayoutPass.Mark(this);

    /// <summary>Lays out all below at once: the new sizes can be read when this returns.</summary>
    public void RebuildLayout() => LayoutPass.Rebuild(this);

    /// <summary>The size that its content asks for, along the x axis (0) or the y axis (1); worked out now if need be.</summary>
    public LayoutSizes AskedSize(int axis) => LayoutPass.Measure(this, axis);

    Vector2 AnchorPoint()
    {
        var parent = ParentRect;
        return parent.Min + parent.Size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot);
    }

    void Arrange()
    {
        var local = LocalPosition;
        var place = new Vector3(AnchorPoint() + _anchoredPosition + _nudge, local.Z);
        if (place.X != local.X || place.Y != local.Y)
        {
            Place(place);
            MarkDrawing();
        }
        var wished = ParentRect.Size * (_anchorMax - _anchorMin) + _sizeDelta;
        SetSize(new(_isWidthGiven ? _size.X : wished.X, _isHeightGiven ? _size.Y : wished.Y));
    }

    void SetSize(Vector2 size)
    {
        if (size.X == _size.X && size.Y == _size.Y) return;
        _size = size;
        MarkDrawing();
        LayoutPass.Resized(this);
        ArrangeChildren();
    }

    void ArrangeChildren()
    {
        foreach (var child in Children)
            if (child is RectTransform rect) rect.Arrange();
    }

    void SetGiven(int axis)
    {
        if (axis == 0) _isWidthGiven = true;
        else _isHeightGiven = true;
    }
}
