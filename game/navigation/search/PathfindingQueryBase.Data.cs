/*
 * Maps node ids to the records of one search: Add fills a spare or new record for each node met,
 * and Clear strips the node bits and stacks the records for reuse.
 */
namespace WrackleGame;

public abstract partial class PathfindingQueryBase
{
    /// <summary>
    /// The working memory of one search. It is lent whole and keeps its records, so a warm search allocates nothing.
    /// </summary>
    protected sealed class Data(int nodeCapacity, int heapSize)
    {
        readonly Dictionary<int, PathfindingNodeData> _nodes = new(nodeCapacity);
        /// <summary>
        /// Kept apart because a record's type sets its cost formulas and must match the kind of
        /// node.
        /// </summary>
        readonly Stack<PathfindingNodeData> _spareCells = [], _sparePlaces = [];

        public Heap<PathfindingNodeData> OpenNodes { get; } = new(heapSize);

        public List<PathfindingNode> Neighbors { get; } = new(128);

        /// <summary>Open and closed records together.</summary>
        public int Count => _nodes.Count;

        public IEnumerable<PathfindingNodeData> Records => _nodes.Values;

        /// <summary>
        /// Throws for an unknown node, so TryReturnNodeData checks the node's bits first.
        /// </summary>
        public PathfindingNodeData this[PathfindingNode node] => _nodes[node.Id];

        public PathfindingNodeData Add(PathfindingNode node)
        {
            if (!(node.IsGridNode ? _spareCells : _sparePlaces).TryPop(out var record))
                record = node.IsGridNode ? new GridNodeData() : new HierarchicalNodeData();
            record.Take(node);
            _nodes.Add(node.Id, record);
            return record;
        }

        public void Clear(PathfindingFlags flags)
        {
            foreach (var record in _nodes.Values)
            {
                // Needs the flags the search ran with; a bit left behind would send a later search
                // in that slot to a missing record.
                record.Clear(flags);
                (record is GridNodeData ? _spareCells : _sparePlaces).Push(record);
            }
            _nodes.Clear();
            OpenNodes.Clear();
            Neighbors.Clear();
        }
    }
}
