namespace WrackleDesktop;

/// <summary>Keeps the log, and a report when the game falls over.</summary>
sealed class CrashLog
{
    readonly string _folder;

    public CrashLog(string folder)
    {
        _folder = folder;
        var log = Path.Combine(folder, "wrackle.log");
        try
        {
            // After a crash players start again before they look: the last log must survive that.
            if (File.Exists(log)) File.Move(log, Path.Combine(folder, "wrackle-before.log"), overwrite: true);
            Log.WriteTo(log);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"No log will be written: {error.Message}");
        }
        AppDomain.CurrentDomain.UnhandledException += (_, crash) => Write((Exception)crash.ExceptionObject);
    }

    public void Write(Exception error)
    {
        var file = Path.Combine(_folder, $"crash-{Clock.WallTime:yyyy-MM-dd-HHmmss}.txt");
        try
        {
            Directory.CreateDirectory(_folder);
            File.WriteAllText(file, $"Wrackle {App.Version} on {Environment.OSVersion}, {Clock.WallTime:u}\n\n{error}\n");
            Console.Error.WriteLine($"The game has crashed. What happened is written in {file}");
        }
        catch (Exception) { Console.Error.WriteLine($"The game has crashed: {error}"); }
    }
}
