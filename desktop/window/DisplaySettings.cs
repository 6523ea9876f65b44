using SDL;
using static SDL.SDL3;

namespace WrackleDesktop;

/// <summary>Offers the monitors and their resolutions to the game, and makes the window what the player chose.</summary>
sealed unsafe class DisplaySettings
{
    readonly GameWindow _window;
    WindowChoice _applied;

    public DisplaySettings(GameWindow window)
    {
        _window = window;
        Offer();
        var wasMaximized = Display.RestoredSize is not null;
        // The window has opened where the system wants it, and no larger than a monitor.
        Follow();
        _applied = new(WindowMode.Windowed, Display.Resolution, 0);
        Apply();
        Display.Changed.Value.Add(Apply);
        if (wasMaximized) SDL_MaximizeWindow(window.Handle);
    }

    /// <summary>The player pulled at the window's edge, or has maximised or restored it.</summary>
    public void Follow()
    {
        if (Display.Mode != WindowMode.Windowed) return;
        Display.RestoredSize = _window.IsMaximized ? Display.RestoredSize ?? Display.Resolution : null;
        int width, height;
        SDL_GetWindowSize(_window.Handle, &width, &height);
        _applied = Display.Window with { Resolution = Display.Resolution with { Width = width, Height = height } };
        Display.Window = _applied;
    }

    /// <summary>Also after a monitor came or went.</summary>
    public void Offer()
    {
        using var displays = SDL_GetDisplays();
        if (displays is null) return;
        var names = new List<string>();
        for (var i = 0; i < displays.Count; i++) names.Add(SDL_GetDisplayName(displays[i]) ?? $"Display {i + 1}");
        Display.Offer(names, ModesOf(MonitorId()));
    }

    static List<DisplayMode> ModesOf(SDL_DisplayID display)
    {
        using var found = SDL_GetFullscreenDisplayModes(display);
        var modes = new List<DisplayMode>();
        for (var i = 0; found is not null && i < found.Count; i++)
            modes.Add(new(found[i].w, found[i].h, (int)MathF.Round(found[i].refresh_rate)));
        return [.. modes.Distinct()];
    }

    void Apply()
    {
        _window.SetVerticalSync(Display.VerticalSync);
        if (Display.Window == _applied) return;
        var (isOtherMonitor, wasWindow) = (Display.Monitor != _applied.Monitor, _applied.Mode == WindowMode.Windowed);
        _applied = Display.Window;
        if (isOtherMonitor) Offer();

        var window = _window.Handle;
        var display = MonitorId();
        if (Display.Mode == WindowMode.Windowed)
        {
            SDL_SetWindowFullscreen(window, false);
            // A maximised window takes no other size.
            if (wasWindow && _window.IsMaximized) SDL_RestoreWindow(window);
            SDL_SyncWindow(window);
            SDL_SetWindowSize(window, Display.Resolution.Width, Display.Resolution.Height);
            Center(display);
            return;
        }
        // A window can only be full on the monitor that it is on.
        SDL_SetWindowPosition(window, SDL_WINDOWPOS_CENTERED_DISPLAY(display), SDL_WINDOWPOS_CENTERED_DISPLAY(display));
        SDL_DisplayMode mode;
        var (width, height, rate) = Display.Resolution;
        var isOwnMode = Display.Mode == WindowMode.FullScreen
            && SDL_GetClosestFullscreenDisplayMode(display, width, height, rate, true, &mode);
        SDL_SetWindowFullscreenMode(window, isOwnMode ? &mode : null);
        SDL_SetWindowFullscreen(window, true);
    }

    /// <summary>However large the window is, its title stays in reach.</summary>
    void Center(SDL_DisplayID display)
    {
        SDL_Rect free;
        int top, left, bottom, right;
        if (!SDL_GetDisplayUsableBounds(display, &free)) return;
        SDL_GetWindowBordersSize(_window.Handle, &top, &left, &bottom, &right);
        var (width, height, _) = Display.Resolution;
        SDL_SetWindowPosition(_window.Handle,
            free.x + Math.Max(left, (free.w - width) / 2), free.y + Math.Max(top, (free.h - height) / 2));
    }

    /// <summary>Of the monitor that the player chose, if it is there.</summary>
    public static SDL_DisplayID MonitorId()
    {
        using var displays = SDL_GetDisplays();
        return displays is not null && Display.Monitor < displays.Count ? displays[Display.Monitor] : SDL_GetPrimaryDisplay();
    }
}
