namespace WrackleGame;

/// <summary>
/// A row that the player drags to another place in its list. A finger takes it by its handle, and scrolls the list elsewhere.
/// </summary>
public sealed class Draggable
    : UiElement, IBeginDragHandler, IDragHandler, IEndDragHandler, ISwipeSharer, IScrollHandler, IPointerEnterHandler,
    IPointerExitHandler
{
    /// <summary>A fingertip is wider than a handle.</summary>
    const float HandleMargin = 10;

    /// <summary>Without one a finger can take hold anywhere.</summary>
    [Authored] RectTransform? _handle;
    /// <summary>Shown while the pointer is over the row or drags it.</summary>
    [Authored] SceneObject? _hoverObject;

    bool _isDragging, _hasPointer;

    [OnlyAlive] public DraggableScrollRect? MainScroll { get; private set; }

    /// <summary>While false, the row looks hovered also after the pointer has left it.</summary>
    public bool CanExitHover { get; set; } = true;

    public Signal BeginDrag { get; } = new();

    protected override void OnCreated() => MainScroll = GetInParents<DraggableScrollRect>();

    protected override void OnEnabled() => ShowHover();

    protected override void OnDisabled()
    {
        if (_isDragging) Drop();
    }

    public void OnBeginDrag(PointerEvent e)
    {
        if (e.Button != MouseButton.Left) return;
        // The row may be a button, too: letting it go in its new place presses nothing.
        e.MayClick = false;
        if (e.PointerId >= 0 && !IsHandleAt(e.PressPosition)) return;
        _isDragging = true;
        if (MainScroll.Exists()) MainScroll.IsDragging = true;
        BeginDrag.Raise();
    }

    public void OnDrag(PointerEvent e) { }

    public void OnEndDrag(PointerEvent e)
    {
        if (!_isDragging) return;
        Drop();
        MainScroll?.OnDraggableChangedPositionEvent.Raise();
    }

    public bool TakesSwipe(Vector2 from, int axis) => IsHandleAt(from);

    public void OnScroll(PointerEvent e) => MainScroll?.ScrollRect.OnScroll(e);

    public void OnPointerEnter(PointerEvent e)
    {
        _hasPointer = true;
        ShowHover();
    }

    public void OnPointerExit(PointerEvent e)
    {
        if (!CanExitHover) return;
        _hasPointer = false;
        ShowHover();
    }

    // Every frame, as the list may scroll below a resting pointer.
    protected override void OnFrame()
    {
        if (!_isDragging || Transform.Parent is not RectTransform list
            || !list.ScreenToLocal(WrackleInputManager.UIPosition, out var pointer)) return;
        if (MainScroll is { } scroll) pointer.Y = scroll.ClampToView(list, pointer.Y);
        Transform.SiblingIndex = ClosestRow(list, pointer.Y).SiblingIndex;
    }

    bool IsHandleAt(Vector2 place) => !_handle.Exists()
        || _handle.ScreenToLocal(place, out var local) && _handle.Rect.Grow(HandleMargin).Contains(local);

    void Drop()
    {
        _isDragging = false;
        if (MainScroll is { } scroll) scroll.IsDragging = false;
        ShowHover();
    }

    void ShowHover()
    {
        if (_hoverObject.Exists()) _hoverObject.SetActive(_hasPointer || _isDragging);
    }

    RectTransform ClosestRow(RectTransform list, float y)
    {
        var (closest, least) = (RectTransform, float.MaxValue);
        foreach (var child in list.Children)
        {
            if (child is not RectTransform row || !row.SceneObject.ActiveSelf) continue;
            var distance = MathF.Abs(row.LocalPosition.Y + row.Rect.Center.Y - y);
            if (distance < least) (closest, least) = (row, distance);
        }
        return closest;
    }
}
