/*
 * Turns a value from 0 to 1 into the place of a handle, and pointer or key input back into that
 * value. Every change of the value goes through Set, which clamps and snaps it, stores it, moves
 * the handle and only then raises ValueChanged, so listeners already read the new state. ShowValue
 * writes the handle's anchors, so the handle moves within its parent's rectangle. A press measures
 * _grip, and Follow uses it for the drags after that press.
 */
using System.Numerics;

namespace Keel;

/// <summary>Shows and sets which part of something long is in view.</summary>
public class Scrollbar : Selectable, IInitializePotentialDragHandler, IDragHandler
{
    [Authored] float _value, _size = 0.2f;
    [Authored] int _steps;
    [Authored] TrackDirection _direction = TrackDirection.BottomToTop;
    [Authored] RectTransform? _handle;

    float _grip;

    public Signal<float> ValueChanged { get; } = new();

    /// <summary>0 to 1; for a vertical bar 1 is the top.</summary>
    public float Value { get => _value; set => Set(value, notify: true); }

    /// <summary>The handle's part of the bar.</summary>
    public float Size
    {
        get => _size;
        set
        {
            value = value.Clamp01();
            if (_size == value) return;
            _size = value;
            ShowValue();
        }
    }

    /// <summary>How many values there are; 0 for every value in between.</summary>
    public int Steps { get => _steps; set { _steps = value; Set(_value, notify: true); } }

    public TrackDirection Direction { get => _direction; set { _direction = value; ShowValue(); } }

    public RectTransform? Handle { get => _handle; set { _handle = value; ShowValue(); } }

    public virtual void SetValueWithoutNotify(float value) => Set(value, notify: false);

    void Set(float value, bool notify)
    {
        value = value.Clamp01();
        // With 5 steps the values lie 0.25 apart: 0.6 gives 2.4, rounds to 2 and becomes 0.5. The
        // check for more than 1 also keeps the divisor from being zero.
        if (_steps > 1) value = Numbers.Round(value * (_steps - 1)) / (_steps - 1);
        if (_value == value) return;
        _value = value;
        ShowValue();
        if (notify) ValueChanged.Raise(value);
    }

    void ShowValue()
    {
        if (!_handle.Exists()) return;
        var axis = _direction.Axis();
        // The handle's lower edge has only 1 - _size to travel: at value 0.5 and size 0.2 the
        // handle spans 0.4 to 0.6.
        var start = (_direction.IsReversed() ? 1 - _value : _value) * (1 - _size);
        Vector2 low = Vector2.Zero, high = Vector2.One;
        (low[axis], high[axis]) = (start, start + _size);
        (_handle.AnchorMin, _handle.AnchorMax) = (low, high);
    }

    protected internal override void OnCreated()
    {
        base.OnCreated();
        ShowValue();
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (e.Button != MouseButton.Left || !IsUsable || !_handle.Exists()) return;
        var axis = _direction.Axis();
        var isOnHandle = _handle.ScreenToLocal(e.Position, out var local) && _handle.Rect.Contains(local);
        // Distance from the handle's middle to the pointer, which keeps a gripped handle from
        // jumping. A press beside it centres the handle on the pointer.
        _grip = isOnHandle ? local[axis] - _handle.Rect.Center[axis] : 0;
        if (!isOnHandle) Follow(e);
    }

    public virtual void OnInitializePotentialDrag(PointerEvent e) => e.UsesDragThreshold = false;

    public virtual void OnDrag(PointerEvent e)
    {
        if (e.Button == MouseButton.Left && IsUsable) Follow(e);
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
        // The move must be a whole step, or Set would round it away: with 5 steps, 0.5 + 0.1 snaps
        // back to 0.5.
        Value += step * (_steps > 1 ? 1f / (_steps - 1) : 0.1f);
    }

    void Follow(PointerEvent e)
    {
        if (!_handle.Exists() || _handle.Parent is not RectTransform room || !room.ScreenToLocal(e.Position, out var local))
            return;
        var axis = _direction.Axis();
        var free = room.Size[axis] * (1 - _size);
        // A handle that fills its room can't move, and the division below needs a positive length.
        if (free <= 0) return;
        // Half the handle is taken off to get from its middle to its lower edge. In a room of 200
        // with size 0.2, a middle at 100 gives (100 - 20) / 160 = 0.5.
        var at = ((local[axis] - _grip - room.Rect.Min[axis] - room.Size[axis] * _size / 2) / free).Clamp01();
        Value = _direction.IsReversed() ? 1 - at : at;
    }
}
