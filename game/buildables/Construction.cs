using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// Makes a building a part of the town: it knows what the building is tied to, blocks the water under it and puts its deck into
/// the construction graph.
/// </summary>
public sealed partial class Construction : Component, IBuildableExtendable, IPersistentReference
{
    static readonly PerScene<Construction?> Heart = new(() => null);

    /// <summary>A new building may snap to this one's side.</summary>
    [Authored] public bool AllowSideSnapping = true;
    /// <summary>The obstacle takes the building's outline instead of its own authored shapes.</summary>
    [Authored] public bool GenerateObstacleVertices = true;

    Obstacle? _obstacle;

    [OnlyAlive] public static Construction? Townheart { get => Heart.Value.OrNull(); set => Heart.Value = value; }

    /// <summary>Before there is a town, the middle of the world.</summary>
    public static Vector3 TownheartPosition => Townheart?.Transform.Position ?? Vector3.Zero;

    public Buildable Buildable { get; private set; } = null!;

    public bool Active { get; private set; }

    public int PersistentIndex { get; set; } = -1;

    public Target Target => Obstacle;

    /// <summary>Where builders stand while it is unfinished: the nearest place on a neighbour's deck.</summary>
    public HierarchicalNodeMarker? BuildPhaseTargetMarker { get; private set; }

    Obstacle Obstacle => _obstacle.Exists() ? _obstacle : _obstacle = Get<Obstacle>()!;

    protected override void OnStarted()
    {
        if (LoadingScreen.IsLoading) GameEventDispatcher.AddListener(GameEventType.LoadingCompleted, OnLoadingCompleted);
        else UpdateBuildPhaseTargetMarker();
    }

    public void Initialize(Buildable buildable, bool restored)
    {
        Buildable = buildable;
        Target.SetConstruction(this);
        if (GenerateObstacleVertices) Obstacle.Initialize(buildable.OutlineCorners, buildable.Properties.PathfindingOutlines);
        else Obstacle.Initialize();
        Target.PrimaryMarker.OrNull()?.AddToConstructionGraph();
        buildable.Community.AddConstruction(this);
    }

    public void Remove()
    {
        // The water is freed first, so that somebody who has nowhere else to go can drop into it.
        Obstacle.Release();
        foreach (var agent in GetAllInChildren<Agent>()) DetachAgent(agent);
        Target.PrimaryMarker.OrNull()?.RemoveFromConstructionGraph();
        Buildable.Community.RemoveConstruction(this);
        foreach (var neighbour in NeighbourConstructions.ToArray()) neighbour.RemoveNeighbour(this);
        NeighbourConstructions.Clear();
    }

    public void Activate() => Active = true;

    public void Deactivate() => Active = false;

    public void Shutdown() => Active = false;

    public IBuildableExtendablePersistentData ReturnPersistentData() => new ConstructionPersistentData(this);

    public bool IsBeingSalvaged() => Buildable.IsLeaving;

    /// <summary>Builders need a finished neighbour to stand on, unless the building floats by itself.</summary>
    public bool CanStartBuilding() =>
        !Buildable.Properties.NeedsTownConnection
        || NeighbourConstructions.Exists(neighbour => neighbour.Buildable.BuildPhase == BuildPhase.Finished);

    /// <summary>The place on it that is nearest to a drifter who comes home.</summary>
    public ITarget ReturnGoToTownTarget(Agent agent)
    {
        foreach (var marker in GetAllInChildren<HierarchicalNodeMarker>())
            if (marker.Node is { } node) return new PathfindingNodeTarget(node.ReturnClosestNode(agent.Transform.Position));
        return Target;
    }

    public bool TryReturnBuildablePhaseTargetNode([NotNullWhen(true)] out HierarchicalNode? node)
    {
        node = null;
        if (Buildable.BuildPhase == BuildPhase.Finished) return false;
        // A neighbour's deck may have been laid or taken away since the place was chosen.
        if (BuildPhaseTargetMarker.OrNull()?.Node is null) UpdateBuildPhaseTargetMarker();
        node = BuildPhaseTargetMarker.OrNull()?.Node;
        return node is not null;
    }

    /// <summary>Takes a drifter off this building: onto its nearest neighbour, or else into the water.</summary>
    public void DetachAgent(Agent agent)
    {
        var nearest = NeighbourConstructions
            .Where(neighbour => neighbour.Target.PrimaryMarker.OrNull()?.Node is not null)
            .MinBy(neighbour => neighbour.Transform.Position.DistanceToLeveledSquared(agent.Transform.Position));
        if (!agent.Boat.Exists() && nearest.Exists())
        {
            agent.ReturnNavigator().AttachToTarget(nearest.Target);
            return;
        }
        agent.Transform.SetParent(GameManager.AgentManager?.AgentParent);
        agent.ReturnNavigator().StopIdling();
        var position = Transform.Position;
        var water = GameManager.GraphManager?.WaterSurfaceGraph.ReturnNode(position.X, position.Z, onlyUnblocked: true);
        agent.Navigator.AttachToNode(water);
        agent.TryGoToTown();
    }

    void OnLoadingCompleted(GameEvent? gameEvent)
    {
        GameEventDispatcher.RemoveListener(GameEventType.LoadingCompleted, OnLoadingCompleted);
        UpdateBuildPhaseTargetMarker();
    }

    void UpdateBuildPhaseTargetMarker()
    {
        BuildPhaseTargetMarker = null;
        if (LoadingScreen.IsLoading || NeighbourConstructions.Count == 0) return;
        var position = Target.PrimaryMarker.OrNull()?.Transform.Position ?? Transform.Position;
        var nearest = float.MaxValue;
        foreach (var neighbour in NeighbourConstructions)
        {
            if (!neighbour.Buildable.TryReturnBuildableExtendable<Hookable>(out var hookable)) continue;
            if (!hookable.TryReturnClosestHierarchicalNodeMarker(out var marker, position)) continue;
            var distance = marker.Transform.Position.DistanceToLeveledSquared(position);
            if (distance < nearest && neighbour.IsConnectedToTownheart()) (BuildPhaseTargetMarker, nearest) = (marker, distance);
        }
    }
}
