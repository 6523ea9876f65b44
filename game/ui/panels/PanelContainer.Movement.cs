using System.Collections;

namespace WrackleGame;

/// <summary>How a window slides or grows into view and back, and how it is dragged.</summary>
public partial class PanelContainer : IBeginDragHandler, IDragHandler
{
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

    /// <summary>The nearest place where all of the window is in view; one that is too large may hang out anywhere.</summary>
    Vector2 OnScreen(Vector2 place)
    {
        var (window, canvas) = (RectTransform, GameManager.UIManager?.CanvasResolution ?? Screen.Size);
        var lowest = -canvas * window.AnchorMin + window.Size * window.Pivot;
        var highest = -canvas * window.AnchorMin + canvas - window.Size * (Vector2.One - window.Pivot);
        return Vector2.Clamp(place, Vector2.Min(lowest, highest), Vector2.Max(lowest, highest));
    }
}
