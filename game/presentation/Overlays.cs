namespace WrackleGame;

/// <summary>What the player can lay over the town to see one side of it: its power, its beauty, its weight.</summary>
public static class Overlays
{
    public enum Type { None = 0, Energy = 1, Beauty = 2, Weight = 3, Architect = 4 }

    static readonly PerScene<Type> Shown = new(() => Type.None);

    public static Type Current => Shown.Value;

    public static void Show(Type overlay)
    {
        if (overlay == Current) return;
        Shown.Value = overlay;
        new OverlayEvent(overlay).Dispatch();
    }
}

public sealed class OverlayEvent(Overlays.Type overlayType) : GameEvent(GameEventType.OverlayUpdate)
{
    public Overlays.Type OverlayType => overlayType;
}
