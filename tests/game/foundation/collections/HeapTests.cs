/*
 * Checks the two heaps, the stable sort and the object pool. The heaps hand out the greatest item
 * by CompareTo, and Empty drains one so that the whole order can be compared.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class HeapTests
{
    sealed class Node(int priority) : IHeapItem<Node>
    {
        public int Priority = priority;

        public override int CompareTo(Node other) => Priority.CompareTo(other.Priority);
    }

    static List<int> Empty(Heap<Node> heap)
    {
        var order = new List<int>();
        while (heap.Count > 0) order.Add(heap.RemoveFirst().Priority);
        return order;
    }

    [Fact]
    public void The_greatest_comes_first_whatever_is_added_raised_and_removed()
    {
        var dice = new Dice(3);
        for (var round = 0; round < 50; round++)
        {
            // The capacity of 2 is far too small for 60 nodes, so the heap has to grow.
            var heap = new Heap<Node>(2);
            var nodes = Enumerable.Range(0, 60).Select(_ => new Node(dice.Range(0, 100))).ToList();
            nodes.ForEach(heap.Add);
            for (var i = 0; i < 20; i++)
            {
                heap.Remove(nodes[i]);
                // A second removal of the same node must do nothing. The first 20 nodes leave and
                // the last 20 are raised, so 40 remain.
                heap.Remove(nodes[i]);
                nodes[^(i + 1)].Priority += dice.Range(0, 50);
                // A changed priority takes effect in the heap only once UpdateItem has moved the
                // node.
                heap.UpdateItem(nodes[^(i + 1)]);
            }
            Assert.Equal(40, heap.Count);
            for (var i = 0; i < heap.Count; i++) Assert.Equal(i, heap.Items[i].HeapIndex);
            Assert.Equal(nodes.Skip(20).Select(node => node.Priority).OrderDescending(), Empty(heap));
        }
    }

    [Fact]
    public void An_item_that_fills_a_gap_in_another_branch_can_rise()
    {
        var heap = new Heap<Node>(8);
        // Added in this order, 9 lies under 10, and 70 comes last under 90. Removing 9 puts 70 in
        // its place, where it is greater than its new parent 10 and must move up.
        Node[] nodes = [new(100), new(10), new(90), new(9), new(8), new(80), new(70)];
        foreach (var node in nodes) heap.Add(node);
        heap.Remove(nodes[3]);
        Assert.Equal([100, 90, 80, 70, 10, 8], Empty(heap));
    }

    [Fact]
    public void Equal_items_keep_their_order()
    {
        List<(int Key, char Name)> list = [(2, 'a'), (1, 'b'), (2, 'c'), (1, 'd')];
        Sorting.SlowSort(list, (x, y) => x.Key.CompareTo(y.Key));
        // Equal keys stay in their first order: b before d, then a before c.
        Assert.Equal("bdac", string.Concat(list.Select(item => item.Name)));
    }

    [Fact]
    public void A_pool_never_makes_more_than_it_may()
    {
        var made = 0;
        // Several threads may make items at once, hence the interlocked count.
        var pool = new ObjectPool<object>(() => { Interlocked.Increment(ref made); return new(); }, capacity: 3);
        Parallel.For(0, 2000, _ =>
        {
            if (pool.TryGet(out var item)) pool.Return(item);
        });
        Assert.InRange(made, 1, 3);
        // Draining without returning brings the count to exactly 3. After that, a returned object
        // makes the pool usable again, even one it didn't make.
        while (pool.TryGet(out _)) { }
        Assert.Equal((3, false), (made, pool.CanGet()));
        pool.Return(new());
        Assert.True(pool.CanGet());
    }

    sealed class Shortest : HeapItem<string>
    {
        /// <summary>
        /// Positive when this word is the shorter one, so the shortest ranks greatest and comes out
        /// first.
        /// </summary>
        public override int CompareTo(string other) => other.Length - Reference.Length;
    }

    [Fact]
    public void Plain_values_are_found_again_and_come_out_in_order()
    {
        var heap = new Heap2<Shortest, string>(0);
        foreach (var word in new[] { "plank", "oar", "anchor", "rope" }) heap.Add(word);
        // The heap wraps each plain value, and removal goes by the wrapper found here.
        Assert.True(heap.TryReturnExistingHeapItem("rope", out var rope));
        heap.Remove(rope);
        Assert.False(heap.Contains("rope") || heap.Contains(rope));
        Assert.Equal(["oar", "plank", "anchor"], Enumerable.Range(0, 3).Select(_ => heap.RemoveFirst().Reference));
    }
}
