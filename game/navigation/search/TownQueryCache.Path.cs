namespace WrackleGame;

public sealed partial class TownQueryCache
{
    /// <summary>
    /// The way between one pair. It is forgotten when one of its nodes is removed, and searched again when asked for.
    /// </summary>
    public sealed class Path : IPathfindingNodeDisposedListener
    {
        readonly List<PathfindingNode> _nodes = [];
        readonly float _leveledDistanceSquared;
        bool _hasReportedNoWay;

        internal Path(IPathfindingNodeProvider from, IPathfindingNodeProvider to)
        {
            (From, To) = (from, to);
            if (from.Transform.Exists() && to.Transform.Exists())
                _leveledDistanceSquared = from.Transform.Position.DistanceToLeveledSquared(to.Transform.Position);
            TryQueueQuery();
        }

        public IPathfindingNodeProvider From { get; }

        public IPathfindingNodeProvider To { get; }

        /// <summary>The search under way.</summary>
        public TownQuery? Query { get; private set; }

        public IReadOnlyList<PathfindingNode> Nodes => _nodes;

        /// <summary>
        /// The number of nodes of a known way, else the squared distance as the gull flies. Only good for comparing.
        /// </summary>
        public float ReturnDistance()
        {
            if (_nodes.Count > 0) return _nodes.Count;
            TryQueueQuery();
            return _leveledDistanceSquared;
        }

        public bool IsDead() => IsGone(From) || IsGone(To);

        public bool IsMatch(IPathfindingNodeProvider fromToMatch, IPathfindingNodeProvider toToMatch) =>
            (From, To) == (fromToMatch, toToMatch) || (From, To) == (toToMatch, fromToMatch);

        public void OnPathfindingNodeDisposed(PathfindingNode disposedNode) => ClearNodes();

        internal static bool IsGone(IPathfindingNodeProvider end) => end is IAlive { IsAlive: false };

        internal void Dispose()
        {
            Query?.CompletedEvent.Remove(OnQueryCompleted);
            ClearNodes();
        }

        void TryQueueQuery()
        {
            if (Query is not null || IsDead()) return;
            Query = TownQuery.Get(From, To);
            Query.CompletedEvent.Add(OnQueryCompleted);
            Pathfinder.QueueQuery(Query);
        }

        void OnQueryCompleted(TownQuery query)
        {
            Query = null;
            if (!query.PathFound && !_hasReportedNoWay) Log.Info("TownQuery: No path found!", From);
            _hasReportedNoWay = !query.PathFound;
            // A node that went while the worker searched will never tell of it.
            if (!query.PathFound || query.Path.Any(node => node.IsRemoved)) return;
            _nodes.AddRange(query.Path);
            foreach (var node in _nodes) node.SubscribeDisposedListener(this);
        }

        void ClearNodes()
        {
            foreach (var node in _nodes) node.UnsubscribeDisposedListener(this);
            _nodes.Clear();
        }
    }
}
