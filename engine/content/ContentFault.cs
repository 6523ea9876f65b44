using System.Collections.Concurrent;

namespace Keel;

/// <summary>A mistake in authored data, with the place where it is to be mended.</summary>
public readonly record struct ContentFault(string File, int Line, int Column, string Message) : IComparable<ContentFault>
{
    public int CompareTo(ContentFault other)
    {
        var byFile = string.CompareOrdinal(File, other.File);
        if (byFile != 0) return byFile;
        return Line != other.Line ? Line.CompareTo(other.Line) : Column.CompareTo(other.Column);
    }

    public override string ToString() => $"{File}({Line},{Column}): {Message}";
}

/// <summary>Authored data can't be used: says every fault of every file.</summary>
public sealed class ContentException(IReadOnlyList<ContentFault> faults) : Exception(string.Join('\n', faults))
{
    public IReadOnlyList<ContentFault> Faults => faults;
}

/// <summary>Collects faults from all threads that read.</summary>
sealed class ContentFaults
{
    readonly ConcurrentDictionary<ContentFault, byte> _found = [];

    public bool Any => !_found.IsEmpty;

    public void Add(ContentNode at, string message) => Add(new(at.File, at.Line, at.Column, message));

    // What several templates take from one base is reported once.
    public void Add(ContentFault fault) => _found.TryAdd(fault, 0);

    public IReadOnlyList<ContentFault> Sorted() => [.. _found.Keys.Order()];
}
