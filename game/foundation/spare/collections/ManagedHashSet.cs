/*
 * Hands out the set that PerScene holds, which starts empty.
 */
namespace WrackleGame;

/// <inheritdoc cref="ManagedDictionary{TKey, TValue}"/>
public sealed class ManagedHashSet<T>
{
    readonly PerScene<HashSet<T>> _table = new(() => []);

    public HashSet<T> Get() => _table.Value;
}
