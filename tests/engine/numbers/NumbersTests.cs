/*
 * Covers the small value types and functions that other calculations rest on: nearness, rounding,
 * rectangles, boxes, rays, colours, curves, gradients and noise. The tests share no state, and
 * each can be read alone. Expected values are mostly worked out by hand at the borders, where an
 * end counts or does not, or where a division by zero threatens.
 */
namespace Wrackle.Tests;

public class NumbersTests
{
    /// <summary>
    /// The tolerance is a share of the numbers: 0.0005 is near enough at 1000, while 0.000002 is
    /// too much at 1. At 0 it shrinks to nothing, so 0 is near itself but not 1e-20.
    /// </summary>
    [Theory]
    [InlineData(1, 1.0000005f, true)]
    [InlineData(1, 1.000002f, false)]
    [InlineData(1000, 1000.0005f, true)]
    [InlineData(0, 1e-20f, false)]
    [InlineData(0, 0, true)]
    public void Nearness_grows_with_the_numbers(float a, float b, bool near) => Assert.Equal(near, a.Near(b));

    [Fact]
    public void Vectors_too_short_to_point_have_no_direction()
    {
        // The limit lies between the two lengths: 1e-5 is still too short, 1.1e-5 already gives a
        // full unit vector.
        Assert.Equal(Vector3.Zero, new Vector3(1e-5f, 0, 0).Direction());
        Assert.Equal(Vector2.UnitY, new Vector2(0, 1.1e-5f).Direction());
        Assert.True(new Vector3(1, 2, 3).Near(new(1, 2, 3.000009f)));
        Assert.False(new Vector3(1, 2, 3).Near(new(1, 2, 3.00002f)));
    }

    [Fact]
    public void Wrapping_and_rounding()
    {
        // Halves go to the even neighbour, so 1.5 and 2.5 both become 2.
        Assert.Equal([2, 2, 4, -2], new[] { 1.5f, 2.5f, 3.5f, -2.5f }.Select(Numbers.RoundToInt));
        Assert.Equal(350, Numbers.Repeat(-10, 360));
        Assert.Equal(0, Numbers.Repeat(720, 360));
        // Equal ends leave no span to divide by, and the answer is 0.
        Assert.Equal(0, Numbers.InverseLerp(3, 3, 5));
        // A step of 5 is more than the way of 2 and stops at the goal. Below, a step of 2 from 1
        // towards -3 ends at -1.
        Assert.Equal(3, Numbers.MoveTowards(1, 3, 5));
        Assert.Equal(-1, Numbers.MoveTowards(1, -3, 2));
    }

    [Fact]
    public void Rectangles_hold_their_minimum_edges_only()
    {
        var rect = new Rect(0, 0, 2, 1);
        Assert.True(rect.Contains(Vector2.Zero));
        Assert.False(rect.Contains(new(2, 0.5f)));
        // The second rectangle begins at X = 2, where the first ends. Touching is not overlapping.
        Assert.False(rect.Overlaps(new(2, 0, 1, 1)));
        // Position and size, not two corners: the far edges lie at 4 + 1 and 3 + 1.
        Assert.Equal(new Rect(0, 0, 5, 4), rect.Include(new(4, 3, 1, 1)));
        Assert.Equal(new Rect(1, 0, 1, 1), rect.Cut(new(1, -1, 5, 5)));
    }

    [Fact]
    public void Turned_boxes_still_hold_their_corners()
    {
        var box = Bounds.Around(new(1, 0, 0), new(2, 2, 2));
        var turned = box.Transform(Matrix4x4.CreateRotationY(MathF.PI / 4) * Matrix4x4.CreateTranslation(0, 5, 0));
        // A square of side 2, turned by 45 degrees, is as wide as its diagonal.
        Assert.Equal(2 * MathF.Sqrt(2), turned.Size.X, 1e-4);
        Assert.Equal(5, turned.Center.Y, 1e-4);
        // Empty adds nothing of its own, so it can start off a sum of boxes without pulling in the
        // origin.
        Assert.Equal(box, Bounds.Empty.Include(box));
    }

    [Fact]
    public void Rays_hit_boxes_and_the_water()
    {
        var ray = new Ray(new(0, 10, 0), new Vector3(3, -4, 0).Direction());
        Assert.True(ray.HitsHeight(0, out var point));
        // The ray goes 3 across for every 4 down, so a fall of 10 takes it 7.5 across.
        Assert.True(Vector3.Distance(new(7.5f, 0, 0), point) < 1e-4f);
        // The ray starts at 10 and goes down, so a height of 11 lies behind it. The box from 11 to
        // 12 below is missed for the same reason.
        Assert.False(ray.HitsHeight(11, out _));

        var down = new Ray(new(0.5f, 10, 0.5f), -Vector3.UnitY);
        Assert.True(down.Hits(new Bounds(Vector3.Zero, Vector3.One), out var distance));
        Assert.Equal(9, distance);
        Assert.False(down.Hits(new Bounds(new(2, 0, 0), new(3, 1, 1)), out _));
        Assert.False(down.Hits(new Bounds(new(0, 11, 0), new(1, 12, 1)), out _));
    }

    [Fact]
    public void Colours_read_write_and_turn_into_light()
    {
        // The packed number holds red in its lowest byte and alpha in its highest, the reverse of
        // the written order.
        Assert.Equal(Color.Parse("#ff8000"), Color.Unpack(0xff0080ff));
        // Full alpha is left out of the text, any other is written as two more digits.
        Assert.Equal("ff8000", Color.Parse("ff8000ff").ToHex());
        Assert.Equal("11223344", Color.Parse("11223344").ToHex());
        Assert.Equal(Color.Parse("aabbcc"), Color.Parse("#abc"));
        Assert.False(Color.TryParse("grey", out _));
        Assert.Equal(0.2140, new Color(0.5f, 0.5f, 0.5f).ToLinear().X, 1e-4);
        Assert.Equal(0.5, Color.FromLinear(new Color(0.5f, 0, 0).ToLinear()).R, 1e-5);
    }

    [Fact]
    public void Curves_are_held_at_their_ends_and_constant_between_equal_keys()
    {
        var curve = Curve.Smooth(new Vector2(0, 0.3f), new(3, 0.3f), new(5, 0.9f), new(6, 0.1f));
        for (var time = -1f; time < 3; time += 0.1f) Assert.Equal(0.3f, curve.Evaluate(time));
        // A smooth curve must not swing beyond its keys: it stays between the lowest, 0.1, and the
        // highest, 0.9.
        for (var time = 3f; time < 7; time += 0.1f) Assert.InRange(curve.Evaluate(time), 0.1f, 0.9f);
        Assert.Equal(0.9f, curve.Evaluate(5));
        Assert.Equal(0.1f, curve.Evaluate(100));

        // The eased curve is 3t² - 2t³: at 0.25 that is 0.1875 - 0.03125.
        Assert.Equal(0.15625, Curve.EaseInOut(0, 0, 1, 1).Evaluate(0.25f), 1e-6);
        Assert.Equal(2.5, Curve.Straight(new Vector2(0, 0), new(2, 2), new(4, 3)).Evaluate(3), 1e-6);
        // An infinite slope makes a step: the first value holds until the next key is reached.
        Assert.Equal(1, new Curve(new CurveKey(0, 1, 0, float.PositiveInfinity), new CurveKey(1, 2)).Evaluate(0.99f));
    }

    [Fact]
    public void Gradients_blend_and_hold()
    {
        // The stops are given in falling order, so the gradient has to sort them.
        var dusk = new ColorGradient(new ColorStop(0.8f, Color.White), new ColorStop(0.2f, Color.Black));
        Assert.Equal(Color.Black, dusk.Evaluate(0));
        Assert.Equal(0.5, dusk.Evaluate(0.5f).G, 1e-6);
        Assert.Equal(Color.White, dusk.Evaluate(0.8f));
    }

    [Fact]
    public void Noise_rolls_gently_between_its_ends()
    {
        // At whole coordinates the noise is at its middle value.
        Assert.Equal(0.5f, Noise.Perlin(-3, 12));
        var row = Enumerable.Range(-5000, 10000).Select(i => Noise.Perlin(i * 0.01f, i * 0.0037f)).ToList();
        Assert.All(row.Zip(row.Skip(1)), pair => Assert.InRange(MathF.Abs(pair.First - pair.Second), 0, 0.03f));
        Assert.True(row.Min() is > 0 and < 0.2f && row.Max() is > 0.8f and < 1);
        Assert.InRange(row.Average(), 0.45f, 0.55f);
    }
}
