using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace WrackleDesktop;

/// <summary>The raft in title, taskbar and dock. Windows takes it from the program's file, each at its own size.</summary>
static unsafe class WindowIcon
{
    public static void Show(SDL_Window* window)
    {
        if (OperatingSystem.IsWindows()) return;
        using var file = SKCodec.Create(typeof(WindowIcon).Assembly.GetManifestResourceStream("wrackle.ico"));
        var (width, height) = (file.Info.Width, file.Info.Height);
        using var largest = SKBitmap.Decode(file, new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        var surface = SDL_CreateSurfaceFrom(width, height,
            SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, largest.GetPixels(), largest.RowBytes);
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }
}
