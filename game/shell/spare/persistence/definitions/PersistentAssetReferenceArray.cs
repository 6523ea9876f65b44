using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>An authored list whose positions saves use: entries are only ever added at its end.</summary>
public class PersistentAssetReferenceArray<T> where T : Asset
{
    [Authored] T[] _references = [];

    public int ReturnReferenceIndex(T? asset) => Array.IndexOf(_references, asset);

    public bool TryReturnReferenceIndex(T? asset, out int index) => (index = ReturnReferenceIndex(asset)) >= 0;

    public T? ReturnReference(int index) => index >= 0 && index < _references.Length ? _references[index] : null;

    public bool TryReturnReference(int index, [NotNullWhen(true)] out T? asset) => (asset = ReturnReference(index)) is not null;
}
