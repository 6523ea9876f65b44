namespace Keel;

/// <summary>Shows what is below only within its own rectangle.</summary>
public class Mask : UiElement
{
    [Authored] float _radius;
    [Authored] Padding _inset;

    /// <summary>Of round corners.</summary>
    public float Radius { get => _radius; set { _radius = value; MarkDrawing(); } }

    /// <summary>Cuts off earlier than the rectangle ends.</summary>
    public Padding Inset { get => _inset; set { _inset = value; MarkDrawing(); } }

    public Rect Area => _inset.Inside(RectTransform.Rect);

    protected internal override void OnEnabled() => MarkDrawing();

    protected internal override void OnDisabled() => MarkDrawing();
}
