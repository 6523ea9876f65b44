namespace WrackleGame;

public sealed class PanelEvent(GameEventType type, Panel panel) : GameEvent(type)
{
    public Panel Panel => panel;

    public PanelID ID { get; } = panel.ID;

    public static void DispatchPanelOpenedEvent(Panel panel) => new PanelEvent(GameEventType.PanelOpened, panel).Dispatch();

    public static void DispatchPanelClosedEvent(Panel panel) => new PanelEvent(GameEventType.PanelClosed, panel).Dispatch();
}
