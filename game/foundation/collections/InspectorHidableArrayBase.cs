using System.Collections;

namespace WrackleGame;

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
