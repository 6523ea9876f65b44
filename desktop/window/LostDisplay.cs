using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using WrackleGame;

namespace WrackleDesktop;

/// <summary>
/// When an X server ends, Xlib ends the program inside its next call and asks it once before. That is the last moment to save.
/// </summary>
static unsafe partial class LostDisplay
{
    /// <summary>Call it once the window is open: SDL has a handler of its own.</summary>
    public static void SaveBeforeEnd()
    {
        if (SDL.SDL3.SDL_GetCurrentVideoDriver() == "x11") SetIOErrorHandler(&OnLost);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int OnLost(nint display)
    {
        Log.Error("The display has ended, and the game with it");
        App.Quit();
        App.TellQuit();
        // Whatever cleans up after a normal end would ask the display again.
        Exit(Session.WasLeftUnsaved ? ExitCode.NotSaved : ExitCode.NoWindow);
        return 0;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("libc", EntryPoint = "_exit")]
    private static partial void Exit(int code);
}
