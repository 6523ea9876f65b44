using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public static class PersistenceExtensions
{
    /// <summary>Some persistable objects are components, which can be destroyed, and some are not.</summary>
    public static bool IsPresent([NotNullWhen(true)] this IPersistentReference? target) =>
        target is IAlive component ? component.Exists() : target is not null;

    public static bool IsNull<T>([NotNullWhen(false)] this PersistentReference<T>.Reference? reference)
        where T : class, IPersistentReference => reference is null || reference.PersistentIndex < 0;

    public static bool TryReturn<T>(this PersistentReference<T>.Reference? reference, [NotNullWhen(true)] out T? instance)
        where T : class, IPersistentReference
    {
        instance = null;
        return reference is not null && reference.TryReturnInstance(out instance);
    }
}

/// <summary>Lists of live objects as arrays of their numbers.</summary>
public static class PersistenceHelper
{
    /// <summary>Once all of them were captured.</summary>
    public static int[] ReturnPersistentReferenceIndices<T>(IReadOnlyList<T>? references) where T : IPersistentReference =>
        references is null ? [] : [.. references.Select(reference => reference.PersistentIndex)];

    /// <summary>Once all of them were made again. Those that weren't are left out.</summary>
    public static List<T> ReturnRestored<T>(int[]? indices) where T : class, IPersistentReference
    {
        var restored = new List<T>(indices?.Length ?? 0);
        foreach (var index in indices ?? [])
            if (PersistentReference<T>.TryReturnReference(index, out var instance)) restored.Add(instance);
        if (restored.Count < (indices?.Length ?? 0))
            Log.Warning($"Persisted {typeof(T).Name.ToLowerInvariant()} count mismatch!");
        return restored;
    }
}
