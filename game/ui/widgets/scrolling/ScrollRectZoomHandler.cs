namespace WrackleGame;

/// <summary>The wheel makes the content larger and smaller; what lies under the pointer stays there.</summary>
public sealed class ScrollRectZoomHandler : UiElement, IScrollHandler
{
    /// <summary>Zooms in its own way.</summary>
    public interface IHandler : IAlive
    {
        void OnScroll(PointerEvent e);
    }

    /// <summary>0 shows all of the content, 1 shows it in its own size.</summary>
    [Authored] float _initialZoom = 0.25f;
    [Authored] float _zoomSpeed = 0.1f;

    ScrollView _scrollRect = null!;
    IHandler? _handler;
    float _zoom;

    protected override void OnCreated()
    {
        _scrollRect = Get<ScrollView>()!;
        _scrollRect.Sensitivity = 0;
    }

    protected override void OnStarted()
    {
        if (!_handler.Exists()) ApplyZoom(_initialZoom);
    }

    /// <summary>From now on the handler gets every turn of the wheel.</summary>
    public void OverrideHandling(IHandler? handler)
    {
        if (handler.Exists()) _handler = handler;
    }

    public void ApplyZoom(float zoom)
    {
        if (!_scrollRect.Content.Exists()) return;
        _zoom = zoom.Clamp01();
        var room = _scrollRect.Viewport.Size / _scrollRect.Content.Size;
        var smallest = MathF.Min(1, MathF.Max(room.X, room.Y));
        _scrollRect.Content.LocalScale = new(Numbers.Lerp(smallest, 1, _zoom));
    }

    public void OnScroll(PointerEvent e)
    {
        if (_handler.Exists()) _handler.OnScroll(e);
        else ZoomAtPointer(e);
    }

    void ZoomAtPointer(PointerEvent e)
    {
        if (!_scrollRect.Content.Exists() || !_scrollRect.Content.ScreenToLocal(e.Position, out var before)) return;
        var content = _scrollRect.Content;
        ApplyZoom(_zoom + e.Scroll.Y * _zoomSpeed);
        if (content.ScreenToLocal(e.Position, out var after)) content.AnchoredPosition += (after - before) * content.LocalScale.X;
    }
}
