using System.Runtime.InteropServices;

namespace WrackleDesktop;

/// <summary>Keeps the log, and a report when the game falls over.</summary>
sealed partial class CrashLog
{
    const int MostFaults = 10;
    const uint ErrorIcon = 0x10;

    readonly string _folder;

    static string Now => $"{Clock.WallTime:yyyy-MM-dd-HHmmss}";

    /// <param name="folder">Where the logs lie.</param>
    /// <param name="isSecondGame">Another running game has its log there: that and the one before it stay as they are.</param>
    public CrashLog(string folder, bool isSecondGame)
    {
        _folder = folder;
        var log = Path.Combine(folder, isSecondGame ? $"wrackle-{Now}.log" : "wrackle.log");
        try
        {
            // After a crash players start again before they look: the last log must survive that.
            if (!isSecondGame && File.Exists(log)) File.Move(log, Path.Combine(folder, "wrackle-before.log"), overwrite: true);
            Log.WriteTo(log);
        }
        catch (Exception error) when (error.IsFileFault())
        {
            Console.Error.WriteLine($"No log will be written: {error.Message}");
        }
        AppDomain.CurrentDomain.UnhandledException += (_, crash) => Write((Exception)crash.ExceptionObject);
    }

    /// <summary>Nobody reads a terminal, so a crash is told in a box; not where nobody is there to close it.</summary>
    public bool ShowsMessageBox { get; init; }

    public void Write(Exception error)
    {
        var file = Path.Combine(_folder, $"crash-{Now}.txt");
        try
        {
            Directory.CreateDirectory(_folder);
            File.WriteAllText(file, $"Wrackle {App.Version} on {Environment.OSVersion}, {Clock.WallTime:u}\n\n{error}\n");
        }
        catch (Exception fault) when (fault.IsFileFault())
        {
            Console.Error.WriteLine(error);
            Tell($"The game has crashed, and no report could be written to\n{_folder}\n\n{error.Message.Split('\n')[0]}");
            return;
        }
        Tell($"{Describe(error)} What happened is written in\n{file}"
            + (Log.FilePath is { } log ? $"\n\nThe log is\n{log}" : ""));
    }

    /// <summary>Whoever changes the content mends it at the line that the fault names.</summary>
    static string Describe(Exception error) => error is ContentException { Faults: var faults }
        ? $"The game's content has {faults.Count} fault(s):\n{string.Join('\n', faults.Take(MostFaults))}\n\n"
        : "The game has crashed.";

    /// <summary>In English: the game's texts may be what failed to load.</summary>
    public unsafe void Tell(string message)
    {
        Console.Error.WriteLine(message);
        if (!ShowsMessageBox) return;
        try { SDL.SDL3.SDL_ShowSimpleMessageBox(SDL.SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, "Wrackle", message, null); }
        // Windows starts a program from within its zip file, but leaves all that lies beside it there.
        catch (DllNotFoundException) when (OperatingSystem.IsWindows())
        {
            const string MissingFiles = "Files of the game are missing. If it came in a zip file, extract all of them first.";
            ShowMessageBox(0, MissingFiles, "Wrackle", ErrorIcon);
        }
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int ShowMessageBox(nint owner, string message, string title, uint icon);
}
