namespace WrackleGame;

/// <summary>
/// Keeps what the player chose for the window and its picture. It belongs to this machine, not to the player's other settings.
/// </summary>
public static class WrackleGraphics
{
    const string Mode = "Wrackle.WindowMode", Monitor = "Wrackle.Monitor";
    const string Width = "Wrackle.Width", Height = "Wrackle.Height", Rate = "Wrackle.Rate";
    const string Maximized = "Wrackle.Maximized";
    const string Quality = "Wrackle.Quality", FrameRate = "Wrackle.FrameRate", RenderScale = "Wrackle.RenderScale";
    const int DefaultFrameRate = 60;

    /// <summary>Frames a second that can be chosen; 0 is as many as the monitor shows.</summary>
    public static readonly IReadOnlyList<int> FrameRates = [30, 60, 90, 120, 0];

    /// <summary>For a window on the desktop: whatever the monitor can switch to, these fit as well.</summary>
    static readonly DisplayMode[] UsualWindows =
    [
        new(2560, 1440, 0), new(1920, 1080, 0), new(1600, 900, 0), new(1280, 800, 0), new(1280, 720, 0), new(1024, 600, 0),
    ];

    /// <summary>Largest first.</summary>
    public static IEnumerable<DisplayMode> ResolutionsFor(WindowMode mode)
    {
        var (offered, desktop) = (Display.Resolutions, Display.Desktop);
        if (mode != WindowMode.Windowed) return offered;
        return offered.Concat(UsualWindows).Where(size => size.Width <= desktop.Width && size.Height <= desktop.Height)
            .DistinctBy(size => (size.Width, size.Height)).OrderByDescending(size => size.Width * size.Height);
    }

    /// <summary>The window has been open before.</summary>
    public static bool HasKeptSize => Preferences.Has(Width);

    /// <summary>Before the window opens.</summary>
    public static void LoadWindow()
    {
        var (width, height, rate) = Display.Resolution;
        DisplayMode resolution = new(Preferences.GetInt(Width, width), Preferences.GetInt(Height, height),
            Math.Max(0, Preferences.GetInt(Rate, rate)));
        if (resolution is not { Width: >= 64 and <= 16384, Height: >= 64 and <= 16384 }) resolution = Display.Resolution;
        Display.Window = new(Get(Mode, WindowMode.Windowed), resolution, Math.Max(0, Preferences.GetInt(Monitor)),
            Preferences.GetInt(Maximized) > 0 ? resolution : null);
    }

    /// <summary>When the game ends: where and how large the player has left the window is as good as chosen.</summary>
    public static void KeepSize()
    {
        if (Display.Mode != WindowMode.Windowed || Get(Mode, WindowMode.Windowed) != WindowMode.Windowed) return;
        var before = Kept();
        SetSize();
        if (Kept() != before) Preferences.Flush();
    }

    /// <summary>Once it is known what the machine can show.</summary>
    public static void LoadPicture()
    {
        Display.Quality = Get(Quality, Display.SuitedQuality);
        var rate = Preferences.GetInt(FrameRate, DefaultFrameRate);
        Display.FrameCap = FrameRates.Contains(rate) ? rate : DefaultFrameRate;
        Display.RenderScale = Preferences.GetFloat(RenderScale, 1);
    }

    public static void ResetPicture()
    {
        Display.Quality = Display.SuitedQuality;
        Display.FrameCap = DefaultFrameRate;
        Display.RenderScale = 1;
    }

    public static void Save()
    {
        Preferences.Set(Mode, Display.Mode.ToString());
        SetSize();
        Preferences.Set(Rate, Display.Resolution.Rate);
        // Who never chose gets what suits the next graphics card too.
        if (Display.Quality == Display.SuitedQuality) Preferences.Delete(Quality);
        else Preferences.Set(Quality, Display.Quality.ToString());
        Preferences.Set(FrameRate, Display.FrameCap);
        Preferences.Set(RenderScale, Display.RenderScale);
        Preferences.Flush();
    }

    static (int, int, int, int) Kept() => (Preferences.GetInt(Monitor), Preferences.GetInt(Width),
        Preferences.GetInt(Height), Preferences.GetInt(Maximized));

    static void SetSize()
    {
        var (width, height, _) = Display.RestoredSize ?? Display.Resolution;
        Preferences.Set(Monitor, Display.Monitor);
        Preferences.Set(Width, width);
        Preferences.Set(Height, height);
        Preferences.Set(Maximized, Display.RestoredSize is null ? 0 : 1);
    }

    static T Get<T>(string key, T fallback) where T : struct, Enum =>
        Enum.TryParse(Preferences.GetString(key), out T value) && Enum.IsDefined(value) ? value : fallback;
}
