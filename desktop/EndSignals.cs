using System.Runtime.InteropServices;

namespace WrackleDesktop;

/// <summary>A system that shuts down, or Ctrl+C, ends the game as the window's close button does: it saves first.</summary>
sealed class EndSignals : IDisposable
{
    readonly PosixSignalRegistration[] _heard =
    [
        PosixSignalRegistration.Create(PosixSignal.SIGTERM, End),
        PosixSignalRegistration.Create(PosixSignal.SIGINT, End),
        PosixSignalRegistration.Create(PosixSignal.SIGHUP, End),
    ];

    static void End(PosixSignalContext context)
    {
        // Who asks twice doesn't want to wait.
        context.Cancel = !App.QuitRequested;
        App.Quit();
    }

    public void Dispose()
    {
        foreach (var signal in _heard) signal.Dispose();
    }
}
