using System.Collections;

namespace WrackleGame;

/// <summary>A bubble that pops up where the player clicked something that can't be used, and says why.</summary>
public sealed class TooltipButtonTooltip : UiElement
{
    const float OpenSeconds = 0.5f, CloseSeconds = 0.15f;

    [Authored] Label _messageText = null!;
    [Authored] float _offsetY = 12;
    /// <summary>Nothing else closes it when no pointer leaves what it speaks of.</summary>
    [Authored] float _unpointedDuration = 5;

    object? _owner;
    float _duration;
    int _openedIn;
    Routine? _animation;

    public void Display(IReadOnlyList<TermRef> errors, object owner, Vector2 position)
    {
        if (errors.Count == 1 || !TooltipPanel.TryGetTooltipBuilder(out var builder)) Display(errors[0].Text, owner, position);
        else
        {
            builder.Clear();
            foreach (var error in errors) builder.AppendBullet(error.Text);
            Display(builder.ToString().TrimStart(), owner, position);
        }
    }

    /// <param name="isPointedAt">The pointer lies on the owner, who closes the bubble when it leaves.</param>
    public void Display(string message, object owner, Vector2 position, bool isPointedAt = true)
    {
        if (string.IsNullOrWhiteSpace(message)) return;
        (_owner, _openedIn) = (owner, Frame.Number);
        _duration = isPointedAt && !WrackleInputManager.IsJoystick && !WrackleInputManager.IsTouch ? 0 : _unpointedDuration;
        SceneObject.SetActive(true);
        _messageText.Text = message;
        RectTransform.FitText();
        if (Transform.Parent is RectTransform screen) RectTransform.PlaceWithin(screen, position, new(0, _offsetY));
        RectTransform.LocalScale = Vector3.Zero;
        Animate(1, OpenSeconds, Easing.ElasticOut);
    }

    /// <summary>Only for who opened it last.</summary>
    public void Close(object owner)
    {
        if (!SceneObject.ActiveSelf || !ReferenceEquals(owner, _owner)) return;
        _owner = null;
        _duration = 0;
        Animate(0, CloseSeconds, Easing.SineIn);
    }

    void Animate(float to, float seconds, Easing easing)
    {
        _animation?.Stop();
        _animation = StartRoutine(Steps());

        IEnumerator Steps()
        {
            yield return Tweener.TweenRoutine(seconds, easing, true, new TransformScaleTweener(Transform, to));
            if (to == 0) SceneObject.SetActive(false);
        }
    }

    protected override void OnLateFrame()
    {
        if (_owner is null) return;
        // A finger can't close it itself, however long the game rests; and nobody reads faster when time does, or stops.
        var passed = WrackleInputManager.IsTouch ? Clock.UnscaledDelta : GameSpeedManager.PausableUnscaledDeltaTime;
        var isOver = _duration > 0 && (_duration -= passed) <= 0;
        // It may answer the very press.
        var isCancelled = _openedIn != Frame.Number && WrackleInputManager.GetUICancel(false);
        if (isOver || isCancelled || _owner is IAlive { IsAlive: false }) Close(_owner);
    }
}
