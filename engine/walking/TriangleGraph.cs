/*
 * Finds ways over a triangle mesh. The constructor pairs triangles that share two vertex indices;
 * FindWay then moves both ends onto the mesh with Nearest, Search picks a strip of bordering
 * triangles by A*, and StringPuller turns it into corners, asking back for edges and points. An
 * edge has the number of the vertex slot it starts at, so edge / 3 is its triangle.
 */
using System.Numerics;

namespace Keel;

/// <summary>Triangles and who borders on whom, in the mesh's own space.</summary>
sealed class TriangleGraph
{
    readonly Vector3[] _points;
    /// <summary>
    /// The caller's array is kept, not copied: changing it later would leave neighbours and middles
    /// out of date.
    /// </summary>
    readonly int[] _vertices;
    // The triangle behind each edge (vertex i to the next), or -1.
    readonly int[] _neighbours;
    readonly Vector3[] _middles;

    public TriangleGraph(Vector3[] points, int[] triangles)
    {
        if (triangles.Length % 3 != 0 || triangles.Any(vertex => vertex < 0 || vertex >= points.Length))
            throw new InvalidDataException("A walkable mesh needs three existing points for each triangle");
        (_points, _vertices) = (points, triangles);
        _neighbours = new int[triangles.Length];
        _middles = new Vector3[triangles.Length / 3];
        // 0 is a valid triangle, so an open edge needs another value.
        Array.Fill(_neighbours, -1);
        var edges = new Dictionary<(int, int), int>();
        for (var edge = 0; edge < triangles.Length; edge++)
        {
            var (a, b) = Edge(edge);
            // Sorting the ends gives both triangles the same key, whichever way each one runs: 5
            // to 2 and 2 to 5 both become (2, 5).
            var key = a < b ? (a, b) : (b, a);
            // A match is taken out, so an edge joins two triangles at most; a third one there
            // waits as a new first.
            if (!edges.Remove(key, out var other))
            {
                edges[key] = edge;
                continue;
            }
            _neighbours[edge] = other / 3;
            _neighbours[other] = edge / 3;
        }
        for (var i = 0; i < _middles.Length; i++) _middles[i] = (Vertex(i, 0) + Vertex(i, 1) + Vertex(i, 2)) / 3;
    }

    public Vector3 Point(int index) => _points[index];

    public Vector3 Vertex(int triangle, int vertex) => _points[_vertices[triangle * 3 + vertex]];

    /// <summary>The two points of an edge, in the triangle's own direction.</summary>
    public (int a, int b) Edge(int edge) => (_vertices[edge], _vertices[edge % 3 == 2 ? edge - 2 : edge + 1]);

    /// <summary>The edge by which one triangle leads to another.</summary>
    public int EdgeTowards(int triangle, int neighbour)
    {
        for (var edge = triangle * 3; edge < triangle * 3 + 3; edge++)
            if (_neighbours[edge] == neighbour) return edge;
        throw new InvalidOperationException("These triangles don't touch");
    }

    /// <summary>
    /// Edge 3 runs from slot 3 to 4 and gives the vertex in slot 5; edge 5 runs from 5 back to 3
    /// and gives slot 4.
    /// </summary>
    public int OppositeVertex(int edge) => _vertices[edge % 3 == 0 ? edge + 2 : edge - 1];

    public (int triangle, Vector3 point) Nearest(Vector3 to)
    {
        // On an empty mesh the triangle stays -1 and the point is the one asked for.
        var (found, at, distance) = (-1, to, float.PositiveInfinity);
        for (var i = 0; i < _middles.Length; i++)
        {
            var point = NearestInTriangle(to, Vertex(i, 0), Vertex(i, 1), Vertex(i, 2));
            var away = Vector3.DistanceSquared(point, to);
            if (away < distance) (found, at, distance) = (i, point, away);
        }
        return (found, at);
    }

    public WalkPath FindWay(Vector3 from, Vector3 to)
    {
        var (start, startPoint) = Nearest(from);
        var (goal, goalPoint) = Nearest(to);
        if (start < 0) return WalkPath.None;
        var strip = Search(start, goal, goalPoint);
        if (strip[^1] == goal) return new(WalkStatus.Complete, StringPuller.Pull(this, strip, startPoint, goalPoint));
        var last = strip[^1];
        var nearest = NearestInTriangle(goalPoint, Vertex(last, 0), Vertex(last, 1), Vertex(last, 2));
        return new(WalkStatus.Partial, StringPuller.Pull(this, strip, startPoint, nearest));
    }

    /// <summary>The triangles from start to goal, or to the one that lies nearest to it.</summary>
    List<int> Search(int start, int goal, Vector3 goalPoint)
    {
        var open = new PriorityQueue<int, float>();
        var reached = new Dictionary<int, (int from, float way)> { [start] = (-1, 0) };
        var nearest = start;
        open.Enqueue(start, 0);
        while (open.TryDequeue(out var at, out _))
        {
            if (Vector3.DistanceSquared(_middles[at], goalPoint) < Vector3.DistanceSquared(_middles[nearest], goalPoint))
                nearest = at;
            // Checked on leaving the queue, not on entering it, so a shorter way found meanwhile
            // still counts.
            if (at == goal) break;
            for (var edge = at * 3; edge < at * 3 + 3; edge++)
            {
                var next = _neighbours[edge];
                if (next < 0) continue;
                var way = reached[at].way + Vector3.Distance(_middles[at], _middles[next]);
                // A shorter way queues the triangle again; its older entry comes out later and
                // finds nothing to improve.
                if (reached.TryGetValue(next, out var known) && known.way <= way) continue;
                reached[next] = (at, way);
                open.Enqueue(next, way + Vector3.Distance(_middles[next], goalPoint));
            }
        }
        var strip = new List<int>();
        // If the goal wasn't reached, the loop has visited all that connects to the start, and the
        // strip ends where a middle is nearest. The start's -1 ends the walk back.
        for (var at = reached.ContainsKey(goal) ? goal : nearest; at >= 0; at = reached[at].from) strip.Add(at);
        strip.Reverse();
        return strip;
    }

    static Vector3 NearestInTriangle(Vector3 p, Vector3 a, Vector3 b, Vector3 c)
    {
        var normal = Vector3.Cross(b - a, c - a);
        var area = normal.LengthSquared();
        if (area > 0)
        {
            // The normal isn't of unit length, so the offset is divided by its squared length.
            var inPlane = p - normal * (Vector3.Dot(p - a, normal) / area);
            if (IsLeft(a, b) && IsLeft(b, c) && IsLeft(c, a)) return inPlane;
            bool IsLeft(Vector3 from, Vector3 to) => Vector3.Dot(Vector3.Cross(to - from, inPlane - from), normal) >= 0;
        }
        var (ab, bc, ca) = (NearestOnEdge(p, a, b), NearestOnEdge(p, b, c), NearestOnEdge(p, c, a));
        var best = Vector3.DistanceSquared(p, ab) <= Vector3.DistanceSquared(p, bc) ? ab : bc;
        return Vector3.DistanceSquared(p, best) <= Vector3.DistanceSquared(p, ca) ? best : ca;
    }

    static Vector3 NearestOnEdge(Vector3 p, Vector3 a, Vector3 b)
    {
        var length = Vector3.DistanceSquared(a, b);
        // With a at 0, b at 4 and p at 6 along the edge, 24 / 16 = 1.5 is clamped to 1 and gives
        // b.
        return length == 0 ? a : Vector3.Lerp(a, b, Math.Clamp(Vector3.Dot(p - a, b - a) / length, 0, 1));
    }
}
