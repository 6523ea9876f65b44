/*
 * Saves a dictionary as a version of 0, its count and an array of its pairs. Build uses the pairs
 * alone, so the map comes back with the default comparer.
 */
namespace WrackleGame;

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

    public object Build(object?[] members) => new Dictionary<TKey, TValue>((KeyValuePair<TKey, TValue>[])members[2]!);
}
