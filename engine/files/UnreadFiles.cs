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

    internal static void MakeWayFor(string path)
    {
        var state = Current.Value;
        lock (state)
            if (!state.InTheWay.Remove(path) || !File.Exists(path)) return;
        var beside = path + Ending;
        for (var number = 2; File.Exists(beside); number++) beside = $"{path}{Ending}{number}";
        File.Move(path, beside);
    }
}
