/*
 * Pins the number helpers for stepping and wrapping, flat distances, easing curves, arcs, Béziers
 * and ranges. The tests are independent of one another and compare results with values worked out
 * by hand, often at an end or just past it. Vectors that carry rounding error go through Same,
 * which allows a small distance. The arc test also reads the log, because a bad height is reported
 * there and not thrown.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class MathsTests : HeadlessTest
{
    /// <summary>
    /// The result is not simply the multiple nearest to the sum: 13 + 10 = 23 goes to 30, while 13
    /// + 20 = 33 goes to 20. A step of 0 gives 0, not the old value.
    /// </summary>
    [Theory]
    [InlineData(13, 5, 20)]
    [InlineData(13, -5, 10)]
    [InlineData(13, 10, 30)]
    [InlineData(13, 20, 20)]
    [InlineData(13, -20, 0)]
    [InlineData(0, 1, 1)]
    [InlineData(0.3f, 0.1f, 0.4f)]
    [InlineData(7, 0, 0)]
    public void Slider_buttons_step_to_multiples(float value, float amount, float expected) =>
        Assert.Equal(expected, value.AddAndRoundToMultiple(amount), 1e-6);

    [Fact]
    public void Rings_of_corners_wrap_both_ways()
    {
        // -6 lies more than one turn below zero and still lands on 4, so adding the length once
        // would not do. A length of 0 hands the index back unchanged.
        Assert.Equal([4, 4, 2, 7], new[] { (-1, 5), (-6, 5), (7, 5), (7, 0) }.Select(c => Math.WrapIndex(c.Item1, c.Item2)));
        Assert.Equal(4, Math.DecrementIndexWrapped(0, 5, 1));
        Assert.Equal(0, Math.IncrementIndexWrapped(4, 5, 1));
        // Incrementing wraps at the upper end only: a step of -1 from 0 stays at -1. A negative
        // length gives 0.
        Assert.Equal(-1, Math.IncrementIndexWrapped(0, 5, -1));
        Assert.Equal(0, Math.IncrementIndexWrapped(3, -1, 1));
    }

    [Fact]
    public void Height_and_ends_dont_count_in_range()
    {
        // (3, 4) lies exactly 5 away on the ground. The limit is exclusive, so 5 fails and 5.01
        // passes.
        Assert.True(new Vector3(0, 50, 0).IsInRangeXZ(new(3, 0, 4), 5.01f));
        Assert.False(new Vector3(0, 0, 0).IsInRangeXZ(new(3, 0, 4), 5));
        Assert.False(Vector2.One.IsInRange(Vector2.One, 0));
        Assert.Equal(new(1, 7, 2), new Vector2(1, 2).Vector3TopDown(7));
        Assert.Equal(new(1, 3), new Vector3(1, 2, 3).Vector2TopDown());
        // A byte wraps round: 250 + 10 = 260, and 260 - 256 = 4.
        Assert.Equal(4, ((byte)250).Add(10));
        Assert.Equal(Vector2.Zero, new List<Vector2>().Average());
    }

    [Fact]
    public void Every_easing_starts_and_arrives()
    {
        foreach (var easing in Enum.GetValues<Easing>().Where(e => e != Easing.None))
        {
            var curve = EasingFunctions.Get(easing)!;
            // The arguments are start, change, time and duration, so the curve ends at 3 + 4 = 7
            // and not at 4.
            Assert.Equal(3, curve(3, 4, 0, 2), 1e-5);
            Assert.Equal(7, curve(3, 4, 2, 2), 1e-5);
        }
        Assert.Null(EasingFunctions.Get(Easing.None));
        // The loop above needs a curve for each named easing but None, so 13 can only be a value
        // without a name. It gives null instead of throwing.
        Assert.Null(EasingFunctions.Get((Easing)13));
    }

    /// <summary>Moving by 4 from 1 in 2 seconds.</summary>
    [Theory]
    [InlineData(Easing.Linear, 0.5f, 2)]
    [InlineData(Easing.SineIn, 1, 2.171573f)]
    [InlineData(Easing.SineOut, 1, 3.828427f)]
    [InlineData(Easing.SineInOut, 1, 3)]
    [InlineData(Easing.ElasticIn, 1, 0.9375f)]
    [InlineData(Easing.ElasticOut, 1, 5.0625f)]
    [InlineData(Easing.ElasticInOut, 1, 3)]
    [InlineData(Easing.BackIn, 1, 0.649210f)]
    [InlineData(Easing.BackOut, 1, 5.350790f)]
    [InlineData(Easing.BackInOut, 0.5f, 0.601273f)]
    [InlineData(Easing.BounceIn, 1, 1.9375f)]
    [InlineData(Easing.BounceOut, 1, 4.0625f)]
    public void Easings_bend(Easing easing, float time, float expected) =>
        Assert.Equal(expected, EasingFunctions.Get(easing)!(1, 4, time, 2), 1e-4);

    [Fact]
    public void Arcs_rise_to_their_height()
    {
        // The ends are 10 apart with their middle at (3, 1, 4), so a height of 2 puts the top at y
        // = 3, and half a circle would reach y = 6.
        Vector3 start = new(0, 1, 0), end = new(6, 1, 8);
        Same(start, AnimationTween.SphericalPositionLerp(start, end, 0, 2));
        Same(end, AnimationTween.SphericalPositionLerp(start, end, 1, 2));
        Same(new(3, 3, 4), AnimationTween.SphericalPositionLerp(start, end, 0.5f, 2));
        // No higher than nearly half a circle.
        Same(new(3, 5.99f, 4), AnimationTween.SphericalPositionLerp(start, end, 0.5f, 50));
        Same(start, AnimationTween.SphericalPositionLerp(start, start, 0.3f, 2));

        // Neither the capped height nor the equal ends may log, so the one entry below must come
        // from the height of 0.
        Assert.Empty(TakeLog());
        // Without a height the time is ignored: 0.9 still gives the halfway point.
        Same(new(3, 1, 4), AnimationTween.SphericalPositionLerp(start, end, 0.9f, 0));
        Assert.Equal("Height can not be 0!", Assert.Single(TakeLog()).Message);
    }

    [Fact]
    public void Bent_ways_pass_their_ends_and_tell_where_they_head()
    {
        Assert.Equal(new(0.5f, 0.75f), Bezier.CalculateBezierPoint(0.5f, new(0, 0), new(0, 1), new(1, 1), new(1, 0)));
        Same(new(0.5f, 0.75f, 0), Bezier.CalculatePointInTime(0.5f, new(0, 0, 0), new(0, 1, 0), new(1, 1, 0), new(1, 0, 0)));
        // 3 * (0.25 * (0, 1) + 0.5 * (1, 0) + 0.25 * (0, -1)) = (1.5, 0), a slope whose length
        // counts, not a unit direction.
        Same(new(1.5f, 0, 0), Bezier.CalculateDerivative(0.5f, new(0, 0, 0), new(0, 1, 0), new(1, 1, 0), new(1, 0, 0)));
        Same(new(1, 1, 0), Bezier.CalculateQuadraticBezierPoint(0.5f, new(0, 0, 0), new(1, 2, 0), new(2, 0, 0)));

        var straight = Curve.Straight(new Vector2(0, 0), new(1, 1));
        var end = AnimationTween.CubicLerp(new(1, 0, 0), new(5, 2, 0), 1, new(0.5f, 0, 0), straight);
        Same(new(5, 2, 0), end.Position);
        Same(new(6, 0, 0), end.Derivative);
    }

    [Fact]
    public void Ranges()
    {
        var range = new RangedFloat(2, 6);
        // Progress is clamped to 0..1 first, so -1 gives the minimum; 0.25 gives 2 + 0.25 * 4 = 3.
        Assert.Equal([2, 3, 6], new[] { -1, 0.25f, 2 }.Select(range.Evaluate));
        Assert.Equal([0.75f, 1], new[] { 5f, 10 }.Select(range.EvaluatePercentage));
        Assert.True(range.ReturnContainsValue(6));

        var whole = new RangedInt(0, 5);
        // The products are 2.5, 3.5 and 4.5, and such ties go to the even number: 2, 4 and 4.
        Assert.Equal([2, 4, 4], new[] { 0.5f, 0.7f, 0.9f }.Select(whole.EvaluateRounded));
        Assert.Equal(4, new RangedInt(7, 3).ReturnSize());
        // The maximum is exclusive, so 3 must not turn up. With 50 draws, missing 1 or 2 by chance
        // is next to impossible.
        Assert.Equal([1, 2], Enumerable.Range(0, 50).Select(_ => new RangedInt(1, 3).ReturnRandom()).Distinct().Order());
    }

    static void Same(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"expected {expected}, was {actual}");
}
