namespace WrackleGame;

/// <summary>A course on the chart, from the town to a destination, and whether the town may sail it.</summary>
public sealed class MapPath
{
    public enum State { Ok = 0, DestinationOutOfRange = 1, DestinationBlocked = 2 }

    public interface IStateEvaluator
    {
        State ReturnEvaluatedState(MapPath path);
    }

    /// <param name="Position">On the chart.</param>
    /// <param name="Distance">Along the course from its start.</param>
    public readonly record struct Point(Vector2 Position, float Distance);

    /// <summary>A town that has less to go is there: nobody clicks the same place twice to the metre.</summary>
    public const float ShortestWay = 8;

    const float LineHeight = 0.1f;

    readonly MapPathCalculator _calculator;
    readonly List<IStateEvaluator> _stateEvaluators = [];
    readonly List<Point> _points = [];

    public MapPath(MapPathCalculator calculator, IReadOnlyList<MapObstacle> obstacles, Transform origin)
    {
        (_calculator, Obstacles, Origin) = (calculator, obstacles, origin);
        MapEvent.DispatchMapPathStateUpdated(State.Ok);
    }

    public IReadOnlyList<MapObstacle> Obstacles { get; }
    public Transform Origin { get; }
    public Vector3 Destination { get; private set; }
    public IReadOnlyList<Point> Points => _points;
    public float Length => _points.Count == 0 ? 0 : _points[^1].Distance;

    public bool LeadsAway => Length >= ShortestWay;

    /// <summary>How much longer the last calculation has made the course.</summary>
    public float LengthDifference { get; private set; }

    /// <summary>The share of the course that <see cref="ReturnNextPosition"/> has walked.</summary>
    public float Progress { get; private set; }

    public State EvaluatedState { get; private set; }

    /// <summary>Adds one who may object to the course. The first that does decides.</summary>
    public void AddStateEvaluator(IStateEvaluator evaluator) => _stateEvaluators.Add(evaluator);

    public void CalculatePath(Vector3 destination)
    {
        var lengthBefore = Length;
        (Destination, Progress) = (destination, 0);
        _points.Clear();
        _calculator.CalculatePath(this, Origin.Position, destination);
        LengthDifference = Length - lengthBefore;
        var state = ReturnEvaluatedState();
        if (state == EvaluatedState) return;
        EvaluatedState = state;
        MapEvent.DispatchMapPathStateUpdated(state);
    }

    public void AddPathPoint(Vector2 point) =>
        _points.Add(new(point, _points.Count == 0 ? 0 : Length + Vector2.Distance(_points[^1].Position, point)));

    /// <summary>Whether the course has the fault, which would remain if all others were mended.</summary>
    public bool HasFault(State fault) => _stateEvaluators.Exists(evaluator => evaluator.ReturnEvaluatedState(this) == fault);

    public State ReturnEvaluatedState() =>
        _stateEvaluators.Select(evaluator => evaluator.ReturnEvaluatedState(this)).FirstOrDefault(state => state != State.Ok);

    public Vector2 ReturnLerpedPosition(float fraction) => ReturnPosition(fraction * Length);

    public Vector2 ReturnPosition(float distance)
    {
        if (_points.Count < 2) return Vector2.Zero;
        if (distance <= 0) return _points[0].Position;
        for (var i = 1; i < _points.Count; i++)
        {
            var (from, to) = (_points[i - 1], _points[i]);
            if (distance < to.Distance)
                return Vector2.Lerp(from.Position, to.Position, (distance - from.Distance) / (to.Distance - from.Distance));
        }
        return _points[^1].Position;
    }

    /// <summary>Walks on along the course; false at its end.</summary>
    public bool ReturnNextPosition(float distance, out Vector3 position)
    {
        Progress = Length == 0 ? 1 : (Progress + distance / Length).Clamp01();
        position = ReturnLerpedPosition(Progress).Vector3TopDown(0);
        return Progress < 1;
    }

    /// <summary>Whether the way that is left leads through it.</summary>
    public bool IsCrossedBy(MapObstacle obstacle)
    {
        for (var i = 1; i < _points.Count; i++)
            if (_points[i].Distance > Progress * Length
                && obstacle.IsIntersecting(_points[i - 1].Position, _points[i].Position, out _)) return true;
        return false;
    }

    /// <summary>Gives the line the stretch between two shares of the course.</summary>
    public void SetLineRendererPositions(LineRenderer line, float from, float to = 1)
    {
        using var points = ListPool<Vector3>.Get();
        points.Add(ReturnLerpedPosition(from).Vector3TopDown(LineHeight));
        foreach (var point in _points)
            if (point.Distance > from * Length && point.Distance < to * Length)
                points.Add(point.Position.Vector3TopDown(LineHeight));
        if (to > from) points.Add(ReturnLerpedPosition(to).Vector3TopDown(LineHeight));
        line.SetPoints(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(points));
    }
}

public sealed class MapPathOutOfRangeEvaluator(Engine engine) : MapPath.IStateEvaluator
{
    public MapPath.State ReturnEvaluatedState(MapPath path) =>
        engine.ReturnEnergyRange() < path.Length ? MapPath.State.DestinationOutOfRange : MapPath.State.Ok;
}

/// <summary>The town needs room to build where it arrives.</summary>
public sealed class MapPathBlockedEvaluator(WorldMap worldMap, float radius) : MapPath.IStateEvaluator
{
    public MapPath.State ReturnEvaluatedState(MapPath path) =>
        worldMap.HasLandmarkInSquareRadius(path.Destination.Vector2TopDown(), radius * radius)
            ? MapPath.State.DestinationBlocked
            : MapPath.State.Ok;
}
