namespace WrackleGame;

/// <summary>Slides its rectangle to one of its authored places, at any game speed alike, but not during a pause.</summary>
public sealed class UITweener : UiElement
{
    public enum Type { Entry, Exit, Expand, Collapse }

    [Authored] List<UITween> _tweens = [];

    UITween? _current;
    Vector2 _startPosition;
    float _time;

    public Signal FinishedTween { get; } = new();

    public void Play(Type type)
    {
        if (_tweens.Find(tween => tween.Type == type) is { } found)
            (_current, _startPosition, _time) = (found, RectTransform.AnchoredPosition, 0);
        else Log.Warning($"No tween for type {type} found.");
    }

    protected override void OnFrame()
    {
        if (_current is not { } tween) return;
        _time += GameSpeedManager.PausableUnscaledDeltaTime;
        if (_time < tween.Duration)
        {
            var share = tween.Curve.Evaluate(_time / tween.Duration).Clamp01();
            RectTransform.AnchoredPosition = Vector2.Lerp(_startPosition, tween.TargetPosition, share);
            return;
        }
        RectTransform.AnchoredPosition = tween.TargetPosition;
        // Cleared first, as a listener may play the next one.
        _current = null;
        FinishedTween.Raise();
    }
}
