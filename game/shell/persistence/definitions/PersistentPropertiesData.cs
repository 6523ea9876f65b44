using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// The definitions that a save names. Records hold positions in this list; it only ever grows, so that a definition keeps
/// its position through all saves of one town.
/// </summary>
[Serializable]
public sealed class PersistentPropertiesData
{
    readonly List<string> _persistentPropertiesGuids = [];

    [NonSerialized] PersistentPropertiesReferences _properties;
    [NonSerialized] Dictionary<PersistentProperties, int> _known = [];

    public PersistentPropertiesData(PersistentPropertiesReferences properties) => _properties = properties;

    /// <summary>What a save keeps: the worker writes it while the game goes on adding.</summary>
    public PersistentPropertiesData Copy()
    {
        var copy = new PersistentPropertiesData(_properties);
        copy._persistentPropertiesGuids.AddRange(_persistentPropertiesGuids);
        return copy;
    }

    public void Restore(PersistentPropertiesReferences properties)
    {
        _properties = properties;
        _known = [];
    }

    /// <summary>The definition's position, a new one when needed; -1 when content doesn't know it.</summary>
    public int PersistReference(PersistentProperties? definition)
    {
        if (TryReturnPersistedIndex(definition, out var index)) return index;
        if (!_properties.TryReturnGuid(definition, out var guid)) return -1;
        _persistentPropertiesGuids.Add(guid);
        return _known[definition!] = _persistentPropertiesGuids.Count - 1;
    }

    public bool TryReturnPersistedIndex(PersistentProperties? definition, out int index)
    {
        index = -1;
        if (definition is null) return false;
        if (_known.TryGetValue(definition, out index)) return true;
        index = _properties.TryReturnGuid(definition, out var guid) ? _persistentPropertiesGuids.IndexOf(guid) : -1;
        if (index >= 0) _known[definition] = index;
        return index >= 0;
    }

    public bool TryReturnReference<T>(int index, [NotNullWhen(true)] out T? definition) where T : PersistentProperties
    {
        definition = null;
        return index >= 0 && index < _persistentPropertiesGuids.Count
            && _properties.TryReturnReference(_persistentPropertiesGuids[index], out definition);
    }
}
