namespace WrackleGame;

/// <summary>Cuts a collider into the few sample points at which the water carries it.</summary>
public static class Voxels
{
    const float RayLength = 1000;

    static readonly Vector3[] Directions =
        [Vector3.UnitY, -Vector3.UnitY, -Vector3.UnitX, Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ];

    /// <summary>
    /// The middles of a grid of cells over its bounds, in the world. Concave leaves out those outside the shape.
    /// </summary>
    public static List<Vector3> SliceIntoVoxels(Collider collider, Vector3 slices, bool concave)
    {
        var bounds = collider.Bounds;
        var cell = bounds.Size / slices;
        var points = new List<Vector3>();
        for (var x = 0; x < slices.X; x++)
            for (var y = 0; y < slices.Y; y++)
                for (var z = 0; z < slices.Z; z++)
                    points.Add(bounds.Min + cell * new Vector3(x + 0.5f, y + 0.5f, z + 0.5f));
        if (concave) points.RemoveAll(point => !PointIsInside(collider, point));
        return points.Count > 0 ? points : [bounds.Center];
    }

    /// <summary>Replaces the closest pair by its midpoint, at the list's end, until few enough are left.</summary>
    public static void WeldPoints(List<Vector3> points, int targetCount)
    {
        if (targetCount <= 1) return;
        while (points.Count > targetCount)
        {
            var (first, second) = FindClosestPoints(points);
            var midpoint = (points[first] + points[second]) / 2;
            points.RemoveAt(second);
            points.RemoveAt(first);
            points.Add(midpoint);
        }
    }

    static (int First, int Second) FindClosestPoints(List<Vector3> points)
    {
        var (closest, least) = ((0, 1), float.MaxValue);
        for (var i = 0; i < points.Count; i++)
            for (var j = i + 1; j < points.Count; j++)
            {
                var distance = points[i].DistanceToSquared(points[j]);
                if (distance < least) (closest, least) = ((i, j), distance);
            }
        return closest;
    }

    static bool PointIsInside(Collider collider, Vector3 point) =>
        Directions.All(direction => collider.Raycast(new(point - direction * RayLength, direction), RayLength, out _));
}
