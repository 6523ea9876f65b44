namespace WrackleGame;

/// <summary>Things to draw from, some more likely than others.</summary>
public sealed class WeightedList<T>
{
    [Authored] Entry[] _entries = [];

    public WeightedList() { }

    public WeightedList(params Entry[] entries) => _entries = entries;

    /// <summary>One draw; the progress of the game makes no difference here.</summary>
    public T ReturnRandom(float progress = 0) => WeightedDraw.Pick(_entries, entry => entry.Weight).Object;

    public sealed class Entry
    {
        [Authored] public T Object = default!;
        [Authored] public float Weight;
    }
}
