/*
 * Translates between definitions and the numbers that records store for them. The static methods
 * find the manager of the game scene through Current and then ask its table, so callers need no
 * manager at hand, but get an exception when there is none.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>How records name definitions: by their position in the save's own table.</summary>
public partial class PersistenceManager
{
    PersistentPropertiesReferences _references = new([]);

    PersistentPropertiesData Definitions => _persistentProperties
        ?? throw new NotSupportedException("Definitions have no numbers before the town is new or restored");

    static PersistenceManager Current => GameManager.PersistenceManager.OrNull()
        ?? throw new NotSupportedException("Definitions have numbers only in the game scene");

    public static int ReturnPropertiesIndex(PersistentProperties definition) => Current.Definitions.PersistReference(definition);

    /// <summary>None when no definition has a number.</summary>
    public static int[]? ReturnPropertiesIndexArray<T>(IEnumerable<T> definitions) where T : PersistentProperties =>
        ReturnPropertiesIndexList(definitions)?.ToArray();

    /// <inheritdoc cref="ReturnPropertiesIndexArray"/>
    public static List<int>? ReturnPropertiesIndexList<T>(IEnumerable<T> definitions) where T : PersistentProperties
    {
        // Fetched before the loop, so a missing table throws even for an empty list.
        var table = Current.Definitions;
        var indices = new List<int>();
        foreach (var definition in definitions)
        {
            var index = table.PersistReference(definition);
            // A negative index means no number. Such a definition is logged and left out, so
            // indices of 4, -1 and 7 give [4, 7], and positions needn't match those of the input.
            if (index >= 0) indices.Add(index);
            else Log.Exception(new PersistenceException($"Unable to persist reference to '{definition}'"));
        }
        return indices.Count > 0 ? indices : null;
    }

    /// <summary>
    /// False is for an index that the table can't resolve; a table that isn't there yet throws
    /// instead.
    /// </summary>
    public static bool TryReturnPropertiesReference<T>(int index, [NotNullWhen(true)] out T? definition)
        where T : PersistentProperties => Current.Definitions.TryReturnReference(index, out definition);

    /// <summary>
    /// Asks _references and not the table, so it works before Definitions does.
    /// </summary>
    public static void PopulateReferences<T>(PersistentProperties.Types type, List<T> references)
        where T : PersistentProperties =>
        Current._references.PopulateReferences(type, references);
}
