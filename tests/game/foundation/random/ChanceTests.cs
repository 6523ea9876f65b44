/*
 * Exercises everything that draws by chance: weighted lists, picking orders, pools, random places
 * and values, along with a few helpers for mapping, nearest objects and colliders. Three methods
 * keep the tests steady: a fixed state of the shared dice, enough draws to make a miss unlikely,
 * or limits that hold for any draw. Dice.Shared is state common to the draws, so a test that needs
 * a certain roll sets it just before. Warnings are checked through the log.
 */
using WrackleGame;
using static WrackleGame.WrackleGame;

namespace Wrackle.Tests;

public sealed class ChanceTests : HeadlessTest
{
    /// <summary>The next roll is the lowest or the highest one.</summary>
    static readonly DiceState Lowest = new(1, 0, 0, 0), Highest = new(1, DiceTests.Before(uint.MaxValue), 0, 0);

    [Fact]
    public void Weights_are_chances()
    {
        // The weights add up to 4, so tern should come in 3 of 4 draws, about 3000 of 4000. The
        // entries of weight 0 sit in the middle and at the end, where a careless comparison would
        // pick them.
        var list = new WeightedList<string>(
            new() { Object = "gull", Weight = 1 }, new() { Object = "never", Weight = 0 },
            new() { Object = "tern", Weight = 3 }, new() { Object = "never", Weight = 0 });
        var draws = Enumerable.Range(0, 4000).Select(_ => list.ReturnRandom()).CountBy(name => name).ToDictionary();
        Assert.Equal(2, draws.Count);
        Assert.InRange(draws["tern"], 2900, 3100);

        Dice.Shared.State = Lowest;
        Assert.Equal("gull", list.ReturnRandom());
        // The highest roll has to stop at tern and not run on into the last entry, which weighs
        // nothing.
        Dice.Shared.State = Highest;
        Assert.Equal("tern", list.ReturnRandom());
    }

    [Fact]
    public void Every_weighted_draw_is_one_roll()
    {
        var one = new WeightedList<int>(new WeightedList<int>.Entry { Object = 1, Weight = 5 });
        var none = new WeightedList<int>(new WeightedList<int>.Entry { Object = 1 });
        var expected = new Dice(3);
        Dice.Shared.Seed = 3;
        one.ReturnRandom();
        // A list without any weight throws, but only after it has rolled. Skipping that roll, or
        // the one for a single entry, would shift the later results of a seeded run.
        Assert.Throws<NotSupportedException>(() => none.ReturnRandom());
        expected.Next();
        expected.Next();
        // Two draws, two rolls: the shared dice must stand where a second one with the same seed
        // stands after two calls of Next.
        Assert.Equal(expected.State, Dice.Shared.State);
    }

    [Theory]
    [InlineData(0.4f, 0)]
    [InlineData(0.5f, 1)]
    [InlineData(0.75f, 2)]
    [InlineData(1, 3)]
    public void Weights_ramp_up(float progress, float weight)
    {
        // Below the threshold the weight is 0. From there it runs from 1 to 3 over the remaining
        // progress: 0.75 is halfway between 0.5 and 1, so it gives 2.
        var entry = new WeightedObjectList.Entry { ActiveThreshold = 0.5f, Weight = 1, WeightTo = 3 };
        Assert.Equal(weight, entry.WeightAt(WeightedObjectList.Mode.Range, progress));
    }

    [Fact]
    public void A_series_ends_once_and_begins_anew()
    {
        var list = new SerializeReferencePickingList<string>(PickingOrder.InOrder, 2, "a", "b", "c");
        // The series is 2 long, so c is never reached. The end is told by one failed pick, and the
        // pick after that starts again at a.
        Assert.Equal("ab-ab-", string.Concat(Enumerable.Range(0, 6).Select(_ => list.TryPickItem(out var item) ? item : "-")));

        // A length of 0 means no end: the list wraps round after c.
        var endless = new SerializeReferencePickingList<string>(PickingOrder.InOrder, 0, "a", "b", "c");
        Assert.Equal("abcab", string.Concat(Enumerable.Range(0, 5).Select(_ => endless.PickItem())));
    }

    [Fact]
    public void Elimination_brings_every_item_once_a_cycle()
    {
        var list = new SerializeReferencePickingList<int>(PickingOrder.RandomWithElimination, 0, 1, 2, 3);
        // Sorting hides the random order and leaves the rule that no item repeats within three
        // picks. Ten cycles show that it also holds after each refill.
        for (var cycle = 0; cycle < 10; cycle++)
            Assert.Equal([1, 2, 3], Enumerable.Range(0, 3).Select(_ => list.PickItem()).Order());
    }

    [Fact]
    public void A_pool_hands_out_everything_before_it_shuffles_again()
    {
        List<int> items = [1, 2, 3];
        var pool = new RandomPool<int>(items);
        Assert.Equal([1, 2, 3], new[] { pool.Return(), pool.Return(), pool.Return() }.Order());
        // The pool keeps hold of the list it was given, so an item added later joins in at the
        // next shuffle.
        items.Add(4);
        Assert.Equal([1, 2, 3, 4], new[] { pool.Return(), pool.Return(), pool.Return(), pool.Return() }.Order());
    }

    [Fact]
    public void A_free_place_is_searched_farther_and_farther_out()
    {
        // The predicate tells that a place is taken. The radius starts at 2 and grows by 1, so 2,
        // 3 and 4 are blocked and 5 is the first that is free.
        var place = RandomExtensions.GetRandomPointInCircle(Vector3.UnitX, 2, 10, at => at.IsInRange(Vector3.UnitX, 4.5f));
        Assert.Equal(5, Vector3.Distance(Vector3.UnitX, place), 1e-4);
        // When nothing is free the search gives up past the limit of 3.5 and still returns its
        // last point, at 4, with one log entry.
        place = RandomExtensions.GetRandomPointInCircle(Vector3.Zero, 2, 3.5f, _ => true);
        Assert.Equal(4, place.Length(), 1e-4);
        Assert.Single(TakeLog());
    }

    [Fact]
    public void A_drawn_value_is_kept_until_the_next()
    {
        var idle = new RandomInRange(0, 5);
        // The first reading draws the number and keeps it. It has to come before the cast below,
        // so that the copy made there already carries the value.
        var first = idle.Value;
        Assert.Equal(first, idle.Value);
        Assert.Equal(first, (float)idle);
        idle.NextValue();
        Assert.NotEqual(first, idle.Value);

        // Reading a copy leaves the original undrawn.
        var fresh = new RandomInRange(0, 5);
        Assert.NotEqual((float)fresh, (float)fresh);
    }

    [Fact]
    public void Places_by_chance_keep_their_distance()
    {
        var center = new Vector3(10, 3, -5);
        foreach (var likeACrowd in new[] { false, true })
        {
            var places = Enumerable.Range(0, 500).Select(_ => RandomPosition(center, 10, likeACrowd, 4)).ToList();
            Assert.All(places, place => Assert.True(place.Y == 3 && !place.IsInRange(center, 4)));
        }
        // A clear radius of 2 leaves no room in a circle of 1. The answer is then the zero vector,
        // not the center, and one log entry.
        Assert.Equal(Vector3.Zero, RandomPosition(center, 1, clearRadius: 2));
        Assert.Single(TakeLog());

        var points = Enumerable.Range(0, 200).Select(_ => new Rect(0, 0, 10, 6).RandomPosition(2)).ToList();
        // A padding of 2 leaves x from 2 to 8 and y from 2 to 4. The extra 0.01 keeps points on
        // the far edges inside.
        Assert.All(points, point => Assert.True(new Rect(2, 2, 6.01f, 2.01f).Contains(point)));
        // A height of 4 is used up by the padding on both sides, so only y = 2 is left, and that
        // already warns.
        Assert.Equal(2, new Rect(0, 0, 10, 4).RandomPosition(2).Y);
        Assert.Equal("Rect random position padding exceeds rect size!", Assert.Single(TakeLog()).Message);
    }

    [Fact]
    public void Picks_from_nothing_warn()
    {
        Assert.Null(Random((string[]?)null));
        Assert.Null(Random(new List<string>(), out var index));
        Assert.Equal(-1, index);
        Assert.Equal(["Given array for random System.String is null.", "Given list for random System.String is empty."],
            TakeLog().Select(entry => entry.Message));
        // None counts as a value here, and 300 draws are enough to meet them all.
        Assert.Equal(Enum.GetValues<Easing>(), Enumerable.Range(0, 300).Select(_ => RandomEnum<Easing>()).Distinct().Order());
    }

    [Theory]
    [InlineData(5, 150)]
    [InlineData(-5, 100)]
    [InlineData(50, 200)]
    public void Ranges_map(float value, float expected)
    {
        Assert.Equal(expected, RemapRange(value, 0, 10, 100, 200));
        // An empty source range would mean dividing by zero, so it gives the lower end of the
        // target.
        Assert.Equal(100, RemapRange(value, 7, 7, 100, 200));
    }

    [Fact]
    public void The_nearest_come_first()
    {
        var gulls = new[] { 5f, -2, 2, 9 }.Select(x =>
        {
            var gull = new SceneObject($"{x}").Add<Gull>();
            gull.Transform.Position = new(x, 0, 0);
            return gull;
        }).ToList();
        Assert.Equal("-2", ReturnClosest(Vector3.Zero, gulls)!.Name);
        // -2 and 2 are equally near and keep their order in the list.
        Assert.Equal(["-2", "2", "5"], ReturnClosest(Vector3.Zero, gulls, 3).Select(gull => gull.Name));
        Assert.False(ReturnClosest(Vector3.Zero, new List<Gull>()).Exists());
    }

    [Fact]
    public void Colliders_are_taken_over()
    {
        var (buoy, marker) = (new SceneObject("Buoy"), new SceneObject("Marker"));
        var original = buoy.Add<BoxCollider>();
        (original.Center, original.Size) = (new(0, 1, 0), new(2, 4, 2));
        var copy = Assert.IsType<BoxCollider>(CopyCollider(buoy, marker, disableInputCollider: true));
        Assert.Equal((original.Center, original.Size, marker), (copy.Center, copy.Size, copy.SceneObject));
        // Both objects stand at the origin, so the two boxes fill the same space. The ray can only
        // be sure to hit the copy if the original has been disabled.
        Assert.True(Physics.Raycast(new(new(0, 10, 0), -Vector3.UnitY), 20, ~0, out var hit));
        Assert.Same(copy, hit.Collider);
        Assert.Null(CopyCollider(new SceneObject("Bare"), marker));
    }

    sealed class Gull : Component;
}
