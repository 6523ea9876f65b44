using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A live object that others refer to within a save.</summary>
public interface IPersistentReference
{
    /// <summary>Its number among the objects of its type in the save or load in progress; -1 outside.</summary>
    int PersistentIndex { get; set; }
}

/// <summary>
/// The base of a live object's save record. Captured records number themselves, restored ones are found by that number,
/// so a record refers to another object without holding it.
/// </summary>
[Serializable]
public abstract partial class PersistentReference<T> where T : class, IPersistentReference
{
    sealed class Registry
    {
        public readonly List<PersistentReference<T>> Records = [];
        public bool IsOpen;
    }

    static readonly PerProcess<Registry> Registered = new(() => new());

    public int PersistentIndex = -1;

    protected PersistentReference(T? reference) => Initialize(reference);

    /// <summary>The live object: captured from it, or made again from this record.</summary>
    [field: NonSerialized]
    public T? Instance { get; set; }

    /// <summary>All records of this type in the save or load in progress.</summary>
    protected static IReadOnlyList<PersistentReference<T>> Records => Registered.Value.Records;

    protected virtual void Initialize(T? reference)
    {
        PersistentIndex = -1;
        // What the town leaves behind makes records too, which stay: they must not keep the whole landmark in memory.
        if (!reference.IsPresent() || !PersistenceLifeCycle.IsCapturing) return;
        Instance = reference;
        var records = Registered.Value.Records;
        PersistentIndex = reference.PersistentIndex = records.Count;
        records.Add(this);
    }

    /// <summary>Overriding records make their live object again, set <see cref="Instance"/> and call this.</summary>
    public virtual void Restore()
    {
        if (PersistentIndex >= 0) Registered.Value.Records.Add(this);
    }

    public static void OnPrePersistenceOperation()
    {
        ClearReferences();
        Registered.Value.IsOpen = true;
    }

    public static void OnPostPersistenceOperation()
    {
        ClearReferences();
        Registered.Value.IsOpen = false;
    }

    static void ClearReferences()
    {
        var records = Registered.Value.Records;
        foreach (var record in records)
        {
            record.PersistentIndex = -1;
            if (record.Instance is { } instance) instance.PersistentIndex = -1;
            record.Instance = null;
        }
        records.Clear();
    }

    public static bool TryReturnReference(int persistentIndex, [NotNullWhen(true)] out T? reference)
    {
        var registry = Registered.Value;
        if (!registry.IsOpen)
            throw new NotSupportedException($"Persistent reference for type '{typeof(T).FullName}' has not been initialized! " +
                "Are you missing a call to OnPreLoad()?");
        reference = null;
        if (persistentIndex < 0) return false;

        var records = registry.Records;
        var record = persistentIndex < records.Count && records[persistentIndex].PersistentIndex == persistentIndex
            ? records[persistentIndex]
            : records.Find(other => other.PersistentIndex == persistentIndex);
        reference = record?.Instance;
        return reference.IsPresent();
    }
}
