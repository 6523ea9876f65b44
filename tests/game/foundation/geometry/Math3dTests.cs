/*
 * Checks the geometry helpers for lines, planes, turns, alignment, motion and the mouse against
 * values that can be worked out by hand. Most cases are plain calls; those on parents, alignment,
 * motion and the mouse set up transforms, frames or a camera first.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class Math3dTests : HeadlessTest
{
    static readonly Vector3 End = new(10, 0, 0);

    [Theory]
    [InlineData(5, 0)]
    [InlineData(-1, 1)]
    [InlineData(11, 2)]
    [InlineData(0, 0)]
    [InlineData(10, 0)]
    public void Points_lie_on_before_or_beyond_a_segment(float x, int side)
    {
        // The answer is 0 on the segment, both ends included, 1 before its start and 2 beyond its
        // end.
        Assert.Equal(side, Math3d.PointOnWhichSideOfLineSegment(Vector3.Zero, End, new(x, 0, 0)));
        Assert.Equal(new(Math.Clamp(x, 0, 10), 0, 0), Math3d.ProjectPointOnLineSegment(Vector3.Zero, End, new(x, 3, 0)));
        // Unlike the call above, this one doesn't clamp: for x = 11 it returns false and the foot
        // (11, 0, 0), where the other gives (10, 0, 0).
        Assert.Equal(side == 0, Math3d.TryProjectPointOnLineSegment(out var foot, Vector3.Zero, End, new(x, 3, 4)));
        Assert.Equal(new(x, 0, 0), foot);
    }

    [Fact]
    public void A_turn_is_measured_the_short_way_round_and_a_line_goes_on_beyond_its_points()
    {
        // 340 degrees are -20 the short way round, and -20 in half a second makes -40 a second.
        Assert.Equal(-40, Math3d.RotDiffToSpeedVec(Angles.FromEuler(0, 340, 0), 0.5f).Y, 0.01f);
        // The line through (1, 3) and (2, 5) climbs by 2, so at 5 it stands at 3 + 4 * 2 = 11.
        Assert.Equal(11, Math3d.LinearFunction2DFull(5, 1, 3, 2, 5));
    }

    [Fact]
    public void Segments_may_cross_at_different_heights()
    {
        // The second segment runs one unit above the first, and they still count as crossing.
        Assert.True(Math3d.AreLineSegmentsCrossing(new(0, 0, 0), new(2, 0, 0), new(1, 1, -1), new(1, 1, 1)));
        Assert.False(Math3d.AreLineSegmentsCrossing(new(0, 0, 0), new(2, 0, 0), new(3, 0, -1), new(3, 0, 1)));
        // LineLineIntersection takes a point and a direction and does heed height, so these two
        // lines miss each other.
        Assert.False(Math.LineLineIntersection(out Vector3 _, new(0, 0, 0), new(2, 0, 0), new(1, 1, -1), new(0, 0, 2)));
        // The direction covers only z from -5 to -4, but the lines have no end and meet at z = 0.
        Assert.True(Math.LineLineIntersection(out Vector3 crossing, new(0, 0, 0), new(2, 0, 0), new(1, 0, -5), new(0, 0, 1)));
        Assert.Equal(Vector3.UnitX, crossing);
    }

    [Fact]
    public void Segments_in_and_through_a_rectangle()
    {
        Vector3 a = new(0, 0, 0), b = new(4, 0, 0), c = new(4, 0, 2), d = new(0, 0, 2);
        // The order of the corners differs between the two methods: a, c, b, d here, but a, b, c,
        // d for the line below.
        Assert.True(Math3d.IsPointInRectangle(new(4, 0, 2), a, c, b, d));
        Assert.False(Math3d.IsPointInRectangle(new(1, 0, 2.1f), a, c, b, d));
        // Both ends lie outside; passing through is enough.
        Assert.True(Math3d.IsLineInRectangle(new(2, 0, -5), new(2, 0, 5), a, b, c, d));
        Assert.False(Math3d.IsLineInRectangle(new(-2, 0, -5), new(-2, 0, 5), a, b, c, d));
    }

    [Fact]
    public void Planes_meet_lines_and_planes()
    {
        Math3d.PlaneFrom3Points(out var normal, out var middle, new(0, 0, 0), new(0, 0, 1), new(1, 0, 0));
        // The order of the three points decides the side: swapping the last two would turn the
        // normal downwards.
        Assert.Equal(Vector3.UnitY, normal);
        Assert.Equal(new(1 / 3f, 0, 1 / 3f), middle);

        // Half of the direction brings y from 4 to 0 and z from 0 to 4.
        Assert.True(Math3d.LinePlaneIntersection(out var point, new(1, 4, 0), new(0, -8, 8), normal, middle));
        Assert.Equal(new(1, 0, 4), point);
        Assert.False(Math3d.LinePlaneIntersection(out _, new(1, 4, 0), Vector3.UnitX, normal, middle));

        Assert.True(Math3d.PlanePlaneIntersection(out point, out var line, normal, middle, Vector3.UnitX, new(3, 7, 0)));
        Assert.Equal((3f, 0f, 0f), (point.X, point.Y, line.X));
        // A lean of 0.001 still counts as parallel, so no line is given.
        Assert.False(
            Math3d.PlanePlaneIntersection(out _, out _, normal, middle, new Vector3(0.001f, 1, 0).Direction(), Vector3.Zero));
        // The angle is in radians and negative because the vector points against the normal.
        Assert.Equal(-MathF.PI / 4, Math3d.AngleVectorPlane(new Vector3(1, -1, 0).Direction(), normal), 1e-5);
    }

    [Fact]
    public void Turns_are_flattened_and_passed_on()
    {
        Assert.True(Math3d.FlattenQuaternion(Angles.FromEuler(30, 45, 0)).Near(Angles.FromEuler(0, 45, 0)));

        var parent = new SceneObject("Boat").Transform;
        var child = new SceneObject("Oar", parent).Transform;
        (parent.Position, parent.Rotation) = (new(1, 2, 3), Angles.FromEuler(10, 20, 30));
        (child.Position, child.Rotation) = (new(4, 0, -1), Angles.FromEuler(-50, 0, 5));
        // Both poses must be noted before the parent moves, since setting the parent also carries
        // the child along. The real child then serves as the expected result.
        var (startRotation, startPosition) = (child.Rotation, child.Position);
        var (parentRotation, parentPosition) = (parent.Rotation, parent.Position);
        (parent.Position, parent.Rotation) = (new(-7, 0, 0), Angles.FromEuler(0, 200, 0));
        Math3d.TransformWithParent(out var rotation, out var position,
            parent.Rotation, parent.Position, parentRotation, parentPosition, startRotation, startPosition);
        Assert.True(rotation.Near(child.Rotation));
        Assert.True(Vector3.Distance(child.Position, position) < 1e-4f);
    }

    [Fact]
    public void Things_are_laid_onto_a_place()
    {
        var plank = new SceneObject("Plank").Transform;
        // The plank's own up is laid along world X, its own back along world Y, and its point (0,
        // 2, 0) onto (5, 5, 5), which puts its origin at (3, 5, 5).
        Math3d.PreciseAlign(plank, Vector3.UnitX, Vector3.UnitY, new(5, 5, 5), Vector3.UnitY, -Vector3.UnitZ, new(0, 2, 0));
        Assert.True(Vector3.Distance(new(5, 5, 5), plank.ToWorld(new(0, 2, 0))) < 1e-4f);
        Assert.True(Vector3.Distance(Vector3.UnitX, plank.Up) < 1e-4f);
        Assert.True(Vector3.Distance(Vector3.UnitY, -plank.Forward) < 1e-4f);
    }

    [Fact]
    public void Speeding_up_shows_after_a_few_frames()
    {
        var sampler = new MotionSampler(3);
        var answers = new List<bool>();
        Vector3 straight = default, turning = default;
        for (var frame = 0; frame < 4; frame++)
        {
            Game.Step(0.1f);
            // A path that grows with the square of time has the same acceleration everywhere, so
            // it doesn't matter what the clock shows at the beginning.
            var square = Clock.Now * Clock.Now;
            sampler.AngularAcceleration(out turning, Angles.FromEuler(0, 10 * square, 0));
            answers.Add(sampler.LinearAcceleration(out straight, new(square, 0, -square)));
        }
        // Three samples are needed, so the first two frames have no answer yet.
        Assert.Equal([false, false, true, true], answers);
        Assert.True(Vector3.Distance(new(1, 0, -1), straight) < 1e-3f);
        Assert.Equal(10, turning.Y, 0.1);
        Assert.False(sampler.LinearAcceleration(out _, default)); // No time passed.
    }

    [Fact]
    public void The_mouse_keeps_its_distance()
    {
        // Without a camera there is no place on the screen to measure from, and the distance is
        // infinite.
        Assert.Equal(float.PositiveInfinity, Math3d.MouseDistanceToCircle(Vector3.Zero, 10));
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Transform.Position = new(0, 0, -10);
        var middle = camera.PixelSize / 2;
        Devices.Post(new MouseMoved(middle + new Vector2(0, 30), default));
        // The posted movement is taken in by the next frame.
        Game.Step();
        // The radius counts in pixels: the mouse is 30 from the middle, less 10.
        Assert.Equal(20, Math3d.MouseDistanceToCircle(Vector3.Zero, 10), 1e-2);
        Assert.Equal(30, Math3d.MouseDistanceToLine(new(-1, 0, 0), new(1, 0, 0)), 1e-2);
    }
}
