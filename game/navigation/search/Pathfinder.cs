using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// Hands searches to the eight query slots. The first slots are kept for navigators, one new path a frame; all other queries
/// share the rest and start as soon as one is free.
/// </summary>
public sealed class Pathfinder : SceneBehaviour
{
    public const int QUERY_SLOTS = 8;

    static readonly PerScene<Pathfinder?> Current = new(() => null);

    [Authored, Limit(1, QUERY_SLOTS - 1)] int _pathThreads = 3;

    readonly PathfindingQueryBase?[] _querySlots = new PathfindingQueryBase?[QUERY_SLOTS];
    readonly Queue<PathfindingQueryBase> _queryQueue = [];
    readonly List<PathfinderPath> _pathQueue = [];
    DebugPathfinder? _pathDebugger;

    [OnlyAlive] public static Pathfinder? Instance => Current.Value.OrNull();

    public static bool HasInstance => Instance.Exists();

    /// <summary>A developer is stepping through a search; navigators wait for their paths meanwhile.</summary>
    public static bool IsDebugging => Instance?._pathDebugger.OrNull()?.IsDebugging ?? false;

    /// <summary>The oldest first.</summary>
    public IReadOnlyList<PathfinderPath> PathQueue => _pathQueue;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (HasInstance) Destroy();
        else Current.Value = this;
    }

    /// <summary>Asks for a way that nobody follows yet. The caller finishes or drops the path when it has seen enough.</summary>
    public static bool TryQueuePath([NotNullWhen(true)] out PathfinderPath? path, Navigator navigator, ITarget target)
    {
        path = HasInstance ? new(navigator, target) : null;
        return path is not null && QueuePath(path);
    }

    public static bool QueuePath(PathfinderPath path)
    {
        if (Instance is not { } pathfinder || path.State is not (NavigatorPathState.None or NavigatorPathState.Recalculate))
        {
            Log.Exception(new NotSupportedException("Trying to queue a path that is not marked for (re)calculation."));
            return false;
        }
        pathfinder._pathQueue.Add(path);
        path.SetState(NavigatorPathState.Queued);
        return true;
    }

    public static bool DequeuePath(PathfinderPath path) => Instance?._pathQueue.Remove(path) ?? false;

    /// <summary>Starts it now or when a slot is free; false only without a pathfinder.</summary>
    public static bool QueueQuery(PathfindingQueryBase query)
    {
        if (Instance is not { } pathfinder) return false;
        if (!pathfinder.TryExecuteQuery(query)) pathfinder._queryQueue.Enqueue(query);
        return true;
    }

    /// <summary>Once a frame.</summary>
    public static void ProcessQueue()
    {
        Instance?.StartWaitingQueries();
        Instance?.StartNextPath();
    }

    public DebugPathfinder ReturnDebugPathfinder() =>
        _pathDebugger = _pathDebugger.OrNull() ?? new SceneObject("Path Debugger", Transform.Parent).Add<DebugPathfinder>();

    bool TryExecuteQuery(PathfindingQueryBase query) =>
        TryFindFreeSlot(_pathThreads, QUERY_SLOTS, out var slot) && TryStart(query, slot);

    void StartWaitingQueries()
    {
        for (var left = _queryQueue.Count; left > 0; left--)
        {
            var query = _queryQueue.Dequeue();
            if (!TryExecuteQuery(query)) _queryQueue.Enqueue(query);
        }
    }

    void StartNextPath()
    {
        if (IsDebugging || !TryFindFreeSlot(0, _pathThreads, out var slot)) return;
        while (_pathQueue is [var path, ..])
        {
            _pathQueue.RemoveAt(0);
            if (!path.Navigator.Exists() || !path.ValidateTarget()) continue;
            var query = PathfinderQuery.Get(path);
            if (TryStart(query, slot)) return;

            Log.Error($"Unable to execute QueuedPath for '{path.Navigator}' haeding to '{path.Target}'", this);
            _pathQueue.Insert(0, path);
            query.Return();
            return;
        }
    }

    bool TryStart(PathfindingQueryBase query, int slot)
    {
        if (!query.Execute(slot, async: true)) return false;
        _querySlots[slot] = query.IsExecuting ? query : null;
        return true;
    }

    bool TryFindFreeSlot(int from, int to, out int slot)
    {
        for (slot = from; slot < to; slot++)
        {
            // Queries are pooled: the one that ran here last may be running in another slot by now.
            if (_querySlots[slot] is not { Completed: false } query || query.Index != slot) return true;
        }
        return false;
    }
}
