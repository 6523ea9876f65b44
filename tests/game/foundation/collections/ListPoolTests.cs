/*
 * Checks how lists are lent by a pool and handed back to it, comparing references to see which
 * list comes out.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class ListPoolTests : HeadlessTest
{
    [Fact]
    public void The_list_handed_back_last_is_lent_first_and_keeps_its_room()
    {
        ListPool<int>.List small = ListPool<int>.Get([1, 2]), large = ListPool<int>.Get(16);
        small.Dispose();
        large.Dispose();
        Assert.Same(large, ListPool<int>.Get(4));
        Assert.Equal(16, large.Capacity);
        // Small went back first, so it comes out second, emptied of its 1 and 2 before the 3 goes
        // in.
        Assert.Same(small, ListPool<int>.Get([3]));
        Assert.Equal([3], small);
        Assert.NotSame(small, ListPool<int>.Get());
    }

    [Fact]
    public void Handing_back_twice_lends_it_only_once()
    {
        var list = ListPool<string>.Get();
        list.Dispose();
        ListPool<string>.Add(list);
        Assert.Equal("A PooledList.List that is pooled cannot be pooled again!", Assert.Single(TakeLog()).Message);
        // A list resting in the pool throws on Add, so a reference kept too long can't change what
        // the next borrower gets.
        Assert.Throws<NotSupportedException>(() => list.Add("plank"));
        Assert.NotSame(ListPool<string>.Get(), ListPool<string>.Get());

        ListPool<string>.Add(["a list of its own"]);
        Assert.Equal("Trying to pool a list that is not poolable. This is a memory leak!", Assert.Single(TakeLog()).Message);
    }
}
