/*
 * Pins down the conventions of Angles: the axes, the order of turns, the range of Euler angles and
 * the sign of headings. Most checks turn a unit axis and compare where it ends up, through Same,
 * which allows for rounding. The edge cases are those where a direction, an axis or a sign is not
 * settled by the input alone.
 */
namespace Wrackle.Tests;

public class AnglesTests
{
    static readonly Vector3 Right = Vector3.UnitX, Up = Vector3.UnitY, Forward = Vector3.UnitZ;

    [Fact]
    public void Space_is_left_handed_and_the_right_factor_turns_first()
    {
        var toTheRight = Angles.FromEuler(0, 90, 0);
        var noseDown = Angles.FromEuler(90, 0, 0);
        Same(Right, Vector3.Transform(Forward, toTheRight));
        Same(-Up, Vector3.Transform(Forward, noseDown));
        // The nose goes down first, and turning about the vertical then changes nothing. In the
        // other order it goes to the right, and the turn about X leaves it there.
        Same(-Up, Vector3.Transform(Forward, toTheRight * noseDown));
        Same(Right, Vector3.Transform(Forward, noseDown * toTheRight));
        // Y is the left factor and Z the right one, so a turn rolls first, then pitches, then
        // heads. The headings add up: 90 - 70 = 20.
        Assert.True(Angles.FromEuler(10, 20, 30)
            .Near(toTheRight * Angles.FromEuler(0, -70, 0) * Angles.FromEuler(10, 0, 0) * Angles.FromEuler(0, 0, 30)));
    }

    /// <summary>
    /// With X at 90 or 270, Y and Z turn about the same line, so the cases there have Z at 0 and
    /// expect the whole turn in Y. Results lie from 0 up to 360.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(10, 20, 30)]
    [InlineData(350, 190, 271)]
    [InlineData(0, 180, 0)]
    [InlineData(0, 359.5f, 0)]
    [InlineData(90, 40, 0)]
    [InlineData(270, 300, 0)]
    [InlineData(89.5f, 77, 300)]
    public void Euler_angles_read_back(float x, float y, float z)
    {
        var read = Angles.FromEuler(x, y, z).Euler();
        Assert.Equal(x, read.X, 0.02);
        Assert.Equal(y, read.Y, 0.02);
        Assert.Equal(z, read.Z, 0.02);
    }

    [Fact]
    public void Looking_keeps_the_head_up()
    {
        foreach (var direction in new Vector3[] { new(1, 2, 3), new(-4, -1, 0), new(0, 0, -2), new(0, 5, 0), new(0, -5, 0) })
        {
            var turn = Angles.LookRotation(direction, Up);
            Same(direction.Direction(), Vector3.Transform(Forward, turn));
            Assert.Equal(0, Vector3.Transform(Right, turn).Y, 1e-5);
            // Looking straight up or down lays the head level, where Y is 0, so rounding may take
            // it slightly below.
            Assert.True(Vector3.Transform(Up, turn).Y > -1e-5);
        }
        Assert.Equal(Quaternion.Identity, Angles.LookRotation(Vector3.Zero, Up));
    }

    [Fact]
    public void The_shortest_turn_works_even_backwards()
    {
        // For exactly opposite directions any axis across them would do, and the cross product
        // gives none.
        foreach (var to in new[] { Right, -Forward, Forward, new Vector3(1, -3, -20) })
            Same(to.Direction(), Vector3.Transform(Forward, Angles.FromTo(Forward, to)));
    }

    [Fact]
    public void Turning_towards_stops_at_the_goal()
    {
        var goal = Angles.FromEuler(0, 90, 0);
        var part = Angles.TurnTowards(Quaternion.Identity, goal, 30);
        Assert.Equal(30, part.Euler().Y, 0.01);
        // The 60 degrees left are fewer than the 61 allowed, so the goal itself comes back,
        // compared without tolerance.
        Assert.Equal(goal, Angles.TurnTowards(part, goal, 61));
        // The cosine of so small an angle rounds to 1 in a float, so a plain arc cosine would give
        // 0 here.
        Assert.Equal(0.01f, Angles.Between(Quaternion.Identity, Angles.FromEuler(0, 0.01f, 0)), 1e-4);
    }

    [Theory]
    [InlineData(350, 10, 20)]
    [InlineData(10, 350, -20)]
    [InlineData(0, 180, 180)]
    [InlineData(-720, 45, 45)]
    public void Headings_turn_the_shorter_way(float from, float to, float expected)
    {
        Assert.Equal(expected, Angles.Delta(from, to), 1e-3);
        // Lerp does not wrap its result: halfway from 350 to 10 is 360, not 0.
        Assert.Equal(from + expected / 2, Angles.Lerp(from, to, 0.5f), 1e-3);
    }

    [Fact]
    public void Signed_angles()
    {
        Assert.Equal(90, Angles.Signed(Vector2.UnitX, Vector2.UnitY), 1e-4);
        Assert.Equal(-90, Angles.Signed(Vector2.UnitY, Vector2.UnitX), 1e-4);
        Assert.Equal(180, Angles.Signed(Vector2.UnitX, -Vector2.UnitX), 1e-4);
        Assert.Equal(0, Angles.Signed(Vector2.Zero, Vector2.UnitX));
        Assert.Equal(90, Angles.Signed(Forward, Right, Up), 1e-4);
    }

    static void Same(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-5f, $"expected {expected}, was {actual}");
}
