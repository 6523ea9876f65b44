using System.Numerics;

namespace Keel;

/// <summary>
/// The shortest way through a strip of triangles: the strip is laid out flat, a string is pulled tight through its edges, and
/// what it touches is read back in space.
/// </summary>
static class StringPuller
{
    readonly record struct Gate(Vector2 Left, Vector2 Right, Vector3 LeftPoint, Vector3 RightPoint);

    public static Vector3[] Pull(TriangleGraph graph, List<int> strip, Vector3 from, Vector3 to)
    {
        if (strip.Count == 1) return [from, to];
        var (gates, start, end) = LayFlat(graph, strip, from, to);
        gates.Add(new(end, end, to, to));

        List<(Vector2 flat, Vector3 point, int gate)> corners = [(start, from, -1)];
        var (apex, left, right) = (start, start, start);
        int leftGate = 0, rightGate = 0;
        for (var i = 0; i < gates.Count; i++)
        {
            var gate = gates[i];
            // Each side narrows the opening; where it would cross the other one, the string bends round that other's post.
            if (Turn(apex, right, gate.Right) <= 0)
            {
                if (IsSame(apex, right) || Turn(apex, left, gate.Right) > 0) (right, rightGate) = (gate.Right, i);
                else
                {
                    Bend(left, gates[leftGate].LeftPoint, leftGate);
                    continue;
                }
            }
            if (Turn(apex, left, gate.Left) >= 0)
            {
                if (IsSame(apex, left) || Turn(apex, right, gate.Left) < 0) (left, leftGate) = (gate.Left, i);
                else Bend(right, gates[rightGate].RightPoint, rightGate);
            }

            void Bend(Vector2 post, Vector3 point, int at)
            {
                corners.Add((post, point, at));
                (apex, left, right) = (post, post, post);
                (leftGate, rightGate) = (at, at);
                i = at;
            }
        }
        corners.Add((end, to, gates.Count - 1));
        return FollowGround(corners, gates);
    }

    /// <summary>Between two corners the way bends where the ground does.</summary>
    static Vector3[] FollowGround(List<(Vector2 flat, Vector3 point, int gate)> corners, List<Gate> gates)
    {
        var way = new List<Vector3> { corners[0].point };
        for (var i = 1; i < corners.Count; i++)
        {
            var (from, to) = (corners[i - 1], corners[i]);
            for (var g = from.gate + 1; g < to.gate; g++)
            {
                var gate = gates[g];
                var across = Cross(gate.Right - gate.Left, to.flat - from.flat);
                if (across == 0) continue;
                var share = Math.Clamp(Cross(from.flat - gate.Left, to.flat - from.flat) / across, 0, 1);
                Add(Vector3.Lerp(gate.LeftPoint, gate.RightPoint, share));
            }
            Add(to.point);
        }
        return [.. way];

        void Add(Vector3 point)
        {
            // On level ground the last point lies on the straight line and says nothing.
            if (way.Count > 1 && Vector3.Cross(way[^1] - way[^2], point - way[^1]).LengthSquared() < 1e-8f)
                way.RemoveAt(way.Count - 1);
            if (way.Count == 1 || !way[^1].Near(point)) way.Add(point);
        }
    }

    static (List<Gate> gates, Vector2 start, Vector2 end) LayFlat(TriangleGraph graph, List<int> strip, Vector3 from, Vector3 to)
    {
        var gates = new List<Gate>();
        var edge = graph.EdgeTowards(strip[0], strip[1]);
        var (a, b) = graph.Edge(edge);
        // The first triangle lies below its gate, which runs along +x; the way goes up.
        var flatA = Vector2.Zero;
        var flatB = new Vector2(Vector3.Distance(graph.Point(a), graph.Point(b)), 0);
        var start = Place(from, graph.Point(a), graph.Point(b), flatA, flatB, up: false);
        for (var i = 1; ; i++)
        {
            // Seen along the way the gate's first point, in the triangle's own direction, is on one fixed side.
            gates.Add(new(flatA, flatB, graph.Point(a), graph.Point(b)));
            if (i == strip.Count - 1) return (gates, start, Place(to, graph.Point(a), graph.Point(b), flatA, flatB, up: true));
            var back = graph.EdgeTowards(strip[i], strip[i - 1]);
            var third = graph.OppositeVertex(back);
            var flatThird = Place(graph.Point(third), graph.Point(a), graph.Point(b), flatA, flatB, up: true);
            var (nextA, nextB) = graph.Edge(graph.EdgeTowards(strip[i], strip[i + 1]));
            // One end of the next gate is the new corner; the other one stays where it is, on its side.
            if (nextA == a || nextB == a) (b, flatB) = (third, flatThird);
            else (a, flatA) = (third, flatThird);
        }
    }

    /// <summary>A point of the triangle above or below an edge, at the same distances from the edge's ends.</summary>
    static Vector2 Place(Vector3 point, Vector3 a, Vector3 b, Vector2 flatA, Vector2 flatB, bool up)
    {
        var along = (b - a).Direction();
        var x = Vector3.Dot(point - a, along);
        var y = (point - a - along * x).Length();
        var flatAlong = (flatB - flatA).Direction();
        var flatUp = new Vector2(-flatAlong.Y, flatAlong.X);
        return flatA + flatAlong * x + flatUp * (up ? y : -y);
    }

    /// <summary>Above 0 when c lies to the right of the line from a to b.</summary>
    static float Turn(Vector2 a, Vector2 b, Vector2 c) => -Cross(b - a, c - a);

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    static bool IsSame(Vector2 a, Vector2 b) => a.Near(b);
}
