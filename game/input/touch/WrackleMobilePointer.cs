namespace WrackleGame;

/// <summary>
/// Where a finger holds a touch control: it turns the camera or steers for as long as the finger stays, so several can be held at
/// once. In the layout editor it drags its control instead. Clicks are the button's own affair.
/// </summary>
public sealed class WrackleMobilePointer : UiElement,
    IInitializePotentialDragHandler, IPointerDownHandler, IDragHandler, IPointerUpHandler, IEndDragHandler, ICancelHandler
{
    [Authored] SceneObject? _pressedFace;
    /// <summary>-1, 0 or 1.</summary>
    [Authored] int _cameraTurn;
    /// <summary>x turns the town, y drives it ahead.</summary>
    [Authored] Vector2 _steering;

    WrackleMobileControls _overlay = null!;
    TouchControl _control = null!;
    int? _pointer;
    Vector2 _dragOffset;

    public void Configure(WrackleMobileControls overlay, TouchControl control) => (_overlay, _control) = (overlay, control);

    protected override void OnDisabled() => Release();

    public void OnInitializePotentialDrag(PointerEvent e) => e.UsesDragThreshold = false;

    public void OnPointerDown(PointerEvent e)
    {
        if (_pointer is not null || e.Button != MouseButton.Left) return;
        _pointer = e.PointerId;
        _dragOffset = e.Position - _control.RectTransform.ScreenRect.Center;
        if (_overlay.IsEditing) return;
        _pressedFace.OrNull()?.SetActive(true);
        if (!_steering.Near(Vector2.Zero)) WrackleTouchInput.SetMapSteering(e.PointerId, _steering);
        if (_cameraTurn != 0) WrackleTouchInput.SetRotation(e.PointerId, _cameraTurn);
    }

    public void OnDrag(PointerEvent e)
    {
        if (e.PointerId == _pointer && _overlay.IsEditing) _overlay.Drag(_control, e.Position - _dragOffset);
    }

    public void OnPointerUp(PointerEvent e) => ReleaseIfOwned(e.PointerId);

    public void OnEndDrag(PointerEvent e) => ReleaseIfOwned(e.PointerId);

    public void OnCancel(UiEvent e) => Release();

    public void Release()
    {
        if (_pointer is not { } pointer) return;
        _pointer = null;
        _pressedFace.OrNull()?.SetActive(false);
        WrackleTouchInput.ClearMapSteering(pointer);
        WrackleTouchInput.ClearRotation(pointer);
    }

    void ReleaseIfOwned(int pointer)
    {
        if (pointer == _pointer) Release();
    }
}
