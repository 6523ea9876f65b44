namespace WrackleGame;

/// <summary>Turns a graph of save records into bytes and back. Holds no state of a call, so any thread may use it.</summary>
sealed class SaveFormatter(params Type[] roots)
{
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
        return new GraphReader(Binder).Read(stream);
    }
}
