namespace WrackleGame;

/// <summary>Lays a line out as a circle in its object's x-y plane.</summary>
public sealed class LineRendererCircle : Component
{
    [Authored] float _radius = 10;
    [Authored, Limit(3)] int _points = 8;
    [Authored] LineRenderer _lineRenderer = null!;

    protected override void OnCreated() => SetCirclePositions();

    public void SetCirclePositions() => _lineRenderer.SetPoints(Circle(_radius, _points, 0));

    /// <summary>Beginning on +x.</summary>
    public static Vector3[] Circle(float radius, int count, float z) =>
        [.. Enumerable.Range(0, count).Select(i => MathF.SinCos(MathF.Tau * i / count))
            .Select(turn => new Vector3(turn.Cos * radius, turn.Sin * radius, z))];
}
