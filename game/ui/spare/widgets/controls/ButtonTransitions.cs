namespace WrackleGame;

/// <summary>Darkens an image under the pointer, and more while it is pressed, for things that aren't controls.</summary>
public sealed class ButtonTransitions
    : Component, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler
{
    [Authored] Image? _targetImage;
    [Authored] float _highlight = 0.8f, _pressed = 0.6f;

    Color? _defaultColor;
    bool _hasPointer;

    protected override void OnStarted()
    {
        if (!_targetImage.Exists()) Log.Warning($"No target image has been set for button {Name}");
    }

    protected override void OnEnabled()
    {
        // Only the first time: hidden under the pointer, the image is still dark.
        _defaultColor ??= _targetImage.OrNull()?.Color;
        _hasPointer = false;
        Normal();
    }

    public void Normal()
    {
        if (_targetImage.Exists() && _defaultColor is { } color) _targetImage.Color = color;
    }

    public void Highlight() => Darken(_highlight);

    public void Pressed() => Darken(_pressed);

    public void OnPointerEnter(PointerEvent e) => Hover(true);

    public void OnPointerExit(PointerEvent e) => Hover(false);

    public void OnPointerDown(PointerEvent e) => Pressed();

    public void OnPointerUp(PointerEvent e) => Hover(_hasPointer);

    void Hover(bool hasPointer)
    {
        _hasPointer = hasPointer;
        if (hasPointer) Highlight();
        else Normal();
    }

    void Darken(float share)
    {
        if (_targetImage.Exists() && _defaultColor is { } color)
            _targetImage.Color = new(color.R * share, color.G * share, color.B * share, 1);
    }
}
