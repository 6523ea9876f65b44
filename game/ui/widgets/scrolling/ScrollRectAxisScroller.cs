namespace WrackleGame;

/// <summary>Scrolls with a stick, where nothing in the list could be selected.</summary>
public sealed class ScrollRectAxisScroller : UiElement
{
    [Authored] ScrollView? _scrollRect;
    [Authored] ActionRef _horizontalAction;
    [Authored] ActionRef _verticalAction = CtlmapConsts.Action.Scroll_Vertical;
    /// <summary>Units a second with the stick at its end.</summary>
    [Authored] float _scrollSpeed = 512;

    protected override void OnCreated()
    {
        if (!_scrollRect.Exists()) _scrollRect = Get<ScrollView>();
    }

    protected override void OnFrame() =>
        Scroll(new Vector2(Read(_horizontalAction), Read(_verticalAction)) * (_scrollSpeed * Clock.UnscaledDelta));

    /// <summary>By so many units to the right.</summary>
    public void ScrollHorizontal(float value) => Scroll(new(value, 0));

    /// <summary>By so many units upwards.</summary>
    public void ScrollVertical(float value) => Scroll(new(0, value));

    void Scroll(Vector2 by)
    {
        if (by.Near(Vector2.Zero) || !_scrollRect.Exists() || !_scrollRect.Content.Exists()) return;
        var hidden = _scrollRect.Content.Size * _scrollRect.Content.LocalScale.X - _scrollRect.Viewport.Size;
        var position = _scrollRect.NormalizedPosition;
        for (var axis = 0; axis < 2; axis++)
            if (hidden[axis] > 0) position[axis] += by[axis] / hidden[axis];
        _scrollRect.NormalizedPosition = position;
    }

    static float Read(int action) => action < 0 ? 0 : WrackleInputManager.GetAxis(action);
}
