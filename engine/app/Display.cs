using System.Numerics;

namespace Keel;

public enum WindowMode { Windowed, Borderless, FullScreen }

public enum Quality { Low, Medium, High }

public readonly record struct DisplayMode(int Width, int Height, int Rate)
{
    public bool HasSizeOf(DisplayMode other) => Width == other.Width && Height == other.Height;
}

/// <summary>What belongs together about the window.</summary>
/// <param name="Resolution">Of the window, or of the whole monitor in full screen.</param>
/// <param name="Monitor">An index into <see cref="Display.Monitors"/>.</param>
/// <param name="RestoredSize">The size that the maximised window goes back to; none while it isn't maximised.</param>
public readonly record struct WindowChoice(
    WindowMode Mode, DisplayMode Resolution, int Monitor, DisplayMode? RestoredSize = null);

/// <summary>
/// What the player can set about the window and its picture. The window follows <see cref="Changed"/>; without one the values
/// are only remembered.
/// </summary>
public static class Display
{
    sealed class State
    {
        public WindowChoice Window = new(WindowMode.Windowed, new(1280, 720, 60), 0);
        public bool VerticalSync = true;
        public int FrameCap;
        public Quality Quality = Quality.High, SuitedQuality = Quality.High;
        public float RenderScale = 1;
        public IReadOnlyList<string> Monitors = ["Display"];
        public IReadOnlyList<DisplayMode> Resolutions = [new(1280, 720, 60), new(1600, 900, 60), new(1920, 1080, 60)];
        public DisplayMode Desktop = new(1920, 1080, 60), Native = new(1920, 1080, 60);
    }

    static readonly PerProcess<State> Current = new(() => new());

    public static readonly PerProcess<Signal> Changed = new(() => new());

    public static WindowChoice Window { get => Current.Value.Window; set => Set(ref Current.Value.Window, value); }

    public static WindowMode Mode => Window.Mode;

    public static DisplayMode Resolution => Window.Resolution;

    public static int Monitor => Window.Monitor;

    public static DisplayMode? RestoredSize => Window.RestoredSize;

    /// <summary>Each picture waits for the display: no torn pictures.</summary>
    public static bool VerticalSync { get => Current.Value.VerticalSync; set => Set(ref Current.Value.VerticalSync, value); }

    /// <summary>Frames a second at most; 0 sets no limit of its own.</summary>
    public static int FrameCap { get => Current.Value.FrameCap; set => Set(ref Current.Value.FrameCap, Math.Max(0, value)); }

    public static Quality Quality { get => Current.Value.Quality; set => Set(ref Current.Value.Quality, value); }

    /// <summary>What this machine can show well.</summary>
    public static Quality SuitedQuality { get => Current.Value.SuitedQuality; set => Current.Value.SuitedQuality = value; }

    /// <summary>Size of the world's picture compared with the window's; texts and buttons stay sharp.</summary>
    public static float RenderScale
    {
        get => Current.Value.RenderScale;
        set => Set(ref Current.Value.RenderScale, Math.Clamp(value, 0.25f, 2));
    }

    public static IReadOnlyList<string> Monitors => Current.Value.Monitors;

    /// <summary>What the monitor can show, largest first.</summary>
    public static IReadOnlyList<DisplayMode> Resolutions => Current.Value.Resolutions;

    /// <summary>The room for windows. On a dense monitor it is counted in points, of which each has several pixels.</summary>
    public static DisplayMode Desktop => Current.Value.Desktop;

    /// <summary>The resolution that the desktop has; a monitor may name larger ones that it can't show as well.</summary>
    public static DisplayMode Native => Current.Value.Native;

    /// <summary>The window tells what there is to choose from.</summary>
    public static void Offer(
        IReadOnlyList<string> monitors, IReadOnlyList<DisplayMode> resolutions, DisplayMode desktop, DisplayMode native)
    {
        Current.Value.Monitors = monitors;
        Current.Value.Resolutions = resolutions;
        Current.Value.Desktop = desktop;
        Current.Value.Native = native;
    }

    static void Set<T>(ref T held, T value)
    {
        if (EqualityComparer<T>.Default.Equals(held, value)) return;
        held = value;
        Changed.Value.Raise();
    }
}
