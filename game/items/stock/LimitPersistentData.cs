namespace WrackleGame;

/// <summary>The production limits in a save.</summary>
[Serializable]
public sealed class LimitPersistentData(ResourceManager resources)
{
    readonly Dictionary<int, int> _limitDictionary =
        resources.ReturnResourceLimits().ToDictionary(limit => limit.Key.GetPersistentIndex(), limit => limit.Value);

    public void Restore(ResourceManager manager)
    {
        var limits = new Dictionary<ItemProperties, int>();
        foreach (var (index, limit) in _limitDictionary)
            if (PersistenceManager.TryReturnPropertiesReference<ItemProperties>(index, out var kind)) limits[kind] = limit;
        manager.RestoreResourceLimits(limits);
    }
}
