/*
 * Lets lists, dictionaries and key-value pairs pass through a save as fixed rows of named members.
 * Take returns its values in the order of Members and Build picks them out by the same positions,
 * so the three must change together. SaveTypeBinder closes these generic classes over the
 * arguments of an admitted collection type.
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
        // The array is cut to the count, so spare capacity stays out: 3 items in room for 4 give 3
        // items, 3 and 0.
        return [list.ToArray(), list.Count, 0];
    }

    public object Build(object?[] members) => new List<T>((T[])members[0]!);
}

sealed class DictionarySerializationSurrogate<TKey, TValue> : ISerializationSurrogate where TKey : notnull
{
    public Type Type => typeof(Dictionary<TKey, TValue>);

    public (string Name, Type Type)[] Members { get; } =
        [("Version", typeof(int)), ("HashSize", typeof(int)), ("KeyValuePairs", typeof(KeyValuePair<TKey, TValue>[]))];

    public object?[] Take(object value)
    {
        var map = (Dictionary<TKey, TValue>)value;
        return [0, map.Count, map.ToArray()];
    }

    /// <summary>
    /// The pairs alone decide the result, and a key that occurs twice among them throws.
    /// </summary>
    public object Build(object?[] members) => new Dictionary<TKey, TValue>((KeyValuePair<TKey, TValue>[])members[2]!);
}

sealed class PairSerializationSurrogate<TKey, TValue> : ISerializationSurrogate
{
    public Type Type => typeof(KeyValuePair<TKey, TValue>);
    public (string Name, Type Type)[] Members { get; } = [("key", typeof(TKey)), ("value", typeof(TValue))];

    public object?[] Take(object value)
    {
        var pair = (KeyValuePair<TKey, TValue>)value;
        return [pair.Key, pair.Value];
    }

    public object Build(object?[] members) => new KeyValuePair<TKey, TValue>((TKey)members[0]!, (TValue)members[1]!);
}
