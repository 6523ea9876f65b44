using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace WrackleDesktop;

/// <summary>The native window with its OpenGL context. It follows <see cref="Display"/>.</summary>
sealed unsafe class GameWindow : IDisposable
{
    const int SmallestWidth = 640, SmallestHeight = 360;

    readonly SDL_Window* _window;
    readonly SDL_GLContextState* _context;
    bool _isWaiting;

    /// <param name="fitsMonitor">The size is from another day, and perhaps for a monitor that isn't there any more.</param>
    public GameWindow(DisplayMode size, bool fitsMonitor)
    {
        SDL_SetAppMetadata("Wrackle", App.Version, "wrackle");
        // Fingers are fingers: the game makes its own clicks of them.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw Refusal("No display was found");
        X11Refusals.Hear();
        // A broken gamepad driver is no reason not to play.
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_GAMEPAD)) Log.Warning($"No gamepads: {SDL_GetError()}");

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        // macOS gives a modern context only to those who ask for nothing old.
        if (OperatingSystem.IsMacOS())
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        if (fitsMonitor) size = Fit(size);
        _window = SDL_CreateWindow("Wrackle", size.Width, size.Height,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
                | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (_window == null) throw Refusal("No window could be opened");
        _context = SDL_GL_CreateContext(_window);
        if (_context == null) throw Refusal("The game needs OpenGL 3.3");

        WindowIcon.Show(_window);
        SDL_SetWindowMinimumSize(_window, SmallestWidth, SmallestHeight);
        Gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        TellScreen();
    }

    public GL Gl { get; }

    public SDL_Window* Handle => _window;

    /// <summary>Nobody can see it now.</summary>
    public bool IsHidden =>
        (SDL_GetWindowFlags(_window) & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN)) != 0;

    public bool IsMaximized => (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;

    public float RefreshRate
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_window));
            return mode != null && mode->refresh_rate > 1 ? mode->refresh_rate : 60;
        }
    }

    /// <summary>Tells the game how many pixels there are now.</summary>
    public void TellScreen()
    {
        int width, height;
        if (SDL_GetWindowSizeInPixels(_window, &width, &height))
            Screen.Set(new(width, height), SDL_GetWindowDisplayScale(_window));

        SDL_Rect safe;
        if (!SDL_GetWindowSafeArea(_window, &safe) || !SDL_GetWindowSize(_window, &width, &height)) return;
        var density = SDL_GetWindowPixelDensity(_window);
        Screen.Insets = new(Pixels(safe.x), Pixels(width - safe.x - safe.w), Pixels(safe.y), Pixels(height - safe.y - safe.h));

        float Pixels(int points) => Math.Max(0, points) * density;
    }

    public void SetVerticalSync(bool on) => SDL_GL_SetSwapInterval(on ? 1 : 0);

    /// <summary>Or else the system may darken the screen, lock it and sleep.</summary>
    public void KeepAwake(bool isAwake)
    {
        if (isAwake) SDL_DisableScreenSaver();
        else SDL_EnableScreenSaver();
    }

    /// <summary>At a pixel of the window.</summary>
    public void PutPointer(Vector2 pixel)
    {
        var density = SDL_GetWindowPixelDensity(_window);
        SDL_WarpMouseInWindow(_window, pixel.X / density, (Screen.Size.Y - pixel.Y) / density);
    }

    /// <param name="mayWait">Returns at once, and leaves the image for <see cref="ShowWaiting"/>.</param>
    public void Show(bool mayWait)
    {
        _isWaiting = true;
        if (mayWait) Gl.Flush();
        else ShowWaiting();
    }

    /// <summary>Before anything else is painted.</summary>
    public void ShowWaiting()
    {
        if (_isWaiting) SDL_GL_SwapWindow(_window);
        _isWaiting = false;
    }

    public void Dispose()
    {
        if (_context != null) SDL_GL_DestroyContext(_context);
        if (_window != null) SDL_DestroyWindow(_window);
        SDL_Quit();
    }

    static DisplayMode Fit(DisplayMode size)
    {
        SDL_Rect monitor;
        var display = DisplaySettings.MonitorId();
        if (!SDL_GetDisplayBounds(display, &monitor)) return size;
        var scale = 1f;
        if (!WrackleGame.WrackleGraphics.HasKeptSize)
        {
            // The first window is as large as the system draws everything else, and leaves room for its title.
            var most = 0.85f * Math.Min(monitor.w / (float)size.Width, monitor.h / (float)size.Height);
            scale = Math.Max(1, Math.Min(SDL_GetDisplayContentScale(display), most));
        }
        return size with
        {
            Width = Math.Min((int)(size.Width * scale), monitor.w),
            Height = Math.Min((int)(size.Height * scale), monitor.h),
        };
    }

    RefusalException Refusal(string what)
    {
        var reason = SDL_GetError();
        Dispose();
        return new(ExitCode.NoWindow, $"{what}: {reason}.");
    }
}
