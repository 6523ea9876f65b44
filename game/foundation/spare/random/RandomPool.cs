namespace WrackleGame;

/// <summary>Hands out every item once, in random order, before it shuffles them again.</summary>
public sealed class RandomPool<T>(IReadOnlyList<T> items)
{
    readonly List<T> _left = [];

    /// <summary>The next item. There must be one.</summary>
    public T Return()
    {
        if (_left.Count == 0) ShufflePool();
        var item = _left[0];
        _left.RemoveAt(0);
        return item;
    }

    /// <summary>Starts over with the items that are there now.</summary>
    public void ShufflePool()
    {
        _left.Clear();
        _left.AddRange(items);
        _left.Shuffle();
    }
}
