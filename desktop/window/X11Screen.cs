using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace WrackleDesktop;

/// <summary>X11 lays all monitors on one screen, and shows nothing on a monitor that doesn't fit.</summary>
static unsafe partial class X11Screen
{
    const float MillimetresPerPixel = 25.4f / 96;

    /// <summary>Leaves each monitor room for the desktop's resolution.</summary>
    public static void MakeRoom(SDL_Window* window)
    {
        using var displays = SDL_GetDisplays();
        int width = 0, height = 0;
        for (var i = 0; displays is not null && i < displays.Count; i++)
        {
            SDL_Rect place;
            var desktop = SDL_GetDesktopDisplayMode(displays[i]);
            if (desktop == null || !SDL_GetDisplayBounds(displays[i], &place)) return;
            (width, height) = (Math.Max(width, place.x + desktop->w), Math.Max(height, place.y + desktop->h));
        }
        var server = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        XRRSetScreenSize(server, XDefaultRootWindow(server), width, height,
            (int)(width * MillimetresPerPixel), (int)(height * MillimetresPerPixel));
    }

    [LibraryImport("libX11.so.6")]
    private static partial nuint XDefaultRootWindow(nint server);

    [LibraryImport("libXrandr.so.2")]
    private static partial void XRRSetScreenSize(
        nint server, nuint root, int width, int height, int widthInMillimetres, int heightInMillimetres);
}
