namespace WrackleGame;

// A click that ends something begins nothing: whoever clicks quickly through a talk or closes a window goes on for a moment
// after its end, and means nothing in the world by it.
public sealed partial class WrackleInputManager
{
    const float SpareClickTime = 0.6f;
    /// <summary>Seconds until who presses on with keys or a gamepad has noticed what came up.</summary>
    public const float SpareSubmitTime = 1;

    /// <summary>Seconds in which a second press belongs to the first.</summary>
    const float DoublePressTime = 0.3f;

    Vector2 _spareClickPosition;
    float _spareClicksUntil = float.NegativeInfinity;

    /// <summary>A finger never comes down on quite the same spot.</summary>
    static float SpareClickReach => IsTouch ? 50 : 12;

    /// <summary>A finger on a button isn't the one that points into the world.</summary>
    public static Vector2 PressPosition =>
        IsTouch && Devices.Events.OfType<TouchEvent>().LastOrDefault() is { } touch ? touch.Position : MousePosition;

    bool TakesSpareClicks => IsSpare(MousePosition);

    /// <summary>For a button that may have come to lie where a talk was just tapped through.</summary>
    public static bool IsSpareClick => Instance is { } facade && facade.IsSpare(PressPosition);

    /// <summary>Clicks that follow at once on the same spot belong to what was clicked, even when it has gone.</summary>
    public static void KeepSpareClicks(float seconds = SpareClickTime)
    {
        if (Instance is not { } facade) return;
        facade._spareClickPosition = PressPosition;
        facade._spareClicksUntil = MathF.Max(facade._spareClicksUntil, Clock.UnscaledNow + seconds);
    }

    /// <summary>This press has changed what lies under the pointer or is selected: the second of two isn't for that.</summary>
    /// <param name="isOpposite">Also on the same button, which now takes back what it did. "Next" can be pressed quickly.</param>
    public static void SkipSecondPress(bool isOpposite = false)
    {
        if (EventSystem.Current is not { } events) return;
        if (events.HasUsedSubmit) events.SkipSubmits(DoublePressTime, othersOnly: !isOpposite);
        else if (Devices.Events.Any(input => input is MouseButtonEvent or TouchEvent))
            events.SkipPresses(DoublePressTime, new Rect(PressPosition, default).Grow(SpareClickReach), othersOnly: !isOpposite);
    }

    /// <summary>The selection is now on something that the player didn't open: what he presses at once isn't for that.</summary>
    public static void SkipSpareSubmits() => EventSystem.Current?.SkipSubmits(SpareSubmitTime);

    bool IsSpare(Vector2 position) =>
        Clock.UnscaledNow < _spareClicksUntil && Vector2.Distance(position, _spareClickPosition) < SpareClickReach;

    void UpdateSpareClicks()
    {
        // The crosshair stays in the middle, so only the stick tells that it aims at something else.
        var aimsAnew = IsJoystick && GetLeftStick().Length() > 0.5f;
        if (aimsAnew || Mouse.Wheel.LengthSquared() > 0) _spareClicksUntil = float.NegativeInfinity;
        // Whoever clicks on through a talk that opens the chart needs that moment when he sees the chart.
        else if (IsPointerOverUI && (GetButtonDown(CtlmapConsts.Action.Interact) || TakesSpareClicks && Fade.IsRunning))
            KeepSpareClicks();
    }
}
