namespace WrackleGame;

public sealed partial class Hookable
{
    /// <summary>One side of the outline, on the water, with the points along it that things snap to.</summary>
    public sealed class Edge
    {
        public Edge(Vector3 start, Vector3 end, float gridSize)
        {
            (StartPoint, EndPoint) = (start.Leveled(), end.Leveled());
            Vector = (EndPoint - StartPoint).Direction();
            // Rounded, so that an edge of 2.9999 keeps its last point.
            var length = MathF.Round(Vector3.Distance(StartPoint, EndPoint), 1);
            GridPoints = [.. Enumerable.Range(0, (int)(length / gridSize) + 1).Select(k => StartPoint + Vector * gridSize * k)];
        }

        public Vector3 StartPoint { get; }
        public Vector3 EndPoint { get; }
        public Vector3 Vector { get; }
        public Vector3[] GridPoints { get; }
        public Vector3 Center => (StartPoint + EndPoint) / 2;
        public Vector3 InwardNormal => new(-Vector.Z, 0, Vector.X);
    }

    /// <summary>A point caught by an edge; the projection is the nearest place on that edge.</summary>
    public sealed class Hook(Edge edge, Vector3 projection, float sqrDistance, float sqrDistanceToCenter)
    {
        public Edge Edge => edge;
        public Vector3 Projection => projection;
        public float SqrDistance => sqrDistance;
        public float SqrDistanceToCenter => sqrDistanceToCenter;
        public Vector3 Forward => edge.InwardNormal;
        public Vector3 Right => edge.Vector;

        /// <summary>The position pushed off the edge, out to sea.</summary>
        public Vector3 ReturnHookedPosition(Vector3 position, float distance) => position - edge.InwardNormal * distance;

        public Vector3 ReturnPosition(Vector3 position, bool snap, out int gridIndex)
        {
            gridIndex = 0;
            return snap ? ReturnClosestGridPosition(position, out gridIndex) : projection;
        }

        public Vector3 ReturnClosestGridPosition(Vector3 position, out int gridIndex)
        {
            var points = edge.GridPoints;
            gridIndex = 0;
            for (var i = 1; i < points.Length; i++)
                if (Vector3.DistanceSquared(position, points[i]) < Vector3.DistanceSquared(position, points[gridIndex]))
                    gridIndex = i;
            return points[gridIndex];
        }

        /// <summary>Whether the other's edge starts on the line through this one.</summary>
        public bool HasMatchingEdge(Hook? other)
        {
            if (other is null) return false;
            var offset = other.Edge.StartPoint - edge.StartPoint;
            return offset.Near(Vector3.Zero) || Angles.Between(offset, edge.Vector) is < 1 or > 179;
        }
    }
}
