namespace WrackleGame;

/// <summary>What the player can lay over the town to see one side of it: its power, its beauty, its weight.</summary>
public static class Overlays
{
    public enum Type { None = 0, Energy = 1, Beauty = 2, Weight = 3, Architect = 4 }

    // Of the scene: a game that is left in the architect's view must not hand it to the next one.
    static readonly PerScene<Type> Shown = new(() => Type.None);

    public static Type OverlayType
    {
        get => Shown.Value;
        set
        {
            if (value == OverlayType) return;
            Shown.Value = value;
            new OverlayEvent(value).Dispatch();
        }
    }
}

public sealed class OverlayEvent(Overlays.Type overlayType) : GameEvent(GameEventType.OverlayUpdate)
{
    public Overlays.Type OverlayType => overlayType;
}
