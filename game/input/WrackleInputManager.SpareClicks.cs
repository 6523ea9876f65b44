namespace WrackleGame;

// Whoever clicks quickly through a talk goes on for a moment after its end, and means nothing in the world by it.
public sealed partial class WrackleInputManager
{
    const float SpareClickTime = 0.6f, SpareClickReach = 12;

    Vector2 _spareClickPosition;
    float _spareClicksUntil = float.NegativeInfinity;

    bool TakesSpareClicks => Clock.UnscaledNow < _spareClicksUntil
        && Vector2.Distance(MousePosition, _spareClickPosition) < SpareClickReach;

    /// <summary>Clicks that follow at once on the same spot belong to what was clicked, even when it has gone.</summary>
    public static void KeepSpareClicks()
    {
        if (Instance is not { } facade) return;
        (facade._spareClickPosition, facade._spareClicksUntil) = (MousePosition, Clock.UnscaledNow + SpareClickTime);
    }

    void UpdateSpareClicks()
    {
        if (Mouse.Wheel.LengthSquared() > 0) _spareClicksUntil = float.NegativeInfinity;
        else if (TakesSpareClicks && (Mouse.WentDown(MouseButton.Left) || GetUISubmit())) KeepSpareClicks();
    }
}
