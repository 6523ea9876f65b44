/*
 * Checks polygons, rectangles and grid cells in the plane seen from above, where the x and z of
 * the scene become x and y. Shape, Box and Ring build clockwise outlines for the cases. Overlap is
 * found by projecting shapes onto the axes of their sides, so many cases sit just at the limit
 * where shapes touch. The last test ties a polygon to scene objects, which it must be told to
 * follow by calling Update.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class PolygonTests
{
    static readonly Polygon Square = Box(0, 0, 1, 1);
    static readonly Polygon Triangle = Shape(new(0, 0), new(0, 1), new(1, 0));

    /// <summary>Two squares, the second one moved: what overlaps, and by how much.</summary>
    [Theory]
    [InlineData(0.5f, 0, true, true, 0.5f)]
    [InlineData(0.5f, 0.5f, true, true, 0.25f)]
    [InlineData(0.99995f, 0, true, false, 0.00005f)]
    [InlineData(1, 0, false, false, 0)]
    [InlineData(3, 0, false, false, 0)]
    [InlineData(0, 0, true, true, 2)] // Every corner is there twice, and the outline goes around twice.
    public void Squares_overlap(float x, float y, bool overlap, bool withTolerance, float area)
    {
        var moved = Box(x, y, 1, 1);
        Assert.Equal(overlap, Square.IsOverlapping(moved));
        // The tolerance forgives a very thin overlap: at 0.99995 the squares share a strip of
        // 0.00005, which counts without it but not with it.
        Assert.Equal(withTolerance, Square.IsOverlapping(moved, includeTolerance: true));
        Assert.Equal(area > 0, Square.TryGetOverlap(moved, out var found));
        Assert.Equal(area, found, 1e-5);
    }

    [Fact]
    public void Without_a_look_at_the_bounds_touching_squares_overlap()
    {
        var neighbor = Box(1, 0, 1, 1);
        Assert.True(Square.ReturnArePolygonsOverlapping(neighbor));
        // The tolerance turns mere touching into no overlap.
        Assert.False(Square.ReturnArePolygonsOverlapping(neighbor, includeTolerance: true));
    }

    [Fact]
    public void Only_the_other_shapes_axes_may_keep_shapes_apart()
    {
        // The diamond reaches 0.8 from (2, 1.5), and the box's corner (1.5, 1.1) is 0.5 + 0.4 =
        // 0.9 away along its slanted axis. On x and y alone the two ranges do overlap.
        var diamond = Shape(new(2, 0.7f), new(2.8f, 1.5f), new(2, 2.3f), new(1.2f, 1.5f));
        var corner = Box(0, 0, 1.5f, 1.1f);
        // This method projects onto the axes of the polygon it is called on, so one direction
        // isn't enough to rule out an overlap; ReturnArePolygonsOverlapping below gets it right.
        Assert.True(corner.ReturnIsPolygonOverlapping(diamond.Points));
        Assert.False(diamond.ReturnIsPolygonOverlapping(corner.Points));
        Assert.False(corner.ReturnArePolygonsOverlapping(diamond));
    }

    [Theory]
    [InlineData(0.5f, 0.5f, 0, true)]
    [InlineData(1, 0.5f, 0, true)]
    [InlineData(1.1f, 0.5f, 0, false)]
    [InlineData(1.1f, 0.5f, 0.2f, true)]
    public void Points_on_a_side_are_inside(float x, float y, float margin, bool inside) =>
        Assert.Equal(inside, Square.ReturnPointIsOverlapping(new Vector2(x, y), margin));

    [Theory]
    [InlineData(-1, 0.5f, 3, 0, 0, true)]
    [InlineData(-1, 0.5f, 0.5f, 0, 0, false)]
    [InlineData(0.4f, 0.5f, 0.2f, 0, 0, false)] // It lies inside and crosses no side.
    [InlineData(5, 1, 1, 0, 0, true)] // On the line of the upper side.
    [InlineData(-1, 1.5f, 3, 0, 0, false)]
    [InlineData(-1, 1.5f, 3, 0, 0.6f, true)]
    [InlineData(-1, 1.5f, 3, 0, 0.4f, false)]
    [InlineData(1.2f, 3, 1, -1, 0.1f, false)]
    public void Lines_cross(float x, float y, float directionX, float directionY, float width, bool cross) =>
        Assert.Equal(cross, Square.ReturnIsLineIntersecting(new Vector2(x, y), new Vector2(directionX, directionY), width));

    [Fact]
    public void The_first_crossing_is_the_nearest()
    {
        // This overload takes an end point where the one above takes a direction. The line crosses
        // x = 1 and x = 0, and the crossing nearer to its start is returned.
        Assert.True(Square.ReturnIsLineIntersecting(new(3, 0.5f), new Vector2(-3, 0.5f), out var crossing));
        Assert.Equal(new(1, 0.5f), crossing);
        Assert.False(Square.ReturnIsLineIntersecting(new(3, 0.5f), new Vector2(1.5f, 0.5f), out _));
    }

    [Fact]
    public void Parallel_sides_share_an_axis()
    {
        var hexagon = Ring(6);
        // Opposite sides that are parallel need a single axis, so six sides give 3 and a box gives
        // 2, while a pentagon and a triangle keep one for each side.
        Assert.Equal([3, 5, 3, 2], new[] { hexagon, Ring(5), Triangle, Box(0, 0, 2, 1) }
            .Select(shape => shape.Projections.Length));
        Assert.False(Triangle.IsRegular());
        Assert.Equal(hexagon.Points.Length, hexagon.Sides.Length);
    }

    [Fact]
    public void The_outline_grows_and_gives_its_nearest_point()
    {
        var wider = new List<Vector2>();
        Assert.True(Square.TryPopulateExpandedVertices(wider, 0.5f));
        Assert.Equal(new Rect(-0.5f, -0.5f, 2, 2), Rect.Around(wider.ToArray()));

        // The last argument limits the search. The nearest side is the right-hand one, which is
        // upright, so its X is 0.
        Assert.Equal(new(1, 0.25f), Square.GetClosestPointOnPolygon(out var side, out var distance, new(3, 0.25f), 10));
        Assert.Equal((2f, 0f), (distance, side.Vector.X));
        // With nothing inside the limit the point is zero and the distance is the limit itself, so
        // the point alone doesn't tell whether something was found.
        Assert.Equal(Vector2.Zero, Square.GetClosestPointOnPolygon(out _, out distance, new(3, 0.25f), 1));
        Assert.Equal(1, distance);

        // Each side is taken as an endless line.
        Assert.Equal(0.5, Square.ReturnPointDistanceToBorder(new(4, 1.5f), out var foot));
        Assert.Equal(new(4, 1), foot);
    }

    [Fact]
    public void A_line_with_a_width_is_a_rectangle()
    {
        // The width goes to both sides here, so 1 makes a strip 2 wide; Rectangle.Set below takes
        // the whole width and needs 2 for the same shape.
        var line = Polygon.ReturnFromLine(new(0, 0), new(10, 0), 1);
        Assert.Equal([new(0, 1), new(10, 1), new(10, -1), new(0, -1)], line.Points.ToArray());

        var road = new Rectangle();
        road.Set(new(0, 0), new(10, 0), 2);
        Assert.Equal(new Rect(0, -1, 10, 2), road.Bounds);
        Assert.Equal(line.Points.ToArray(), road.Points.ToArray());

        road.Set(new Rect(0, 0, 2, 1));
        // An axis comes with its lowest and highest value. The axes point down and left, so a
        // height of 0 to 1 becomes -1 to 0, and a width of 0 to 2 becomes -2 to 0.
        Assert.Equal([new(new(0, -1), -1, 0), new(new(-1, 0), -2, 0)], road.Projections.ToArray());
    }

    [Fact]
    public void Grid_cells_touch_shapes_and_circles()
    {
        // The arguments are the middle and the whole size, so the cell spans -1 to 1 on both axes.
        // Touching at x = 1 counts as overlap.
        var cell = new AxisAllignedRectangle(new(0, 0), new(2, 2));
        Assert.True(cell.ReturnIsPolygonOverlapping(Box(1, 0, 1, 1)));
        Assert.False(cell.ReturnIsPolygonOverlapping(Box(1.001f, 0, 1, 1)));
        // Within both of the cell's own axes, apart along the triangle's long side.
        Assert.False(cell.ReturnIsPolygonOverlapping(Shape(new(0.5f, 2), new(2, 2), new(2, 0.5f))));

        Assert.True(cell.ReturnIsSphereOverlapping(new(3, 0), 2));
        // On each axis the circle reaches the cell, but its middle is about 2.69 from the corner
        // (1, 1), more than the radius of 2.
        Assert.False(cell.ReturnIsSphereOverlapping(new(2.9f, 2.9f), 2));
        // The corners are exactly the square root of 2 away, and a circle that just reaches them
        // doesn't contain the cell.
        Assert.False(cell.ReturnIsContainedBySphere(new(0, 0), MathF.Sqrt(2)));
        Assert.True(cell.ReturnIsContainedBySphere(new(0, 0), 1.5f));
    }

    [Fact]
    public void A_polygon_follows_its_markers()
    {
        // This class has no headless base, so the one test that makes scene objects starts the
        // game itself.
        using var game = new Headless();
        var raft = new SceneObject("Raft");
        List<Transform> corners = [];
        foreach (var at in new Vector3[] { new(-1, 5, -1), new(-1, 5, 1), new(1, 5, 1), new(1, 5, -1) })
        {
            var corner = new SceneObject("Corner").Transform;
            corner.SetParent(raft.Transform, keepWorld: false);
            corner.LocalPosition = at;
            corners.Add(corner);
        }
        var shape = new Polygon();
        shape.Initialize(raft.Transform, corners);
        Assert.Equal(new Rect(-1, -1, 2, 2), shape.Bounds);

        raft.Transform.Position = new(10, 0, 20);
        // The polygon keeps its own points, so a moved raft shows in them after this call.
        shape.Update(checkPosition: true);
        Assert.Equal(new Rect(9, 19, 2, 2), shape.Bounds);
        Assert.True(shape.ReturnPointIsOverlapping(new Vector3(10.5f, 99, 20.5f)));

        raft.Transform.Rotation = Angles.FromEuler(0, 45, 0);
        shape.Update(checkPosition: true);
        // The point was inside before the turn. Now the square stands on a corner and reaches a
        // sum of about 1.41 from its middle, while the point is at 0.9 + 0.9 = 1.8.
        Assert.False(shape.ReturnPointIsOverlapping(new Vector3(10.9f, 0, 20.9f)));

        var copy = new Polygon(shape, new(-10, 0, -20), Quaternion.Identity);
        // The offset brings the copy's middle from (10, 20) to zero, and half its width is now
        // half the diagonal of a square with sides of 2.
        Assert.Equal(MathF.Sqrt(2), copy.Bounds.Max.X - copy.Bounds.Center.X, 1e-5);
        raft.Transform.Position = Vector3.Zero;
        Assert.True(copy.ReturnPointIsOverlapping(Vector2.Zero));
    }

    static Polygon Shape(params Vector2[] corners) => new(corners);

    static Polygon Box(float x, float y, float width, float height) =>
        Shape(new(x, y), new(x, y + height), new(x + width, y + height), new(x + width, y));

    /// <summary>
    /// The corners lie on a circle of radius 1, starting at the top.
    /// </summary>
    static Polygon Ring(int corners) => new(Enumerable.Range(0, corners)
        .Select(i => new Vector2(MathF.Sin(i * MathF.Tau / corners), MathF.Cos(i * MathF.Tau / corners))).ToArray());
}
