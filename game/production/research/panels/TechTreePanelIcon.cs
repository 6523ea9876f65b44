namespace WrackleGame;

/// <summary>A picture on a node's card. It has its own tooltip, but a click on it is a click on the card.</summary>
public abstract class TechTreePanelIcon : Icon, IPointerDownHandler
{
    // A click goes only to the object that took the press.
    public void OnPointerDown(PointerEvent e) { }

    public override void OnPointerClick(PointerEvent e) => GetInParents<TechTreePanelNode>()?.OnPointerClick(e);
}
