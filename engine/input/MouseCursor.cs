using System.Numerics;

namespace Keel;

/// <summary>The system's mouse pointer: its texture, and whether it is to be seen. The window follows it.</summary>
public static class MouseCursor
{
    sealed class State
    {
        public bool IsHidden, IsLocked;
        public Sprite? Texture;
        public Vector2 HotSpot;
    }

    static readonly PerProcess<State> Current = new(() => new());

    /// <summary>Hidden, it also stays within the window.</summary>
    public static bool IsHidden { get => Current.Value.IsHidden; set => Current.Value.IsHidden = value; }

    /// <summary>Out of sight and held where it is: the mouse can go on moving for ever, as when it turns a view.</summary>
    public static bool IsLocked { get => Current.Value.IsLocked; set => Current.Value.IsLocked = value; }

    /// <summary>Nothing shows the system's own.</summary>
    public static Sprite? Texture => Current.Value.Texture;

    /// <summary>The pixel of the texture that points, from its upper left corner.</summary>
    public static Vector2 HotSpot => Current.Value.HotSpot;

    public static void Set(Sprite? texture, Vector2 hotSpot) =>
        (Current.Value.Texture, Current.Value.HotSpot) = (texture, hotSpot);
}
