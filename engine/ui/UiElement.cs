namespace Keel;

/// <summary>A component that lives on a UI rectangle and may take part in the layout.</summary>
[NeedsTransform(typeof(RectTransform))]
public abstract class UiElement : Component
{
    public RectTransform RectTransform => (RectTransform)Transform;

    /// <summary>The canvas that draws it.</summary>
    public Canvas? Canvas => RectTransform.FindCanvas();

    /// <summary>What it asks for along the x axis (0) or the y axis (1).</summary>
    protected internal virtual LayoutSizes Measure(int axis) => default;

    /// <summary>The size was decided along that axis: place what is inside.</summary>
    protected internal virtual void Arrange(int axis) { }

    protected internal virtual void OnSizeChanged() { }

    protected void MarkLayout() => RectTransform.MarkLayout();

    protected void MarkDrawing() => RectTransform.MarkDrawing();
}
