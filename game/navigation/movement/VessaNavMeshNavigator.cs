namespace WrackleGame;

/// <summary>Moves a navigator over a landmark's ground, and watches whether it arrives or gets stuck.</summary>
public sealed class VessaNavMeshNavigator : Component
{
    Walker? _walker;

    /// <summary>Set when the navigator is created.</summary>
    public Navigator? Navigator { get; internal set; }

    /// <summary>It keeps its place and its way in the landmark's own space, so both stay right when the town moves.</summary>
    public Walker VessaNavMeshAgent => _walker.Exists() ? _walker : _walker = this.GetOrAddComponent<Walker>();

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.TownheartMoved, OnTownheartMoved);
        if (!Navigator.Exists() || Navigator.Terrain != Navigator.TerrainType.VessaNavMesh) return;
        VessaNavMeshAgent.Enabled = true;
        if (!VessaNavMeshAgent.Warp(Transform.Position))
            Log.Error($"Navigator '{Name}' was enabled while not being on a NavMesh!", this);
        if (Navigator.ReturnSpeed() == 0)
            Log.Warning("There is no TerrainMovementValues associated to VessaNavMesh for this agent, its speed on Vessa NavMesh "
                + "has been set to zero.", this);
    }

    protected override void OnFrame()
    {
        if (Navigator.OrNull()?.Path is not VessaNavMeshPath path) return;
        if (!path.Target.Exists())
        {
            Navigator!.StopNavigation(ProjectFlags.Exception);
            return;
        }
        if (path.State == NavigatorPathState.Recalculate) Walk(path);
        if (path.State == NavigatorPathState.Processing) path.SetState(NavigatorPathState.Navigating);
        if (path is { State: NavigatorPathState.Navigating, NoPathFound: false }) WatchArrival(path);
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.TownheartMoved, OnTownheartMoved);
        if (!_walker.Exists()) return;
        _walker.LeaveMesh();
        _walker.Enabled = false;
    }

    public NavigatorPathBase SetDestination(ITarget target)
    {
        var path = new VessaNavMeshPath(Navigator!, target);
        Walk(path);
        return path;
    }

    public void Halt() => _walker.OrNull()?.ResetPath();

    public bool ReturnIsOutOfBounds() => !_walker.Exists() || !_walker.Enabled || !_walker.IsOnMesh;

    // The landmark lies elsewhere now, and the town may be saved before the next frame.
    void OnTownheartMoved(GameEvent? gameEvent) => _walker.OrNull()?.FollowMesh();

    void Walk(VessaNavMeshPath path)
    {
        var walker = VessaNavMeshAgent;
        walker.Speed = Navigator!.ReturnSpeed();
        path.SetState(NavigatorPathState.Processing);
        path.NoPathFound = !walker.SetDestination(path.Target.ReturnPosition());
        path.IncompletePath = walker.Status == WalkStatus.Partial;
    }

    void WatchArrival(VessaNavMeshPath path)
    {
        var walker = VessaNavMeshAgent;
        path.SetNodes(walker);
        var reach = walker.StoppingDistance + path.Target.Range;
        // A target may lie a little off the ground: on a whole way the last steps can still bring it into reach.
        var isStuck = path.IncompletePath ? walker.RemainingDistance < reach : !walker.HasPath;
        if (Transform.Position.IsInRange(path.Target.ReturnPosition(), reach)) Navigator!.StopNavigation(ProjectFlags.Success);
        else if (isStuck || !walker.IsOnMesh) Navigator!.StopNavigation(ProjectFlags.Exception);
    }
}
