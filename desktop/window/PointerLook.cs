using SDL;
using WrackleGame;
using static SDL.SDL3;

namespace WrackleDesktop;

/// <summary>Shows the pointer that the game wants to be seen.</summary>
sealed unsafe class PointerLook(GameWindow window) : IDisposable
{
    /// <summary>Of the image on the screen, in points.</summary>
    const float Size = 42;

    /// <summary>Many Wayland desktops show the game through their X11.</summary>
    readonly bool _isWithinWayland =
        SDL_GetCurrentVideoDriver() == "x11" && Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is not null;

    (Sprite? Sprite, float Density, float PixelsPerPoint, Vector2 HotSpot) _shown;
    SDL_Cursor* _cursor;
    bool _isHidden, _isLocked;
    (int X, int Y, int Width, int Height) _fence;

    /// <summary>Unseen it could click elsewhere, and the edge that moves the view may lead to another monitor.</summary>
    static bool IsHeld => MouseCursor.IsHidden
        || Display.Mode == WindowMode.FullScreen && Settings.Instance is { GameplayPlayerData.EdgeScrolling: true };

    public void Follow()
    {
        if (_isLocked != MouseCursor.IsLocked)
        {
            _isLocked = MouseCursor.IsLocked;
            SDL_SetWindowRelativeMouseMode(window.Handle, _isLocked);
            if (!_isLocked) window.PutPointer(Mouse.Position);
        }
        if (_isHidden != MouseCursor.IsHidden)
        {
            _isHidden = MouseCursor.IsHidden;
            if (_isHidden) SDL_HideCursor();
            else SDL_ShowCursor();
        }
        // A locked pointer needs no fence, and SDL can't put it back within one.
        Hold(IsHeld && !_isLocked);
        var sprite = MouseCursor.Texture;
        var wanted = (sprite, Screen.Density, SDL_GetWindowPixelDensity(window.Handle), MouseCursor.HotSpot);
        if (wanted == _shown) return;
        _shown = wanted;
        var old = _cursor;
        if (sprite is PointerIcon icon) sprite = new(icon.Name, icon.OwnTexture);
        _cursor = sprite?.Texture.Pixels is { } pixels ? Make(sprite, pixels) : null;
        SDL_SetCursor(_cursor != null ? _cursor : SDL_GetDefaultCursor());
        if (old != null) SDL_DestroyCursor(old);
    }

    /// <summary>By a fence. A grab would keep X11's desktops from opening menus and locking the screen.</summary>
    void Hold(bool isHeld)
    {
        int x = 0, y = 0;
        SDL_Rect inside = default;
        if (isHeld)
        {
            SDL_GetWindowPosition(window.Handle, &x, &y);
            SDL_GetWindowSize(window.Handle, &inside.w, &inside.h);
        }
        var wanted = (x, y, inside.w, inside.h);
        if (wanted == _fence) return;
        _fence = wanted;
        // When the window has moved, a fence of the same size would stay where it was.
        SDL_SetWindowMouseRect(window.Handle, null);
        SDL_SetWindowMouseRect(window.Handle, &inside);
        // Wayland heeds no fence of X11, and its menus and locks don't mind a grab.
        if (_isWithinWayland) SDL_SetWindowMouseGrab(window.Handle, isHeld);
    }

    SDL_Cursor* Make(Sprite sprite, byte[] pixels)
    {
        var part = sprite.Part;
        // Where the system counts in points, it draws a pointer as many points wide as its image has pixels.
        var pixelsPerPoint = _shown.PixelsPerPoint;
        var size = (int)(Size * Screen.Density / pixelsPerPoint);
        fixed (byte* first = pixels)
        {
            var stride = sprite.Texture.Width * 4;
            var start = first + (int)part.Y * stride + (int)part.X * 4;
            var source = SDL_CreateSurfaceFrom((int)part.Width, (int)part.Height,
                SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)start, stride);
            if (source == null) return null;
            // The sheet's colours are premultiplied, a pointer's are not.
            var plain = SDL_DuplicateSurface(source);
            SDL_DestroySurface(source);
            Unmultiply(plain);
            var scaled = SDL_ScaleSurface(plain, size, size, SDL_ScaleMode.SDL_SCALEMODE_LINEAR);
            // It fills each point with the pixels of a finer image.
            if (pixelsPerPoint > 1 && scaled != null) SDL_AddSurfaceAlternateImage(scaled, plain);
            SDL_DestroySurface(plain);
            if (scaled == null) return null;
            var hot = MouseCursor.HotSpot * size / part.Width;
            var cursor = SDL_CreateColorCursor(scaled, (int)hot.X, (int)hot.Y);
            SDL_DestroySurface(scaled);
            return cursor;
        }
    }

    static void Unmultiply(SDL_Surface* surface)
    {
        for (var y = 0; y < surface->h; y++)
        {
            var pixel = (byte*)surface->pixels + y * surface->pitch;
            for (var x = 0; x < surface->w; x++, pixel += 4)
                if (pixel[3] is > 0 and < 255 and var alpha)
                    for (var i = 0; i < 3; i++) pixel[i] = (byte)Math.Min(255, pixel[i] * 255 / alpha);
        }
    }

    public void Dispose()
    {
        // A window that closes while it holds the pointer ends Wayland's Weston, and all that runs there.
        Hold(false);
        if (_cursor != null) SDL_DestroyCursor(_cursor);
    }
}
