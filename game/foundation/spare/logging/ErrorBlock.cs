using System.Text;

namespace WrackleGame;

/// <summary>Collects all that is wrong before it fails once. Blocks can't be nested; main thread only.</summary>
public static class ErrorBlock
{
    static readonly PerProcess<StringBuilder> Errors = new(() => new());

    public static void Begin() => Errors.Value.Clear();

    public static void AppendError(string line) => Errors.Value.Append(line).Append('\n');

    /// <summary>Throws with the lines added since Begin, if there are any.</summary>
    public static void End()
    {
        if (Errors.Value.Length > 0) throw new InvalidOperationException(Errors.Value.ToString());
    }
}
