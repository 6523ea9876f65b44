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
        var (monitor, wasMaximized) = (Display.Monitor, Display.RestoredSize is not null);
        // The window opens where the system wants it, and no larger than a monitor. Until then it takes no other place.
        SDL_SyncWindow(window.Handle);
        Follow();
        // Only Windows puts the title of a window that is as high as the monitor above it.
        if (OperatingSystem.IsWindows()) Center(SDL_GetDisplayForWindow(window.Handle));
        _applied = new(WindowMode.Windowed, Display.Resolution, 0);
        Display.Window = Display.Window with { Monitor = monitor };
        Apply();
        Display.Changed.Value.Add(Apply);
        if (wasMaximized) SDL_MaximizeWindow(window.Handle);
    }

    /// <summary>The player has pulled at the window, or has maximised or restored it; or a monitor came or went.</summary>
    public void Follow()
    {
        var display = SDL_GetDisplayForWindow(_window.Handle);
        Offer(display);
        if (SDL_GetWindowFullscreenMode(_window.Handle) != null && !CanSwitchModes())
        {
            // A second monitor came. SDL would switch the first back without room for it, and leave it dark after the game.
            X11Screen.MakeRoom(_window.Handle);
            SDL_SetWindowFullscreenMode(_window.Handle, null);
        }
        _applied = Display.Window with { Monitor = IndexOf(display) };
        if (Display.Mode == WindowMode.Windowed)
        {
            int width, height;
            SDL_GetWindowSize(_window.Handle, &width, &height);
            _applied = _applied with
            {
                Resolution = Display.Resolution with { Width = width, Height = height },
                RestoredSize = _window.IsMaximized ? Display.RestoredSize ?? Display.Resolution : null,
            };
        }
        Display.Window = _applied;
    }

    static void Offer(SDL_DisplayID display)
    {
        using var displays = SDL_GetDisplays();
        var desktop = SDL_GetDesktopDisplayMode(display);
        if (displays is null || desktop == null) return;
        var names = new List<string>();
        for (var i = 0; i < displays.Count; i++) names.Add(SDL_GetDisplayName(displays[i]) ?? $"Display {i + 1}");
        var points = ModeOf(*desktop);
        DisplayMode native = new(Pixels(points.Width), Pixels(points.Height), points.Rate);
        Display.Offer(names, CanSwitchModes() ? ModesOf(display) : [points], points, native);

        int Pixels(int length) => (int)MathF.Round(length * desktop->pixel_density);
    }

    static List<DisplayMode> ModesOf(SDL_DisplayID display)
    {
        using var found = SDL_GetFullscreenDisplayModes(display);
        var modes = new List<DisplayMode>();
        for (var i = 0; found is not null && i < found.Count; i++)
            modes.Add(ModeOf(found[i]));
        return [.. modes.Distinct()];
    }

    static DisplayMode ModeOf(SDL_DisplayMode mode) => new(mode.w, mode.h, (int)MathF.Round(mode.refresh_rate));

    /// <summary>
    /// Under X11, several monitors share one screen. SDL would make it as small as the one that changes, and the game would end.
    /// </summary>
    static bool CanSwitchModes()
    {
        using var displays = SDL_GetDisplays();
        return displays?.Count == 1 || SDL_GetCurrentVideoDriver() != "x11";
    }

    void Apply()
    {
        _window.SetVerticalSync(Display.VerticalSync);
        if (Display.Window == _applied) return;
        // A full or maximised window takes no other place or size.
        var mustLeave = _applied.Mode == WindowMode.Windowed
            ? _window.IsMaximized
            : Display.Mode == WindowMode.Windowed || Display.Monitor != _applied.Monitor;
        _applied = Display.Window;

        var window = _window.Handle;
        var display = MonitorId();
        Offer(display);
        if (mustLeave)
        {
            SDL_SetWindowFullscreen(window, false);
            SDL_RestoreWindow(window);
            SDL_SyncWindow(window);
            // Under Wayland it has left the full screen only with its next picture.
            _window.Show(mayWait: false);
        }
        if (Display.Mode == WindowMode.Windowed)
        {
            var size = Display.RestoredSize ?? Display.Resolution;
            SDL_SetWindowSize(window, size.Width, size.Height);
            Center(display);
            if (Display.RestoredSize is not null) SDL_MaximizeWindow(window);
            return;
        }
        // A window can only be full on the monitor that it is on.
        SDL_SetWindowPosition(window, SDL_WINDOWPOS_CENTERED_DISPLAY(display), SDL_WINDOWPOS_CENTERED_DISPLAY(display));
        // Not every monitor has the resolution that was chosen for another.
        if (!Display.Resolutions.Contains(Display.Resolution))
            Display.Window = _applied = Display.Window with { Resolution = Display.Native };
        SDL_DisplayMode mode;
        var (width, height, rate) = Display.Resolution;
        var isOwnMode = Display.Mode == WindowMode.FullScreen && CanSwitchModes()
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
        var (width, height, _) = Display.RestoredSize ?? Display.Resolution;
        SDL_SetWindowPosition(_window.Handle,
            free.x + Math.Max(left, (free.w - width) / 2), free.y + Math.Max(top, (free.h - height) / 2));
    }

    static int IndexOf(SDL_DisplayID display)
    {
        using var displays = SDL_GetDisplays();
        for (var i = 0; displays is not null && i < displays.Count; i++)
            if (displays[i] == display) return i;
        return 0;
    }

    /// <summary>Of the monitor that the player chose, if it is there.</summary>
    public static SDL_DisplayID MonitorId()
    {
        using var displays = SDL_GetDisplays();
        return displays is not null && Display.Monitor < displays.Count ? displays[Display.Monitor] : SDL_GetPrimaryDisplay();
    }
}
