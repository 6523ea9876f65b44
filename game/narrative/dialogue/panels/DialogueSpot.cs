namespace WrackleGame;

/// <summary>
/// Whoever clicks through a talk doesn't look where its box goes when a line opens the chart or a window, or ends the talk.
/// So the spot that was clicked last stays the talk's until the pointer leaves it: behind the box, before all that comes up.
/// </summary>
public sealed class DialogueSpot : ClickCatcher
{
    /// <summary>Seconds until a reader has noticed that the talk waits for something else than a click, or is over.</summary>
    public const float TimeToNotice = 2.5f;

    /// <summary>A finger never comes down on quite the same spot.</summary>
    [Authored] float _size = 40, _sizeForFinger = 100;

    float _keptUntil = float.NegativeInfinity;

    [OnlyAlive] static DialoguePanel? Talk => DialoguePanel.Instance is { CanClickOn: true } talk ? talk : null;

    public void Place(Vector2 screenPoint)
    {
        RectTransform.Size = new(WrackleInputManager.IsTouch ? _sizeForFinger : _size);
        Transform.Position = new(screenPoint, 0);
        _keptUntil = Clock.UnscaledNow + TimeToNotice;
        TakesPointer = true;
    }

    public override void OnPointerClick(PointerEvent e)
    {
        base.OnPointerClick(e);
        if (e.Button == MouseButton.Left) Talk?.DialogueClick();
    }

    protected override void OnLateFrame()
    {
        if (!TakesPointer) return;
        if (Talk is not null) _keptUntil = Clock.UnscaledNow + TimeToNotice;
        if (HasPointerLeft() || Clock.UnscaledNow > _keptUntil) TakesPointer = false;
    }

    /// <summary>A finger leaves it when it touches something else.</summary>
    bool HasPointerLeft()
    {
        var area = RectTransform.ScreenRect;
        return Mouse.Wheel.LengthSquared() > 0 || (WrackleInputManager.IsTouch
            ? Devices.Events.OfType<TouchEvent>().Any(touch => !area.Contains(touch.Position))
            : !area.Contains(WrackleInputManager.MousePosition));
    }
}
