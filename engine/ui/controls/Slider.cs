using System.Numerics;

namespace Keel;

/// <summary>A number between two limits, set by dragging a handle or in steps with keys.</summary>
public class Slider : Selectable, IPointerClickHandler, IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler,
    IEndDragHandler, ISwipeSharer
{
    /// <summary>Steps that a key or pad takes from end to end.</summary>
    const float KeySteps = 20;

    [Authored] float _min, _max = 1, _value;
    [Authored] bool _wholeNumbers;
    [Authored] TrackDirection _direction;
    [Authored] RectTransform? _fill, _handle;

    float _grip;

    public Signal<float> ValueChanged { get; } = new();

    /// <summary>The player let go of the handle.</summary>
    public Signal<float> DragEnded { get; } = new();

    public float Min { get => _min; set { _min = value; Set(_value, notify: true); ShowValue(); } }

    public float Max { get => _max; set { _max = value; Set(_value, notify: true); ShowValue(); } }

    public bool WholeNumbers { get => _wholeNumbers; set { _wholeNumbers = value; Set(_value, notify: true); } }

    public TrackDirection Direction { get => _direction; set { _direction = value; ShowValue(); } }

    /// <summary>Kept between the limits. Setting it tells the listeners, an equal value tells nobody.</summary>
    public float Value { get => _value; set => Set(value, notify: true); }

    /// <summary>From 0 at the lower limit to 1 at the upper one.</summary>
    public float NormalizedValue
    {
        get => Numbers.InverseLerp(_min, _max, _value);
        set => Value = Numbers.Lerp(_min, _max, value);
    }

    public RectTransform? Fill { get => _fill; set { _fill = value; ShowValue(); } }

    public RectTransform? Handle { get => _handle; set { _handle = value; ShowValue(); } }

    public virtual void SetValueWithoutNotify(float value) => Set(value, notify: false);

    protected virtual void Set(float value, bool notify)
    {
        value = Math.Clamp(value, _min, MathF.Max(_min, _max));
        if (_wholeNumbers) value = Numbers.Round(value);
        // Rounding may have left limits that aren't whole themselves.
        if (value > _max) value = MathF.Floor(_max);
        if (value < _min) value = MathF.Ceiling(_min);
        if (_value == value) return;
        _value = value;
        ShowValue();
        if (notify) ValueChanged.Raise(value);
    }

    /// <summary>Both parts move by their anchors: the room that they move in is their parent's.</summary>
    protected virtual void ShowValue()
    {
        var (axis, at) = (_direction.Axis(), NormalizedValue);
        var isReversed = _direction.IsReversed();
        if (isReversed) at = 1 - at;
        if (_fill.Exists())
        {
            Vector2 min = Vector2.Zero, max = Vector2.One;
            if (isReversed) min[axis] = at;
            else max[axis] = at;
            (_fill.AnchorMin, _fill.AnchorMax) = (min, max);
        }
        if (!_handle.Exists()) return;
        Vector2 low = _handle.AnchorMin, high = _handle.AnchorMax;
        low[axis] = high[axis] = at;
        (_handle.AnchorMin, _handle.AnchorMax) = (low, high);
    }

    protected internal override void OnCreated()
    {
        base.OnCreated();
        Set(_value, notify: false);
        ShowValue();
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (!MayDrag(e)) return;
        // Gripped beside its middle, the handle doesn't jump.
        var isOnHandle = _handle.Exists() && PointAt(_handle, e) is { } place && _handle.Rect.Contains(place);
        _grip = isOnHandle ? PointAt(_handle!, e)!.Value[_direction.Axis()] : 0;
        // A finger may be about to move the list around the slider.
        if (e.PointerId < 0) Follow(e);
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (e.PointerId >= 0 && MayDrag(e)) Follow(e);
    }

    public bool TakesSwipe(Vector2 from, int axis) => axis == _direction.Axis();

    public virtual void OnInitializePotentialDrag(PointerEvent e) => e.UsesDragThreshold = false;

    public virtual void OnBeginDrag(PointerEvent e) { }

    public virtual void OnDrag(PointerEvent e)
    {
        if (MayDrag(e)) Follow(e);
    }

    public virtual void OnEndDrag(PointerEvent e)
    {
        if (e.Button == MouseButton.Left) DragEnded.Raise(_value);
    }

    public override void OnMove(MoveEvent e)
    {
        var step = _direction.StepOf(e.Direction);
        if (step == 0 || !IsUsable)
        {
            base.OnMove(e);
            return;
        }
        e.IsUsed = true;
        Value += step * (_wholeNumbers ? MathF.Max(1, Numbers.Round((_max - _min) / KeySteps)) : (_max - _min) / KeySteps);
    }

    bool MayDrag(PointerEvent e) => e.Button == MouseButton.Left && IsUsable;

    void Follow(PointerEvent e)
    {
        var moving = _handle.Exists() ? _handle : _fill;
        var room = moving.Exists() && moving.Parent is RectTransform parent ? parent : RectTransform;
        if (PointAt(room, e) is not { } point) return;
        var axis = _direction.Axis();
        var at = ((point[axis] - _grip - room.Rect.Min[axis]) / MathF.Max(1, room.Size[axis])).Clamp01();
        NormalizedValue = _direction.IsReversed() ? 1 - at : at;
    }

    static Vector2? PointAt(RectTransform rect, PointerEvent e) => rect.ScreenToLocal(e.Position, out var local) ? local : null;
}
