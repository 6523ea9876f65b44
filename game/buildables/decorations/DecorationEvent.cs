/*
 * Carries news about decorations to the game's event system. Each public method picks the event
 * type, creates a new event and dispatches it at once, so callers never build one themselves.
 */
namespace WrackleGame;

/// <summary>Something happened to a decoration, or to its entry in the build menu.</summary>
public sealed class DecorationEvent(GameEventType type, Decoration? decoration, DecorationProperties properties) : GameEvent(type)
{
    /// <summary>
    /// Null for the build menu's event, which concerns a definition and no placed decoration.
    /// </summary>
    public Decoration? Deco => decoration;
    public DecorationProperties Properties => properties;

    public static void DispatchPlaced(Decoration decoration) => Dispatch(GameEventType.DecorationPlaced, decoration);

    public static void DispatchConstructed(Decoration decoration) => Dispatch(GameEventType.DecorationBuilt, decoration);

    public static void DispatchSelected(Decoration decoration) => Dispatch(GameEventType.DecorationSelected, decoration);

    public static void DispatchRemoved(Decoration decoration) => Dispatch(GameEventType.DecorationRemoved, decoration);

    public static void DispatchSelectedInBuildMenu(DecorationProperties properties) =>
        new DecorationEvent(GameEventType.DecorationSelectedInBuildMenu, null, properties).Dispatch();

    /// <summary>
    /// Takes Properties from the decoration, which must therefore have been through Restore.
    /// </summary>
    static void Dispatch(GameEventType type, Decoration decoration) =>
        new DecorationEvent(type, decoration, decoration.Properties).Dispatch();
}
