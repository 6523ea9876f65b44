namespace WrackleGame;

/// <summary>
/// Moves a navigator along a path over water and decks, in short steps, so that game speed changes nothing about it.
/// </summary>
public sealed class PathfinderNavigator : Component
{
    /// <summary>Further off course than so many degrees, it slows down to turn.</summary>
    const float FreeTurn = 10;
    const float ShortestTurnDistance = 0.05f;

    [Authored] float _fixedDeltaTime = 1f / 30;
    /// <summary>How many cells a frame may be skipped because the one behind them is in sight.</summary>
    [Authored] int _lineOfSightItterations = 3;
    /// <summary>The kind of mover: a vessel faces its way at once; neither it nor a deck walker drifts with the world.</summary>
    [Authored] Navigator.TerrainType _terrain;

    float _accelerationMultiplier;
    Construction? _startingConstruction;

    public Navigator Navigator { get; internal set; } = null!;

    PathfinderPath? Path => Navigator.Path as PathfinderPath;

    protected override void OnLateFrame()
    {
        if (Navigator.State == NavigatorState.Navigating && !Navigator.IsOnGraph(Graph.Type.Constructions))
            ClearLineOfSight(_lineOfSightItterations);
    }

    public NavigatorPathBase GetNewPathfinderPath(ITarget target)
    {
        var path = new PathfinderPath(Navigator, target);
        Pathfinder.QueuePath(path);
        return path;
    }

    /// <summary>One frame of the way.</summary>
    public void FollowPath(float deltaTime)
    {
        if (Path is not { } path || !path.Target.Exists() || Navigator.CurrentGraph is null)
        {
            Navigator.StopNavigation(ProjectFlags.Exception);
            return;
        }
        if (path.State == NavigatorPathState.Processed)
        {
            if (path.IsOutdated()) path.Recalculate();
            else path.SetState(NavigatorPathState.Navigating);
        }
        if (path.State == NavigatorPathState.Recalculate) Pathfinder.QueuePath(path);

        // A hop is left to the navigator, however much of a long frame remains.
        for (; deltaTime > 0 && path.State == NavigatorPathState.Navigating; deltaTime -= _fixedDeltaTime)
        {
            if (Navigator.TransitionNeeded(out _)) break;
            FollowPathFixedDeltaTime(path, MathF.Min(deltaTime, _fixedDeltaTime));
        }
        // Whoever heard of the arrival may have seated the navigator somewhere.
        if (Navigator.Path == path) Navigator.UpdateParent();
        UpdateOutline(path);
    }

    /// <summary>Whether it could go straight from one place to the other without brushing an obstacle.</summary>
    public bool HasLineOfSight(Vector3 startPosition, Vector3 endPosition)
    {
        var area = Rect.Between(startPosition.Vector2TopDown(), endPosition.Vector2TopDown()).Grow(2 * Navigator.Width);
        foreach (var obstacle in Obstacle.LineOfSightObstables)
        {
            if (!obstacle.Polygon.Bounds.Overlaps(area)) continue;
            if (obstacle.ReturnIsLineIntersecting(startPosition, endPosition - startPosition, Navigator.Width)) return false;
        }
        return true;
    }

    void FollowPathFixedDeltaTime(PathfinderPath path, float deltaTime)
    {
        var position = Transform.Position;
        if (!path.TryGetNextNode<PathfindingNode>(out var next) && Navigator.IsInRange(path.Target))
        {
            Arrive(path);
            return;
        }
        Accelerate(next is null ? path.Target : null, deltaTime);
        var way = (next is null ? path.Target.ReturnPosition() : ReturnRootPosition(next, position)) - position;
        var velocity = way.Direction() * Navigator.ReturnSpeed() * _accelerationMultiplier;
        var turnFactor = Turn(way, deltaTime);
        if (_terrain is not (Navigator.TerrainType.Construction or Navigator.TerrainType.Vessel))
            velocity = turnFactor * (velocity + ReturnDrift());
        Transform.Position = position + velocity * deltaTime;

        if (next is null || !ReturnRootPosition(next, position).IsInRange(position, Navigator.Radius)) return;
        Navigator.UpdateGraph(next, updateParent: false);
        path.RemoveNode(next);
    }

    /// <summary>A swimmer keeps its height.</summary>
    static Vector3 ReturnRootPosition(PathfindingNode node, Vector3 position) =>
        node.IsGridNode ? node.RootPosition.SetY(position.Y) : node.RootPosition;

    void Arrive(PathfinderPath path)
    {
        var graph = Navigator.CurrentGraph!;
        if (!graph.TypesMatch(path.Target.GraphType) && !path.IncompletePath)
            Log.Error($"Navigator should have reached it's destination (on graph {path.Target.GraphType}) but is on the wrong "
                + $"graph({graph.GraphType})!", Navigator);
        Navigator.UpdateParent();
        Navigator.StopNavigation(ProjectFlags.Success);
    }

    /// <param name="approached">The target, once nothing but it lies ahead.</param>
    void Accelerate(ITarget? approached, float deltaTime)
    {
        _accelerationMultiplier += Navigator.AccelerationSpeed * deltaTime;
        if (approached.Exists())
        {
            var left = Vector3.Distance(Transform.Position, approached.Position) - (Navigator.Radius + approached.Range);
            if (left < Navigator.DecelerateDistance) _accelerationMultiplier = left / Navigator.DecelerateDistance;
        }
        _accelerationMultiplier = MathF.Max(MathF.Min(_accelerationMultiplier, 1), Navigator.MinimumSpeedMultiplier);
    }

    /// <summary>Gives the share of its speed that the turn leaves it.</summary>
    float Turn(Vector3 way, float deltaTime)
    {
        if (_terrain == Navigator.TerrainType.Vessel)
        {
            if (way.Length() >= 1) Transform.Rotation = Angles.LookRotation(way);
            return 1;
        }
        // Drifters stay upright on a ramp or a rocking deck.
        if (way.FastMagnitudeLeveled() < ShortestTurnDistance) return 1;
        var wanted = Angles.LookRotation(way.Leveled());
        Transform.Rotation = Angles.TurnTowards(Transform.Rotation, wanted, Navigator.RotationSpeed * deltaTime);
        var offCourse = Angles.Between(Transform.Rotation, wanted);
        if (offCourse <= FreeTurn) return 1;
        var factor = (180 - offCourse) / 180;
        _accelerationMultiplier *= factor;
        return factor;
    }

    Vector3 ReturnDrift()
    {
        if (GameManager.PhysicsManager is not { } physics) return Vector3.Zero;
        var drift = physics.MovingWorldDirection * physics.MovingWorldForce;
        if (drift.Near(Vector3.Zero)) drift = -physics.MovingWrackleDirection * physics.MovingWrackleForce;
        return drift * GameSettings.Instance!.GameplaySettings.WorldPhysics.NavigatorWorldSpeedMultiplier * Navigator.Radius;
    }

    /// <summary>Cuts the grid's corners: a cell is dropped when the one after it can be reached in a straight line.</summary>
    void ClearLineOfSight(int itterations)
    {
        for (var i = 0; i < itterations && Path is { Nodes: [GridNode first, GridNode second, ..] } path; i++)
        {
            if (!HasLineOfSight(Transform.Position, second.RootPosition)) return;
            path.RemoveNode(first);
        }
    }

    /// <summary>A drifter who walks through a building shares its outline.</summary>
    void UpdateOutline(PathfinderPath path)
    {
        if (Navigator.Get<Agent>() is not { } agent) return;
        var current = path.TryGetNextNode<HierarchicalNode>(out var next) ? next.Marker.OrNull()?.Construction.OrNull() : null;
        if (_startingConstruction.Exists() && _startingConstruction != current)
        {
            OutlineOf(_startingConstruction)?.UpdateAgent(agent, false);
            _startingConstruction = null;
        }
        if (_startingConstruction.Exists() || !current.Exists() || !Navigator.IsOnGraph(Graph.Type.Constructions)) return;
        _startingConstruction = current;
        OutlineOf(current)?.UpdateAgent(agent, true);
    }

    [OnlyAlive]
    static OutlineRendererComponent? OutlineOf(Construction construction) => construction.Buildable.OutlineRenderer.OrNull();
}
