namespace WrackleGame;

/// <summary>
/// A row of signs that come and go. While the pointer moves among them each keeps its place, so that a click meets the one
/// that the player aimed at: who goes leaves a gap, and who comes stands at the end.
/// </summary>
public sealed class SteadyRow : HorizontalLayout
{
    /// <summary>Seconds after which a pointer that lies still aims at nothing.</summary>
    const float Patience = 4;

    readonly Dictionary<RectTransform, float> _places = [];
    float _end;
    Vector2 _pointer;
    float _movedAt;

    /// <summary>The pointer is on its way among them.</summary>
    public bool IsHeld { get; private set; }

    protected override void OnLateFrame()
    {
        var pointer = WrackleInputManager.MousePosition;
        if (!pointer.Near(_pointer)) (_pointer, _movedAt) = (pointer, Clock.UnscaledNow);
        var hovers = !WrackleInputManager.IsJoystick && !WrackleInputManager.IsTouch
            && Clock.UnscaledNow < _movedAt + Patience;
        var isHeld = hovers && RectTransform.ScreenRect.Contains(pointer);
        if (isHeld == IsHeld) return;
        IsHeld = isHeld;
        MarkLayout();
    }

    protected override LayoutSizes Measure(int axis)
    {
        var asked = base.Measure(axis);
        return IsHeld && axis == Line ? asked.Join(LayoutSizes.Fixed(_end)) : asked;
    }

    protected override void Arrange(int axis)
    {
        base.Arrange(axis);
        if (axis != Line) return;
        if (!IsHeld)
        {
            _places.Clear();
            _end = 0;
        }
        foreach (var sign in Placed)
        {
            if (!_places.TryGetValue(sign, out var place))
                _places[sign] = place = _end == 0 ? Padding.Left : _end + Spacing;
            GiveFromStart(sign, axis, place, sign.Size.X);
            _end = MathF.Max(_end, place + sign.Size.X);
        }
    }
}
