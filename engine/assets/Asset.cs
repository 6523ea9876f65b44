namespace Keel;

/// <summary>
/// A shared authored object, compared by identity. Its authored fields are read-only in play; what must change works on a
/// <see cref="Copy{T}"/>.
/// </summary>
public abstract class Asset
{
    /// <summary>The id under which content refers to it.</summary>
    public string Name { get; internal set; } = "";

    /// <summary>Fixed for good: saves refer to it.</summary>
    public Guid Guid { get; internal set; }

    /// <summary>The asset of which this is a run-time copy.</summary>
    public Asset? Original { get; private set; }

    protected internal virtual void OnLoaded() { }

    protected internal virtual void OnUnloaded() { }

    internal static T Copy<T>(T original) where T : Asset
    {
        var copy = (T)Activator.CreateInstance(original.GetType(), nonPublic: true)!;
        ObjectCopier.CopyFields(original, copy);
        copy.Name = original.Name;
        copy.Guid = original.Guid;
        copy.Original = original.Original ?? original;
        return copy;
    }

    public override string ToString() => Name;
}

public static class AssetCopies
{
    /// <summary>An instance of its own for run-time changes; it remembers its original.</summary>
    public static T Copy<T>(this T original) where T : Asset
    {
        var copy = Asset.Copy(original);
        copy.OnLoaded();
        return copy;
    }
}
