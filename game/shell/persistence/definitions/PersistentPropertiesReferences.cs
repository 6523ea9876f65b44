/*
 * Indexes the definitions once, at construction, by GUID and by type. PersistentPropertiesData
 * uses it in both directions: from definition to GUID when saving, and from GUID back to
 * definition when loading.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Every definition that a save can name, by the GUID that its content file fixes.</summary>
public sealed class PersistentPropertiesReferences
{
    readonly Dictionary<string, PersistentProperties> _byGuid = [];
    readonly Dictionary<PersistentProperties.Types, List<PersistentProperties>> _byType = [];

    public PersistentPropertiesReferences(IEnumerable<PersistentProperties> definitions)
    {
        foreach (var definition in definitions)
        {
            // The first definition with a GUID keeps it. A later one is logged and skipped before
            // the type index as well, so neither lookup returns it.
            if (!_byGuid.TryAdd(definition.Guid.ToString("N"), definition))
            {
                Log.Error(
                    $"'{definition}' and '{_byGuid[definition.Guid.ToString("N")]}' have one GUID: saves would mix them up");
                continue;
            }
            var kind = _byType.GetOrCreate(definition.Type);
            kind.Add(definition);
        }
    }

    /// <summary>None for a run-time copy.</summary>
    public bool TryReturnGuid(PersistentProperties? definition, [NotNullWhen(true)] out string? guid)
    {
        guid = definition?.Guid.ToString("N");
        // A copy may carry its original's GUID, so finding the GUID isn't enough: the very same
        // object must be registered under it.
        if (guid is not null && _byGuid.TryGetValue(guid, out var known) && ReferenceEquals(known, definition)) return true;
        guid = null;
        return false;
    }

    /// <summary>
    /// An unknown GUID and a definition of another class than T both give false.
    /// </summary>
    public bool TryReturnReference<T>(string guid, [NotNullWhen(true)] out T? definition) where T : PersistentProperties =>
        (definition = _byGuid.GetValueOrDefault(guid) as T) is not null;

    /// <summary>Appends to the list.</summary>
    public void PopulateReferences<T>(PersistentProperties.Types type, List<T> references) where T : PersistentProperties
    {
        // A type without definitions leaves the list as it was, and entries that aren't a T are
        // left out.
        if (_byType.TryGetValue(type, out var kind)) references.AddRange(kind.OfType<T>());
    }
}
