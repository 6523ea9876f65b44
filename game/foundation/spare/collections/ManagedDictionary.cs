namespace WrackleGame;

/// <summary>A static table that lives as long as the scene that filled it.</summary>
public sealed class ManagedDictionary<TKey, TValue> where TKey : notnull
{
    readonly PerScene<Dictionary<TKey, TValue>> _table = new(() => []);

    public Dictionary<TKey, TValue> Get() => _table.Value;
}
