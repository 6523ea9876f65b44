namespace Wrackle.Tests;

public sealed class WalkingTests : IDisposable
{
    readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>Square tiles of one unit, "#" to stand on.</summary>
    static WalkableMesh Ground(params string[] rows)
    {
        var points = new List<Vector3>();
        var triangles = new List<int>();
        int Point(int x, int z)
        {
            var at = new Vector3(x, 0, z);
            var known = points.FindIndex(point => point.Near(at));
            if (known >= 0) return known;
            points.Add(at);
            return points.Count - 1;
        }
        for (var z = 0; z < rows.Length; z++)
            for (var x = 0; x < rows[z].Length; x++)
            {
                if (rows[z][x] == ' ') continue;
                int a = Point(x, z), b = Point(x, z + 1), c = Point(x + 1, z + 1), d = Point(x + 1, z);
                triangles.AddRange([a, b, c, a, c, d]);
            }
        var mesh = new SceneObject("landmark").Add<WalkableMesh>();
        mesh.SetTriangles([.. points], [.. triangles]);
        return mesh;
    }

    static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"expected {expected}, was {actual}");

    [Fact]
    public void The_way_bends_tightly_round_corners()
    {
        var mesh = Ground(
            "#####",
            "#   #",
            "#   #");
        var path = mesh.FindPath(new(0.5f, 0, 2.5f), new(4.5f, 0, 2.5f));
        Assert.Equal(WalkStatus.Complete, path.Status);
        Assert.Equal(4, path.Corners.Length);
        AssertNear(new(1, 0, 1), path.Corners[1]);
        AssertNear(new(4, 0, 1), path.Corners[2]);
        Assert.Equal(3 + 2 * MathF.Sqrt(0.25f + 2.25f), path.Length, 3);
    }

    [Fact]
    public void A_straight_way_over_many_triangles_is_straight()
    {
        var mesh = Ground("######", "######", "######", "######");
        var path = mesh.FindPath(new(0.3f, 0, 0.2f), new(5.6f, 0, 3.7f));
        Assert.Equal(Vector3.Distance(new(0.3f, 0, 0.2f), new(5.6f, 0, 3.7f)), path.Length, 3);
    }

    [Fact]
    public void The_way_follows_the_ground_over_a_ridge()
    {
        var mesh = Ground("#");
        mesh.SetTriangles([new(0, 0, 0), new(0, 0, 1), new(1, 1, 1), new(1, 1, 0), new(2, 0, 1), new(2, 0, 0)],
            [0, 1, 2, 0, 2, 3, 3, 2, 4, 3, 4, 5]);
        var path = mesh.FindPath(new(0, 0, 0.5f), new(2, 0, 0.5f));
        Assert.Equal(3, path.Corners.Length);
        AssertNear(new(1, 1, 0.5f), path.Corners[1]);
    }

    [Fact]
    public void An_island_apart_is_approached_as_near_as_one_can_get()
    {
        var path = Ground("### ##").FindPath(new(0.5f, 0, 0.5f), new(5.5f, 0, 0.5f));
        Assert.Equal(WalkStatus.Partial, path.Status);
        Assert.Equal(3, path.Corners[^1].X, 3);
    }

    [Fact]
    public void A_walker_arrives_while_the_landmark_drifts_and_turns()
    {
        var mesh = Ground("####", "   #", "   #");
        mesh.Transform.Position = new(100, 0, 50);
        var walker = new SceneObject("drifter").Add<Walker>();
        var start = mesh.Transform.ToWorld(new(0.5f, 0, 0.5f));
        Assert.True(walker.Warp(start + Vector3.UnitY));
        Assert.True(walker.SetDestination(mesh.Transform.ToWorld(new(3.5f, 0, 2.5f))));
        var arrived = _game.RunUntil(() =>
        {
            mesh.Transform.Position += new Vector3(0.02f, 0, 0.01f);
            mesh.Transform.Rotation = Angles.FromEuler(0, 40 * Clock.Now, 0);
            return !walker.HasPath;
        }, 20);
        Assert.True(arrived);
        _game.Step(0.001f);
        Assert.True(Vector3.Distance(mesh.Transform.ToLocal(walker.Transform.Position), new(3.5f, 0, 2.5f)) < 0.12f);
    }
}
