namespace Wrackle.Tests;

/// <summary>A test with a game of its own. A logged error or warning that it doesn't take fails it.</summary>
public abstract class HeadlessTest : IDisposable
{
    protected readonly Headless Game = new();
    readonly List<LogEntry> _logged = [];

    protected HeadlessTest() => Log.Written.Value.Add(entry => { if (entry.Level != LogLevel.Info) _logged.Add(entry); });

    /// <summary>What was logged since the last time: the test expected it.</summary>
    protected LogEntry[] TakeLog()
    {
        LogEntry[] taken = [.. _logged];
        _logged.Clear();
        return taken;
    }

    public virtual void Dispose()
    {
        Game.Dispose();
        Assert.Empty(_logged);
        GC.SuppressFinalize(this);
    }
}
