using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace WrackleDesktop;

/// <summary>A system that shuts down, or Ctrl+C, ends the game as the window's close button does: it saves first.</summary>
sealed unsafe partial class EndSignals : IDisposable
{
    const uint EndSession = 0x16;
    const int WindowProcedure = -4;

    // Windows calls back a plain function, until the window is gone.
    static nint _usualProcedure;
    static Action? _end;

    readonly ManualResetEventSlim _hasEnded = new();
    readonly PosixSignalRegistration[] _heard;

    /// <param name="end">Keeps what must not be lost. The loop calls it too, when it is over.</param>
    public EndSignals(GameWindow window, Action end)
    {
        _heard =
        [
            PosixSignalRegistration.Create(PosixSignal.SIGTERM, End),
            PosixSignalRegistration.Create(PosixSignal.SIGINT, End),
            PosixSignalRegistration.Create(PosixSignal.SIGHUP, End),
        ];
        if (!OperatingSystem.IsWindows()) return;
        _end = end;
        var handle = SDL_GetPointerProperty(SDL_GetWindowProperties(window.Handle), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);
        _usualProcedure = SetWindowLong(handle, WindowProcedure, &Answer);
    }

    void End(PosixSignalContext context)
    {
        // Who asks twice doesn't want to wait.
        context.Cancel = !App.QuitRequested;
        App.Quit();
        // When its console is closed, Windows ends the game as soon as this returns.
        if (OperatingSystem.IsWindows() && context.Signal == PosixSignal.SIGHUP) _hasEnded.Wait();
    }

    /// <summary>
    /// When the player signs out, Windows tells the window alone, and ends the game as soon as it has answered: no event that
    /// waits for the next frame would be in time.
    /// </summary>
    [UnmanagedCallersOnly]
    static nint Answer(nint window, uint message, nint isEnding, nint reason)
    {
        if (message == EndSession && isEnding != 0)
        {
            App.Quit();
            _end?.Invoke();
        }
        return CallWindowProc(_usualProcedure, window, message, isEnding, reason);
    }

    public void Dispose()
    {
        _hasEnded.Set();
        foreach (var signal in _heard) signal.Dispose();
    }

    [LibraryImport("user32", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowLong(
        nint window, int index, delegate* unmanaged<nint, uint, nint, nint, nint> procedure);

    [LibraryImport("user32", EntryPoint = "CallWindowProcW")]
    private static partial nint CallWindowProc(nint procedure, nint window, uint message, nint wParam, nint lParam);
}
