using System.Collections;

namespace WrackleGame;

/// <summary>A step or requirement of a kind of its own, for authored lists that mix kinds.</summary>
public abstract class PolymorphicPropertyDrawerListItem : Asset;

/// <summary>Authored items of mixed kinds, in order.</summary>
public class PolymorphicPropertyDrawerList<T> where T : PolymorphicPropertyDrawerListItem
{
    [Authored] List<T> _list = [];

    public IReadOnlyList<T> List => _list;

    public int Count => _list.Count;

    public bool IsEmpty => _list.Count == 0;
}

/// <summary>A list that content keeps under a name of its own.</summary>
public abstract class InspectorHidableArrayBase<T> : IReadOnlyList<T>
{
    public abstract IList<T> Array { get; }

    public int Length => Array.Count;

    int IReadOnlyCollection<T>.Count => Array.Count;

    public T this[int index] { get => Array[index]; set => Array[index] = value; }

    public bool IsEmpty() => Array.Count == 0;

    public IEnumerator<T> GetEnumerator() => Array.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
