using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace WrackleDesktop;

/// <summary>
/// X11 may refuse any request, as when a monitor or another window has changed meanwhile. Unheard, that ends the program on the
/// spot. We write it down and go on.
/// </summary>
static unsafe partial class X11Refusals
{
    [StructLayout(LayoutKind.Sequential)]
    readonly struct Refusal
    {
        readonly int _type;
        readonly nint _display, _resource, _serial;
        public readonly byte Error, Request, MinorRequest;
    }

    /// <summary>Call when SDL is connected, as it brings a listener of its own.</summary>
    public static void Hear()
    {
        if (SDL_GetCurrentVideoDriver() == "x11") XSetErrorHandler(&GoOn);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int GoOn(nint display, Refusal* refusal)
    {
        Log.Warning($"X11 refused request {refusal->Request}.{refusal->MinorRequest} with error {refusal->Error}");
        return 0;
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, Refusal*, int> handler);
}
