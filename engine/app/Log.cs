namespace Keel;

public enum LogLevel { Info, Warning, Error }

/// <summary>One line of the log; the context is the object it is about.</summary>
public readonly record struct LogEntry(LogLevel Level, string Message, object? Context, Exception? Exception)
{
    public override string ToString() =>
        $"{Level}: {Message}{(Context is null ? "" : $" [{Context}]")}{(Exception is null ? "" : "\n" + Exception)}";
}

public static class Log
{
    /// <summary>In bytes. A fault in every frame would fill the disk overnight.</summary>
    const int LongestFile = 20_000_000;

    static readonly Lock Writing = new();
    static readonly PerProcess<StreamWriter?> File = new(() => null);
    static readonly PerProcess<string?> CurrentPath = new(() => null);

    /// <summary>Where the log is kept; none while no file is written.</summary>
    public static string? FilePath => File.Value is null ? null : CurrentPath.Value;

    /// <summary>Hears every entry, on the thread that wrote it.</summary>
    public static readonly PerProcess<Signal<LogEntry>> Written = new(() => new Readers());

    public static void Info(string message, object? context = null) => Write(new(LogLevel.Info, message, context, null));

    public static void Warning(string message, object? context = null) => Write(new(LogLevel.Warning, message, context, null));

    public static void Error(string message, object? context = null) => Write(new(LogLevel.Error, message, context, null));

    public static void Exception(Exception error, object? context = null) =>
        Write(new(LogLevel.Error, error.Message, context, error));

    /// <summary>From now on every entry also goes to this file, line by line, so that a crash loses nothing.</summary>
    public static void WriteTo(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.Value = new StreamWriter(path) { AutoFlush = true };
        CurrentPath.Value = path;
    }

    // Logging the failure of a reader would call that reader again.
    sealed class Readers : Signal<LogEntry>
    {
        protected override void Failed(Action<LogEntry> reader, Exception error) => Console.Error.WriteLine(error);
    }

    static void Write(LogEntry entry)
    {
        lock (Writing) WriteDown(entry);
        Written.Value.Raise(entry);
    }

    static void WriteDown(LogEntry entry)
    {
        var file = File.Value;
        // Many desktops keep what the console says in a file, too. (The length would ask the disk, which may be gone.)
        if (file is { BaseStream.Position: > LongestFile }) return;
        if (file is not null && !TryWrite(file, $"{Clock.WallTime:HH:mm:ss} {entry}")) File.Value = null;
        if (entry.Level != LogLevel.Info) TryWrite(Console.Error, entry.ToString());
    }

    // A log that can't be written, on a full disk for one, is dropped: it must not take the game with it.
    static bool TryWrite(TextWriter log, string line)
    {
        try { log.WriteLine(line); }
        catch (Exception error) when (error.IsFileFault()) { return false; }
        return true;
    }
}
