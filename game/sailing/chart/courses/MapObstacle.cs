namespace WrackleGame;

/// <summary>A circle on the chart that a planned course doesn't cross.</summary>
public class MapObstacle(Vector2 position, float radius)
{
    public Vector2 Position => position;
    public float Radius => radius;

    public bool HasPointInRadius(Vector2 point)
    {
        var squared = point.DistanceToSquared(position);
        return squared <= radius * radius || squared.Near(radius * radius);
    }

    /// <summary>The point of the endless line that is nearest to the middle.</summary>
    public Vector2 ReturnProjectedPoint(Vector2 lineStart, Vector2 lineEnd, out bool canProject)
    {
        var line = lineEnd - lineStart;
        var share = line.LengthSquared() == 0 ? 0 : Vector2.Dot(line, position - lineStart) / line.LengthSquared();
        canProject = share is >= 0 and <= 1;
        return lineStart + line * share;
    }

    public bool IsIntersecting(Vector2 lineStart, Vector2 lineEnd, out Vector2 projectionPoint)
    {
        projectionPoint = Vector2.Zero;
        if (HasPointInRadius(lineEnd)) return true;
        projectionPoint = ReturnProjectedPoint(lineStart, lineEnd, out var canProject);
        return canProject && projectionPoint.DistanceToSquared(position) <= radius * radius;
    }
}

public sealed class LandmarkMapObstacle(WorldMapLandmark mapLandmark, Vector2 position, float radius)
    : MapObstacle(position, radius)
{
    public WorldMapLandmark MapLandmark => mapLandmark;
}
