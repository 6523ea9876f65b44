/*
 * Checks the helpers for lists and queues at their edges: indices outside the range, empty and
 * null lists, duplicates, and how many dice rolls a pick uses up. It also checks that a
 * ManagedDictionary is emptied by a change of scene.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class ExtensionsTests : HeadlessTest
{
    static readonly string[] Three = ["a", "b", "c"];

    /// <summary>
    /// Wrapping counts round the three items: -4 lands on index 2, which is c, and 7 on index 1,
    /// which is b. Clamping takes the nearest end.
    /// </summary>
    [Theory]
    [InlineData(3, "a", "c")]
    [InlineData(-1, "c", "a")]
    [InlineData(-4, "c", "a")]
    [InlineData(7, "b", "c")]
    public void Indices_outside_wrap_or_stay_at_the_ends(int index, string wrapped, string clamped)
    {
        Assert.Equal((wrapped, clamped), (Three.GetValueWrapped(index), Three.GetValueClamped(index)));
        Assert.False(Three.TryGetValueAtIndex(index, out _));
        // An empty list has no item to wrap to, so it throws.
        Assert.Throws<ArgumentException>(() => Array.Empty<string>().GetValueWrapped(index));
    }

    [Fact]
    public void Steps_stay_within_the_list()
    {
        // Stepping stops at the ends and doesn't wrap; an empty list gives -1.
        Assert.Equal((2, 2, -1), (Three.GetNextIndex(1), Three.GetNextIndex(2), Array.Empty<string>().GetNextIndex(0)));
        Assert.Equal((0, 1), (Three.GetPreviousIndex(0), Three.GetPreviousIndex(2)));
    }

    [Fact]
    public void Only_new_items_join_and_every_equal_one_leaves_a_queue()
    {
        List<int> list = [1];
        // True means that something was added. The second 2 is left out because the first has
        // joined by then.
        Assert.True(list.AddUniqueRange([2, 1, 2]));
        Assert.False(list.AddUniqueRange([2, 1]));
        Assert.Equal([1, 2], list);

        var queue = new Queue<string>(["x", "a", "x", "b"]);
        Assert.True(queue.Remove("x"));
        Assert.False(queue.Remove("x"));
        Assert.Equal(["a", "b"], queue);
    }

    /// <summary>
    /// Null counts as equal to an empty list, but not to one with items.
    /// </summary>
    [Theory]
    [InlineData(null, new int[0], true)]
    [InlineData(null, new[] { 1 }, false)]
    [InlineData(new[] { 1, 2 }, new[] { 1, 2 }, true)]
    [InlineData(new[] { 1, 2 }, new[] { 1, 2, 3 }, false)]
    [InlineData(new[] { 1, 2 }, new[] { 1, 3 }, false)]
    public void Lists_are_equal_item_by_item(int[]? a, int[]? b, bool equal) => Assert.Equal(equal, a.IsEqual(b));

    [Fact]
    public void Picks_roll_the_dice_exactly_as_often_as_worlds_expect()
    {
        // Notes the dice state that the pick leaves, then starts from the same seed and counts
        // single rolls until that state comes up again. The pick must draw from Dice.Shared.
        int Rolls(Action pick)
        {
            Dice.Shared.Seed = 5;
            pick();
            var reached = Dice.Shared.State;
            Dice.Shared.Seed = 5;
            for (var rolls = 0; ; rolls++)
            {
                if (Dice.Shared.State == reached) return rolls;
                Dice.Shared.Next();
            }
        }
        Assert.Equal(0, Rolls(() => Assert.False(Array.Empty<string>().TryGetRandom(out _, out _))));
        // Even a choice of one costs a roll, while an empty list costs none. A change here would
        // shift the later rolls of a seeded world.
        Assert.Equal(1, Rolls(() => Assert.True(new[] { "only" }.TryGetRandom(out _))));
        List<int> cards = [.. Enumerable.Range(0, 52)];
        Assert.Equal(52, Rolls(() => cards.Shuffle()));
        Assert.NotEqual(Enumerable.Range(0, 52), cards);
        Assert.Equal(Enumerable.Range(0, 52), cards.Order());
    }

    /// <summary>
    /// Static, so it outlives the scene; only its contents are tied to it.
    /// </summary>
    static readonly ManagedDictionary<ushort, string> Names = new();

    [Fact]
    public void Managed_tables_end_with_their_scene()
    {
        Names.Get()[3] = "Ada";
        Assert.Single(Names.Get());
        Scenes.Load("Next", new Template("Next"));
        Assert.Empty(Names.Get());
    }
}
