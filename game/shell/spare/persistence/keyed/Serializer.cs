/*
 * Turns an object into bytes and back, leaving the content to the root's own Serialize and
 * Deserialize. The overloads for byte arrays and files only provide a stream; those that take a
 * Stream do the work.
 */
using System.Text;

namespace WrackleGame;

public sealed class Serializer(SerializableBase root)
{
    public byte[] Serialize()
    {
        using var stream = new MemoryStream();
        Serialize(stream);
        return stream.ToArray();
    }

    public void Serialize(Stream stream)
    {
        // Disposing the writer flushes it, while leaveOpen keeps the stream usable for its owner.
        using var writer = new BinaryWriter(stream, Encoding.UTF8, leaveOpen: true);
        root.Serialize(writer);
    }
}

public sealed class Deserializer<T> where T : SerializableBase, new()
{
    /// <summary>What was read last.</summary>
    public T? Root { get; private set; }

    public void Deserialize(Stream stream)
    {
        using var reader = new BinaryReader(stream, Encoding.UTF8, leaveOpen: true);
        // Set before reading: if that throws, Root is the new, perhaps half filled object and no
        // longer the previous one.
        Root = new();
        Root.Deserialize(reader, isRoot: true);
    }

    public T? Deserialize(byte[] bytes)
    {
        using var stream = new MemoryStream(bytes, writable: false);
        Deserialize(stream);
        return Root;
    }

    public T? Deserialize(string filename)
    {
        using var stream = File.OpenRead(filename);
        Deserialize(stream);
        return Root;
    }
}
