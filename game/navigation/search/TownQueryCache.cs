namespace WrackleGame;

/// <summary>
/// Remembers how far things of the town are from each other over the walkways, so that haulers fetch from the nearest store.
/// It never waits for a search: until one is back, it answers with an estimate.
/// </summary>
public sealed partial class TownQueryCache : Component
{
    static readonly PerScene<TownQueryCache?> Current = new(() => null);

    /// <summary>Every entry is listed under both of its ends.</summary>
    readonly Dictionary<IPathfindingNodeProvider, List<Path>> _paths = [];

    protected override void OnCreated()
    {
        if (!Current.Value.Exists()) Current.Value = this;
    }

    protected override void OnDestroyed()
    {
        foreach (var path in _paths.Values.SelectMany(entries => entries)) path.Dispose();
        _paths.Clear();
    }

    /// <summary>The same entry in either order; none in a scene without a cache.</summary>
    public static Path? ReturnPath(IPathfindingNodeProvider from, IPathfindingNodeProvider to) =>
        Current.Value.OrNull() is { } cache ? cache.FindPath(from, to) ?? cache.AddPath(from, to) : null;

    /// <summary>Of equally near ones the first.</summary>
    public static T? ReturnClosestDestination<T>(IPathfindingNodeProvider from, IReadOnlyList<T> destinations)
        where T : IPathfindingNodeProvider
    {
        T? closest = default;
        var nearest = float.PositiveInfinity;
        for (var i = 0; i < destinations.Count; i++)
        {
            var distance = ReturnPath(from, destinations[i])!.ReturnDistance();
            if (distance < nearest) (closest, nearest) = (destinations[i], distance);
        }
        return closest;
    }

    Path? FindPath(IPathfindingNodeProvider from, IPathfindingNodeProvider to)
    {
        if (!_paths.TryGetValue(from, out var entries)) return null;
        for (var i = entries.Count - 1; i >= 0; i--)
            if (entries[i].IsMatch(from, to)) return entries[i];
        return null;
    }

    Path AddPath(IPathfindingNodeProvider from, IPathfindingNodeProvider to)
    {
        // A newcomer is rare, and the moment to forget those who have left.
        if (!_paths.ContainsKey(from) || !_paths.ContainsKey(to)) RemoveDeadPaths();
        var path = new Path(from, to);
        _paths.GetOrCreate(from).Add(path);
        _paths.GetOrCreate(to).Add(path);
        return path;
    }

    void RemoveDeadPaths()
    {
        foreach (var (end, entries) in _paths)
        {
            if (!Path.IsGone(end)) continue;
            _paths.Remove(end);
            foreach (var path in entries)
            {
                path.Dispose();
                _paths.GetValueOrDefault(path.From == end ? path.To : path.From)?.Remove(path);
            }
        }
    }
}
