namespace WrackleGame;

/// <summary>
/// A row of signs that come and go. While the pointer is among them each keeps its place, so that a click meets the one that the
/// player aimed at: who goes leaves a gap, and who comes stands at the end.
/// </summary>
public sealed class SteadyRow : HorizontalLayout
{
    readonly Dictionary<RectTransform, float> _places = [];
    float _end;

    /// <summary>The pointer is among them.</summary>
    public bool IsHeld { get; private set; }

    protected override void OnLateFrame()
    {
        var hovers = !WrackleInputManager.IsJoystick && !WrackleInputManager.IsTouch;
        var isHeld = hovers && RectTransform.ScreenRect.Contains(WrackleInputManager.MousePosition);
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
