using System.Collections;

namespace WrackleGame;

/// <summary>How a window slides or grows into view and back, and how it is dragged.</summary>
public partial class PanelContainer : IBeginDragHandler, IDragHandler
{
    const float RoomAbove = 6;

    /// <summary>The share of its height that a window gives up for a talk.</summary>
    const float MostYielded = 0.3f;

    [Authored] PanelContainerTween _tween = PanelContainerTween.Position;
    [Authored] Easing _openEasing;
    [Authored] Easing _closeEasing;
    [Authored] float _openDuration;
    [Authored] float _closeDuration;
    /// <summary>Closed and open place of a sliding window.</summary>
    [Authored] Vector2 _from;
    [Authored] Vector2 _to;
    [Authored] bool _draggable = true;

    Routine? _tweenCoroutine;
    Vector2 _dragOffset;
    float _fullHeight;
    /// <summary>What the hints leave of it, while nobody talks.</summary>
    float _usualHeight;

    void StartOpenTween()
    {
        if (_tween == PanelContainerTween.Scale) StartScaleTween(_openEasing, 0, 1, _openDuration, OnOpenTweenEnded);
        else StartPositionTween(_openEasing, _to, _openDuration, OnOpenTweenEnded);
    }

    // It may have been closed earlier in this very frame.
    void OnOpenTweenEnded()
    {
        if (State != PanelContainerState.Closing) OnOpen();
    }

    void StartCloseTween()
    {
        if (_tween == PanelContainerTween.Scale) StartScaleTween(_closeEasing, 1, 0, _closeDuration, OnClose);
        else StartPositionTween(_closeEasing, _from, _closeDuration, OnClose);
    }

    void StartPositionTween(Easing easing, Vector2 to, float duration, Action completion)
    {
        var whole = Vector2.Distance(_from, _to);
        // Turned back at a third of the way, it takes a third of the time.
        var share = whole > 0 ? Vector2.Distance(RectTransform.AnchoredPosition, to) / whole : 0;
        Run(duration * share, easing, new RectTransformAnchoredPositionTweener(RectTransform, to), completion);
    }

    void StartScaleTween(Easing easing, float from, float to, float duration, Action completion)
    {
        if (_tweenCoroutine is not { IsDone: false }) RectTransform.LocalScale = new(from, from, 1);
        var share = MathF.Abs(RectTransform.LocalScale.X - to);
        Run(duration * share, easing, new TransformScaleTweener(RectTransform, to, is2D: true), completion);
    }

    void Run(float duration, Easing easing, IPropertyTweener tweener, Action completion)
    {
        _tweenCoroutine?.Stop();
        _tweenCoroutine = StartRoutine(Steps());

        IEnumerator Steps()
        {
            yield return Tweener.TweenRoutine(duration, easing, true, tweener);
            _tweenCoroutine = null;
            completion();
        }
    }

    public void OnBeginDrag(PointerEvent e)
    {
        if (!_draggable) return;
        _dragOffset = RectTransform.AnchoredPosition - UIManager.CanvasMousePosition;
    }

    public void OnDrag(PointerEvent e)
    {
        if (_draggable) RectTransform.AnchoredPosition = OnScreen(UIManager.CanvasMousePosition + _dragOffset);
    }

    /// <summary>
    /// Alone makes room for a talk, which stands below it: what is pressed beside it stays where it is. Without one, the whole
    /// window makes room.
    /// </summary>
    [OnlyAlive] public virtual RectTransform? YieldingPart => null;

    /// <summary>
    /// The window moves up for the hints, and is lower where that isn't enough. For whoever talks it only ends higher up: what is
    /// pressed in it stays where it is.
    /// </summary>
    /// <param name="foot">The height that the talk takes up at the foot of the screen.</param>
    protected virtual void KeepClearOfTalk(Panel panel, float foot)
    {
        if (!_draggable || Exclusivity != PanelContainerExclusivity.Exclusive) return;
        var canvas = GameManager.UIManager?.CanvasResolution ?? Screen.Size;
        if (_fullHeight == 0) _fullHeight = panel.RectTransform.SizeDelta.Y;
        var hints = CtlmapActionInfoBar.TopEdge;
        var height = _usualHeight = MathF.Min(_fullHeight, canvas.Y - hints - RoomAbove);
        var pivot = RectTransform.Pivot.Y;
        var bottom = canvas.Y * RectTransform.AnchorMin.Y + RectTransform.AnchoredPosition.Y - height * pivot;
        var lift = hints > 0 ? MathF.Max(0, hints - bottom) : 0;

        var covered = foot > 0 ? MathF.Max(0, foot - bottom - lift) : 0;
        // One that was dragged far down has to move after all, and gives up more where it would leave the screen.
        var roomAbove = canvas.Y - bottom - lift - height;
        var cut = Math.Clamp(covered - roomAbove, MathF.Min(covered, height * MostYielded), covered);
        var size = panel.RectTransform.SizeDelta with { Y = height - cut };
        if (!panel.RectTransform.SizeDelta.Near(size)) panel.RectTransform.SizeDelta = size;
        RectTransform.Nudge = new(0, lift + covered - cut * pivot);
    }

    /// <summary>The nearest place where all of the window is in view; one that is too large may hang out anywhere.</summary>
    Vector2 OnScreen(Vector2 place)
    {
        var (window, canvas) = (RectTransform, GameManager.UIManager?.CanvasResolution ?? Screen.Size);
        // It has its whole height again when a talk ends.
        var size = Vector2.Max(window.Size, new(0, _usualHeight));
        var lowest = -canvas * window.AnchorMin + size * window.Pivot;
        var highest = -canvas * window.AnchorMin + canvas - size * (Vector2.One - window.Pivot);
        return Vector2.Clamp(place, Vector2.Min(lowest, highest), Vector2.Max(lowest, highest));
    }
}
