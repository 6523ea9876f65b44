namespace WrackleGame;

/// <summary>
/// A row of signs that come and go. While the pointer moves among them each keeps its place, so that a click meets the one
/// that the player aimed at: who goes leaves a gap, and who comes stands at the end.
/// </summary>
public sealed class SteadyRow : HorizontalLayout
{
    /// <summary>Seconds after which a pointer that lies still aims at nothing.</summary>
    const float Patience = 4;

    /// <summary>Seconds until a player has noticed that the signs have moved.</summary>
    const float TimeToNotice = 0.6f;

    readonly Dictionary<RectTransform, float> _places = [];
    float _end;
    Vector2 _pointer;
    float _movedAt;
    float _signsMovedAt = float.NegativeInfinity;

    /// <summary>The pointer is on its way among them.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>A click where the signs have just moved was meant for the one that lay there before, and does nothing.</summary>
    public static void Listen(Button sign, Action onClick) => sign.Clicked.Add(() =>
    {
        var hasMoved = Clock.UnscaledNow < sign.GetInParents<SteadyRow>().OrNull()?._signsMovedAt + TimeToNotice;
        if (!hasMoved || WrackleInputManager.IsJoystick) onClick();
    });

    public void OnSignsMoved() => _signsMovedAt = Clock.UnscaledNow;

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
        KeyValuePair<RectTransform, float>[] before = IsHeld ? [] : [.. _places.Where(static sign => sign.Key.Size.X > 0)];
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
        if (Array.Exists(before, sign => _places.TryGetValue(sign.Key, out var place) && place != sign.Value)) OnSignsMoved();
    }
}
