namespace WrackleGame;

/// <summary>Colours laid over the town that show one of its values.</summary>
public static class Overlays
{
    public enum Type { None = 0, Energy = 1, Beauty = 2, Weight = 3, Architect = 4 }
}

public sealed class OverlayEvent(Overlays.Type overlayType) : GameEvent(GameEventType.OverlayUpdate)
{
    public Overlays.Type OverlayType => overlayType;
}
