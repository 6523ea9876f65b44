/*
 * Follows two game events: a change of speed shows or hides the pause frame, and an overlay update
 * picks the overlay frame. The two states are kept apart, so either can change without the other.
 * They meet only in the margin of the overlay frames, which depends on whether the game is paused.
 */
namespace WrackleGame;

/// <summary>
/// Borders around the screen: one while the town stands still, one for the overlay that is open, one inside the other.
/// </summary>
public sealed class Frames : UiElement
{
    public struct OverlayFrame
    {
        [Authored] public Overlays.Type Overlay;
        [Authored] public RectTransform Frame;
    }

    [Authored] SceneObject _pauseFrame = null!;
    [Authored] OverlayFrame[] _overlayFrames = [];
    [Authored] int _pausedOverlayOffset = 12;

    protected override void OnCreated()
    {
        GameEventDispatcher.AddListener(GameEventType.GameSpeedChange, OnGameSpeedChange);
        GameEventDispatcher.AddListener(GameEventType.OverlayUpdate, OnOverlayUpdate);
        _pauseFrame.SetActive(false);
        SetOverlay(Overlays.Type.None);
    }

    void OnGameSpeedChange(GameEvent? gameEvent)
    {
        if (gameEvent is GameSpeedChangedEvent changed) SetPauseFrameActive(changed.GameSpeed == GameSpeed.Zero);
    }

    void OnOverlayUpdate(GameEvent? gameEvent)
    {
        if (gameEvent is OverlayEvent changed) SetOverlay(changed.OverlayType);
    }

    public void SetPauseFrameActive(bool value)
    {
        _pauseFrame.SetActive(value);
        // Hidden frames are stretched too, so an overlay opened during a pause already has the
        // right margin: 12 by default, 0 while time runs.
        foreach (var overlay in _overlayFrames) overlay.Frame.Stretch(value ? _pausedOverlayOffset : 0);
    }

    public void SetOverlay(Overlays.Type overlay)
    {
        // Type.None hides each frame, unless an entry is authored with that type.
        foreach (var each in _overlayFrames) each.Frame.SceneObject.SetActive(each.Overlay == overlay);
    }
}
