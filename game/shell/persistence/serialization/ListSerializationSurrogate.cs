/*
 * Saves a list as its items, their count and a version of 0, and rebuilds it by copying the items
 * alone.
 */
namespace WrackleGame;

sealed class ListSerializationSurrogate<T> : ISerializationSurrogate
{
    public Type Type => typeof(List<T>);

    public (string Name, Type Type)[] Members { get; } =
        [("_items", typeof(T[])), ("_size", typeof(int)), ("_version", typeof(int))];

    public object?[] Take(object value)
    {
        var list = (List<T>)value;
        return [list.ToArray(), list.Count, 0];
    }

    public object Build(object?[] members) => new List<T>((T[])members[0]!);
}
