namespace WrackleGame;

/// <summary>A list whose rows can be dragged: it scrolls by itself while one is held at its upper or lower edge.</summary>
public sealed class DraggableScrollRect : UiElement
{
    const float PositionCalculationDelay = 0.1f;

    /// <summary>How much of the view's height an edge is.</summary>
    [Authored] float _paddingPercentage = 0.1f;

    float _currentDelay;

    public ScrollView ScrollRect { get; private set; } = null!;

    /// <summary>The player let go of a row: the order may be new.</summary>
    public Signal OnDraggableChangedPositionEvent { get; } = new();

    internal bool IsDragging { get; set; }

    protected override void OnCreated() => ScrollRect = Get<ScrollView>()!;

    /// <summary>The nearest height in the list that can be seen now.</summary>
    internal float ClampToView(RectTransform list, float y)
    {
        var view = ScrollRect.Viewport;
        return Math.Clamp(y, list.ToLocal(view.ToWorld(new(view.Rect.Min, 0))).Y,
            list.ToLocal(view.ToWorld(new(view.Rect.Max, 0))).Y);
    }

    protected override void OnFrame()
    {
        _currentDelay += Clock.UnscaledDelta;
        if (!IsDragging || _currentDelay <= PositionCalculationDelay || !ScrollRect.Content.Exists()) return;
        if (!ScrollRect.Viewport.ScreenToLocal(WrackleInputManager.UIPosition, out var pointer)) return;
        var (view, content) = (ScrollRect.Viewport.Rect, ScrollRect.Content);
        var edge = view.Height * _paddingPercentage;
        var direction = pointer.Y < view.Min.Y + edge ? 1 : pointer.Y > view.Max.Y - edge ? -1 : 0;
        if (direction == 0) return;
        _currentDelay = 0;
        // Half a row; the view keeps it within the list.
        content.AnchoredPosition += new Vector2(0, direction * content.Height / content.ChildCount / 2);
    }
}
