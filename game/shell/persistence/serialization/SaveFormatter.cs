using System.Runtime;

namespace WrackleGame;

/// <summary>Turns a graph of save records into bytes and back. Holds no state of a call, so any thread may use it.</summary>
sealed class SaveFormatter(params Type[] roots)
{
    const int LargeRead = 1 << 20;
    const long MemoryPerByte = 24;
    const long MostMemory = 1 << 28;

    public SaveTypeBinder Binder { get; } = new(roots);

    public byte[] Serialize(object graph)
    {
        using var stream = new MemoryStream();
        new GraphWriter(Binder, stream).Write(graph);
        return stream.ToArray();
    }

    public object Deserialize(byte[] bytes)
    {
        using var stream = new MemoryStream(bytes, writable: false);
        // Nearly all that a large read makes stays: collecting meanwhile would take longer than the reading.
        var isQuiet = bytes.Length > LargeRead && TryHoldCollections(Math.Min(bytes.Length * MemoryPerByte, MostMemory));
        try { return new GraphReader(Binder).Read(stream); }
        finally
        {
            if (isQuiet) ResumeCollections();
        }
    }

    /// <summary>It only helps: while somebody else holds them, a read goes on as it always would.</summary>
    static bool TryHoldCollections(long memory)
    {
        try { return GC.TryStartNoGCRegion(memory); }
        catch (InvalidOperationException) { return false; }
    }

    static void ResumeCollections()
    {
        try
        {
            if (GCSettings.LatencyMode == GCLatencyMode.NoGCRegion) GC.EndNoGCRegion();
        }
        catch (InvalidOperationException) { /* They have just resumed by themselves, for want of memory. */ }
    }
}
