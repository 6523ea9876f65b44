namespace Keel;

/// <summary>Unseen, it takes every click on its rectangle.</summary>
public class ClickCatcher : Graphic, IPointerClickHandler
{
    public Signal Clicked { get; } = new();

    protected internal override void Paint(Painter painter) { }

    public virtual void OnPointerClick(PointerEvent e) => Clicked.Raise();
}
