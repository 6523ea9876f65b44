/*
 * Collects log entries in memory and attaches them to a report as text. Collect keeps the newest
 * message pending with its count, and WriteLast moves it to _log once a different message arrives
 * or a report is made. Both work on that shared state under the same lock.
 */
using System.Text;

namespace WrackleGame;

/// <summary>Keeps the log of the whole session for reports; a message that repeats is written once, with its count.</summary>
public sealed class FeedkitLogCollector : Component
{
    /// <summary>In characters. Beyond it the older half goes.</summary>
    const int LongestLog = 2_000_000;

    static readonly PerProcess<FeedkitLogCollector?> Current = new(() => null);

    // Workers write to the log too.
    readonly Lock _collecting = new();
    readonly StringBuilder _log = new();
    (string Type, string Text, string StackTrace) _last;
    /// <summary>
    /// Zero means that nothing is pending, as at the start and after each write.
    /// </summary>
    int _lastLogCount;

    public static void AttachLogTo(FeedbackReport report)
    {
        // ASCII encoding turns every other character into a question mark.
        if (Current.Value.OrNull() is { } collector) report.AttachFile("log.txt", Encoding.ASCII.GetBytes(collector.ReadLog()));
    }

    protected override void OnCreated()
    {
        Current.Value = this;
        Log.Written.Value.Add(Collect);
    }

    string ReadLog()
    {
        lock (_collecting)
        {
            // Writes the pending message too; if it repeats afterwards, it gets a new line and a
            // new count.
            WriteLast();
            return _log.ToString();
        }
    }

    void Collect(LogEntry entry)
    {
        var type = entry.Exception is not null ? "Exception" : entry.Level == LogLevel.Info ? "Log" : entry.Level.ToString();
        var message = (type, entry.Message, entry.Exception?.ToString() ?? "");
        lock (_collecting)
        {
            // For A, A, B the arrival of B writes A with the count 2, and B becomes pending.
            if (message != _last) WriteLast();
            _last = message;
            _lastLogCount++;
        }
    }

    /// <summary>
    /// The caller must hold _collecting.
    /// </summary>
    void WriteLast()
    {
        if (_lastLogCount == 0) return;
        var (type, text, stackTrace) = _last;
        _log.Append(type == "Exception" ? $"({_lastLogCount}) {text}\n" : $"{type} ({_lastLogCount}): {text}");
        _log.Append(stackTrace).Append('\n');
        _lastLogCount = 0;
        // At 2,000,100 characters the first 1,000,100 go and the latest 1,000,000 stay.
        if (_log.Length > LongestLog) _log.Remove(0, _log.Length - LongestLog / 2);
    }
}
