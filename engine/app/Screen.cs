using System.Numerics;

namespace Keel;

/// <summary>The window's drawing surface in pixels; headless a usual small one.</summary>
public static class Screen
{
    sealed class State
    {
        public Vector2 Size = new(1280, 720);
        public float Density = 1;
        public Padding Insets;
        public bool IsCovered;
    }

    static readonly PerProcess<State> Current = new(() => new());

    public static readonly PerProcess<Signal> Changed = new(() => new());

    public static Vector2 Size => Current.Value.Size;

    /// <summary>Pixels per point: 2 on a display where everything is drawn twice as fine.</summary>
    public static float Density => Current.Value.Density;

    /// <summary>Pixels at each edge that a notch, a rounded corner or the system's own bars take.</summary>
    public static Padding Insets { get => Current.Value.Insets; set => Current.Value.Insets = value; }

    /// <summary>What the insets leave.</summary>
    public static Rect SafeArea => Insets.Inside(new(Vector2.Zero, Size));

    /// <summary>A canvas hides the whole world, which then needn't be painted.</summary>
    public static bool IsCovered { get => Current.Value.IsCovered; set => Current.Value.IsCovered = value; }

    public static void Set(Vector2 size, float density = 1)
    {
        if (size.X < 1 || size.Y < 1 || size.X == Size.X && size.Y == Size.Y && density == Density) return;
        Current.Value.Size = size;
        Current.Value.Density = density;
        Changed.Value.Raise();
    }
}
