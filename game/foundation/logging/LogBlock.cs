using System.Text;

namespace WrackleGame;

/// <summary>Collects several lines into one message. Blocks can't be nested; main thread only.</summary>
public static class LogBlock
{
    static readonly PerProcess<StringBuilder> Lines = new(() => new());

    public static void Begin() => Lines.Value.Clear();

    public static void Log(string line) => Lines.Value.Append(line).Append('\n');

    /// <summary>False when no line was added since Begin.</summary>
    public static bool End(out string log)
    {
        log = Lines.Value.ToString();
        return log.Length > 0;
    }
}
