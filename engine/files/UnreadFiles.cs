namespace Keel;

/// <summary>
/// Files that could not be read or understood. They may be whole and only out of reach for a moment, or worth mending: whoever
/// writes them anew leaves them beside.
/// </summary>
public static class UnreadFiles
{
    const string Ending = ".unread";

    sealed class State
    {
        public readonly HashSet<string> InTheWay = [];
        public readonly List<string> News = [];
    }

    static readonly PerProcess<State> Current = new(() => new());

    public static void Add(string path)
    {
        var state = Current.Value;
        lock (state)
            if (state.InTheWay.Add(path)) state.News.Add(path);
    }

    /// <summary>Those that the player wasn't told of yet.</summary>
    public static string[] TakeNews()
    {
        var state = Current.Value;
        lock (state)
        {
            string[] news = [.. state.News];
            state.News.Clear();
            return news;
        }
    }

    /// <summary>Where the file lies now, if it was in the way.</summary>
    internal static string? MakeWayFor(string path)
    {
        var state = Current.Value;
        lock (state)
        {
            if (!state.InTheWay.Contains(path)) return null;
            string? beside = null;
            if (File.Exists(path))
            {
                beside = path + Ending;
                for (var number = 2; File.Exists(beside); number++) beside = $"{path}{Ending}{number}";
                File.Move(path, beside);
            }
            state.InTheWay.Remove(path);
            return beside;
        }
    }

    /// <summary>Nothing has taken its place. The next write makes way for it again.</summary>
    internal static void PutBack(string path, string beside)
    {
        var state = Current.Value;
        lock (state)
        {
            try { File.Move(beside, path); }
            catch (Exception error) when (error.IsFileFault())
            {
                Log.Warning($"'{path}' stays at '{beside}': {error.Message}");
                return;
            }
            state.InTheWay.Add(path);
        }
    }
}
