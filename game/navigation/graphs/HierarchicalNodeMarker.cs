namespace WrackleGame;

/// <summary>
/// Marks a place where drifters can stand. Its owner puts it into the construction graph and takes it out again.
/// </summary>
public class HierarchicalNodeMarker : Component
{
    /// <summary>It is no deck: those who only wait there stay when it leaves the graph, as castaways on their raft.</summary>
    [Authored] public bool KeepsNavigators;
    [Authored] public float Diameter = 1;
    /// <summary>Its reach for neighbours, water cells and targets.</summary>
    [Authored] public float Range = 2;

    Agent? _idlingAgent;

    /// <summary>The nearest marker above it.</summary>
    public HierarchicalNodeMarker? Parent { get; private set; }

    /// <summary>Every marker of its subtree, itself first.</summary>
    public HierarchicalNodeMarker[] Children { get; private set; } = [];

    /// <summary>None while it is outside the graph.</summary>
    public HierarchicalNode? Node { get; private set; }

    public Construction? Construction { get; set; }

    /// <summary>Promised to an idle drifter who is on the way.</summary>
    public bool ReservedForIdling { get; set; }

    public bool IsOutOfBounds { get; set; }

    public bool IsFree => !_idlingAgent.Exists() && !ReservedForIdling;

    protected override void OnCreated()
    {
        Parent = Transform.Parent.OrNull()?.SceneObject.GetInParents<HierarchicalNodeMarker>();
        Children = [.. GetAllInChildren<HierarchicalNodeMarker>()];
    }

    protected override void OnDestroyed() => RemoveFromConstructionGraph();

    /// <summary>A marker from the buildable settings' template.</summary>
    public static HierarchicalNodeMarker Instantiate(Vector3 localPosition, Transform parent)
    {
        var marker = GameSettings.Instance!.BuildableSettings.HierarchicalNodeMarkerPrefab.Instantiate(parent);
        marker.Transform.LocalPosition = localPosition;
        return marker.Get<HierarchicalNodeMarker>()!;
    }

    /// <summary>Joins below its parent's node, or else below the root, together with the markers under it.</summary>
    public bool AddToConstructionGraph(bool logWarning = true)
    {
        if (!SceneObject.IsInPlay)
        {
            Log.Error($"HierarchicalNodeMarker '{this.HierarchyPathToString()}' is not instanced and can therfeore not be "
                + "added to the construction graph. This is a bug!", this);
            return false;
        }
        if (Node is not null)
        {
            if (logWarning)
                Log.Warning($"Unable to add HierarchicalNodeMarker '{this.HierarchyPathToString()}' to the construction graph "
                    + "as it was already added!", this);
            return true;
        }
        if (Parent.OrNull()?.Node is { } above) above.AddChild(this);
        else GameManager.GraphManager?.ConstructionGraph.AddNode(this);
        GameEventDispatcher.Dispatch(GameEventType.ConstructionGraphUpdated);
        return true;
    }

    public void RemoveFromConstructionGraph()
    {
        // At the end of a scene the graph goes as a whole.
        if (Node is null || !GameManager.GraphManager.Exists()) return;
        if (Node.Graph.RemoveNode(Node)) GameEventDispatcher.Dispatch(GameEventType.ConstructionGraphUpdated);
        else Log.Error("Unable to remove HierarchicalNodeMarker.Node from construction graph!", this);
    }

    /// <summary>The end of a random walk over so many spots, to which there is therefore a way.</summary>
    public HierarchicalNodeMarker ReturnSpotNearby(Dice dice, int legs)
    {
        var place = this;
        for (; legs > 0; legs--)
            if (MoveToFreeNode.GetNeighbours(place) is { Count: > 0 } spots) place = spots[dice.Range(0, spots.Count)];
        return place;
    }

    public void SetParent(HierarchicalNodeMarker? parent)
    {
        if (Parent.Exists() && parent.Exists() && Parent != parent)
            Log.Error($"HierarchicalNodeMarker parent '{Parent}' is override with '{parent}'.", this);
        Parent = parent;
    }

    /// <summary>Whoever idled here before makes room.</summary>
    public void SetIdlingAgent(Agent agent)
    {
        if (_idlingAgent.Exists() && _idlingAgent != agent && _idlingAgent.Assignment is null) PushIdlingAgentAway();
        _idlingAgent = agent;
        ReservedForIdling = false;
    }

    public void PushIdlingAgentAway()
    {
        if (_idlingAgent.OrNull() is not { } agent) return;
        agent.MoveToFreeNode(this);
        RemoveIdlingAgent(agent);
    }

    public void RemoveIdlingAgent(Agent agent)
    {
        if (_idlingAgent != agent) return;
        _idlingAgent = null;
        ReservedForIdling = false;
    }

    public bool IsInRange(Vector3 position, float range) =>
        Transform.Position.IsInRange(position, HierarchicalNode.SafeRangeShare * range);

    public void SetPenalty(int penalty) => Node?.SetPenalty(penalty);

    public void ClearPenalty() => Node?.ClearPenalty();

    /// <summary>Of its subtree, itself included.</summary>
    public HierarchicalNodeMarker ReturnChildClosestToPoint(Vector3 point) =>
        Children.TryReturnClosest(out var closest, point, float.PositiveInfinity) ? closest : this;

    internal void SetNode(HierarchicalNode? node) => Node = node;
}
