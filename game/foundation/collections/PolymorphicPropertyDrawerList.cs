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
