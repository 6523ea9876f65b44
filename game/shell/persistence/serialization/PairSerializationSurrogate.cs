/*
 * Saves a key-value pair as two members. Build casts them by position, so null throws where the
 * key or value is a non-nullable value type.
 */
namespace WrackleGame;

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
