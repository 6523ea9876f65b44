using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public enum NavigatorState { Idling, Calculating, Navigating, Transitioning }

/// <summary>
/// Carries a drifter or a boat to a target: it asks for the path, lets one of its two movers follow it and plays the hops
/// between water and deck. Whoever starts it waits until it is idling again.
/// </summary>
// It finds its place before its drifter, who starts in the same frame, is sent anywhere.
[Order(-1)]
public sealed partial class Navigator : Target, INavigator, IPathfindingNodeDisposedListener
{
    static readonly PerScene<List<Navigator>> All = new(() => []);

    [Authored] public float Width = 5;
    [Authored] public float PreferredWidthMultiplier = 1;
    /// <summary>The share of its full speed that it gains in a second.</summary>
    [Authored] public float AccelerationSpeed = 1;
    [Authored] public float DecelerateDistance = 1;
    [Authored] public float MinimumSpeedMultiplier = 1;
    /// <summary>Degrees a second.</summary>
    [Authored] public float RotationSpeed = 30;
    [Authored] int _transitionCost;
    [Authored] NavigationTransition[] _transitions = [];

    Agent? _agent;
    Boat? _boat;
    PathfinderNavigator _pathfinderNavigator = null!;
    VessaNavMeshNavigator? _vessaNavMeshNavigator;
    NavigationTransition? _activeTransition;

    public static List<Navigator> Navigators => All.Value;

    public NavigatorState State { get; private set; }

    public NavigatorPathBase? Path { get; private set; }

    /// <summary>Of the current or the last navigation.</summary>
    public ITarget? Target { get; private set; }

    /// <summary>Where there is no way to the target, it goes as near as it can.</summary>
    public bool AllowIncompletePath { get; private set; }

    /// <summary>False while it is on its way, and when the last way ended anywhere but at its target.</summary>
    public bool HasArrived { get; private set; }

    public NavigatorLineRenderer LineRenderer { get; private set; } = null!;

    public byte RequiredClearance { get; private set; }

    public byte PreferredClearance { get; private set; }

    public int TransitionCost => _transitionCost;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (IsVessel) _boat = Get<Boat>();
        else _agent = Get<Agent>();
        Navigators.Add(this);
        RequiredClearance = ComputeRequiredClearance();
        PreferredClearance = (byte)MathF.Ceiling(Width * PreferredWidthMultiplier);
        LineRenderer = new(this);
        SetupNavigationModes();
    }

    protected override void OnEnabled() => EnableMoverOfTerrain();

    protected override void OnStarted()
    {
        var isPlaced = CurrentNode is not null || Terrain is TerrainType.Vessel or TerrainType.VessaNavMesh;
        if (isPlaced) return;
        var isMoored = _boat.Exists() && _boat.CurrentMooringPoint.Exists();
        // Only free cells count, or somebody who stands on a deck would find the water under it nearer.
        UpdateGraph(GameManager.GraphManager?.ReturnNode(this, this, AnyDepth, onlyUnblocked: true), updateParent: !isMoored);
    }

    protected override void OnFrame()
    {
        UpdateState();
        if (State == NavigatorState.Transitioning) _activeTransition?.Progress(Transform, RotationSpeed, Clock.Delta);
        else if (State == NavigatorState.Navigating && _pathfinderNavigator.Enabled) _pathfinderNavigator.FollowPath(Clock.Delta);
        LineRenderer.UpdateLineRenderer(Target, Path);
    }

    protected override void OnDisabled()
    {
        _pathfinderNavigator.Enabled = false;
        if (_vessaNavMeshNavigator.Exists()) _vessaNavMeshNavigator.Enabled = false;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ClearPath();
        Navigators.Remove(this);
    }

    /// <summary>Works on templates too.</summary>
    public byte ComputeRequiredClearance() => (byte)MathF.Ceiling(Width);

    public void SetupNavigationModes()
    {
        _pathfinderNavigator = this.GetOrAddComponent<PathfinderNavigator>();
        _pathfinderNavigator.Navigator = this;
        if (!TargetGraphType.HasFlag(Graph.Type.VessaNavMesh)) return;
        _vessaNavMeshNavigator = this.GetOrAddComponent<VessaNavMeshNavigator>();
        _vessaNavMeshNavigator.Navigator = this;
    }

    /// <summary>False only when it stands nowhere.</summary>
    public bool StartNavigation(ITarget target, bool allowIncompletePath = false)
    {
        Target = target.ReturnTarget();
        (AllowIncompletePath, HasArrived) = (allowIncompletePath, false);
        var isOnGraphs = Terrain != TerrainType.VessaNavMesh;
        if (isOnGraphs)
        {
            LandHop();
            if (ReturnPathfindingNode(null) is null)
            {
                Log.Error($"StartNavigation was called for '{this}' which was out of bounds (ReturnPathfindingNode() == null)! "
                    + "It is being reset to the town.", this);
                return false;
            }
        }
        StopIdling();
        ClearPath();
        Path = isOnGraphs ? _pathfinderNavigator.GetNewPathfinderPath(Target) : _vessaNavMeshNavigator!.SetDestination(Target);
        UpdateState();
        return true;
    }

    public void StopNavigation(ProjectFlags flags)
    {
        LandHop();
        var path = Path;
        if (path is not null) HasArrived = flags == ProjectFlags.Success;
        path?.FinishPath(flags);
        // Whoever heard of the end may have started the next way already.
        if (Path != path) return;
        ClearPath();
        UpdateState();
        Transform.LocalRotation = Angles.FromEuler(0, Transform.LocalRotation.Euler().Y, 0);
        _vessaNavMeshNavigator.OrNull()?.Halt();
    }

    public void RestartNavigation()
    {
        if (State is not (NavigatorState.Navigating or NavigatorState.Transitioning)) return;
        if (Target.Exists()) StartNavigation(Target, AllowIncompletePath);
        else Log.Error("Navigator cannot be restarted when it has no MoveTarget!", this);
    }

    /// <summary>Drops the path without telling anybody that it is finished.</summary>
    public void ClearPath()
    {
        Path?.Drop();
        Path = null;
    }

    public void SetState(NavigatorState stateToSet)
    {
        if (State == stateToSet) return;
        State = stateToSet;
        if (State == NavigatorState.Navigating) UpdateAgentActivity(Activity.Moving);
        else if (State == NavigatorState.Transitioning) UpdateAgentActivity(Activity.Transitioning);
    }

    public bool IsInRange(ITarget? target) => !target.Exists() || Position.IsInRange(target.Position, Radius + target.Range);

    public void OnPathfindingNodeDisposed(PathfindingNode node)
    {
        if (IdleNode == node) IdleNode = null;
        Path?.Recalculate();
    }

    public override string ToString()
    {
        if (_agent.Exists()) return _agent.Name;
        return _boat.Exists() && _boat.Buildable.Exists() ? _boat.Buildable.Name : base.ToString();
    }

    /// <summary>Whether the next node lies on another graph, near enough for one of the authored hops.</summary>
    internal bool TransitionNeeded([NotNullWhen(true)] out NavigationTransition? transition)
    {
        transition = null;
        if (Path is null || !Path.TryGetNextNode<PathfindingNode>(out var next)) return false;
        foreach (var template in _transitions)
            if (template.TryGetInstance(out transition, this, next)) return true;
        return false;
    }

    void UpdateState()
    {
        if (_activeTransition is { } hop)
        {
            // A hop is played to its end even when the path is searched anew meanwhile: nobody stops in mid-air.
            if (!hop.IsCompleted && !hop.TargetNode.IsRemoved) return;
            LandHop();
        }
        if (Path is null) State = NavigatorState.Idling;
        else if (!Path.Processed) State = NavigatorState.Calculating;
        else if (Path.NoPathFound) StopNavigation(ProjectFlags.InValid);
        else SetState(TransitionNeeded(out _activeTransition) ? NavigatorState.Transitioning : NavigatorState.Navigating);
    }

    /// <summary>Ends the hop under way, if any: on its node, or in the water when the deck it led to is gone.</summary>
    void LandHop()
    {
        if (_activeTransition is not { } hop) return;
        _activeTransition = null;
        if (hop.TargetNode.IsRemoved)
        {
            PlaceAt(hop.StartPosition);
            return;
        }
        hop.FastForward(Transform);
        UpdateGraph(hop.TargetNode, updateParent: true);
        (Path as PathfinderPath)?.RemoveNode(hop.TargetNode);
    }

    void UpdateAgentActivity(Activity activity)
    {
        var agent = _boat.Exists() ? _boat.Captain : _agent;
        if (agent.Exists() && agent.IsAlive && agent.CurrentActivity != Activity.Drowning) agent.UpdateActivity(activity);
    }
}
