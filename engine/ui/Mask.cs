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

    public Rect Area
    {
        get
        {
            var rect = RectTransform.Rect;
            return new(rect.X + _inset.Left, rect.Y + _inset.Bottom,
                MathF.Max(0, rect.Width - _inset.Sum(0)), MathF.Max(0, rect.Height - _inset.Sum(1)));
        }
    }

    protected internal override void OnEnabled() => MarkDrawing();

    protected internal override void OnDisabled() => MarkDrawing();
}
