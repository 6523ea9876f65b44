namespace WrackleGame;

/// <summary>
/// An extension in a save. On loading come Restore and RestoreData, and RestoreReferences once all things exist.
/// </summary>
public interface IBuildableExtendablePersistentData
{
    void Restore() { }

    /// <summary>Finds its extension on the restored building and gives it its values.</summary>
    void RestoreData(Buildable buildable);

    void RestoreReferences() { }

    void PopulateReferences() { }
}

/// <summary>The record of an extension that other records can refer to.</summary>
[Serializable]
public abstract class BuildableExtendablePersistentData<T>(T extension) : PersistentReference<T>(extension),
    IBuildableExtendablePersistentData where T : class, IPersistentReference
{
    public virtual void RestoreData(Buildable buildable) => Instance = buildable.ReturnExtendable<T>();

    public virtual void RestoreReferences() { }

    public virtual void PopulateReferences() { }
}
