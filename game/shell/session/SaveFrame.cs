using System.Buffers.Binary;
using System.IO.Compression;
using System.Security.Cryptography;

namespace WrackleGame;

/// <summary>
/// The outer form of a save file: a short head, the facts that lists of saves show, and the packed world.
/// The head holds the lengths and a hash of each part, so that saves are listed without unpacking the world
/// and every damage is found before anything is built from it.
/// </summary>
public sealed class SaveFrame
{
    /// <summary>Far more than the largest town needs: what is larger is refused before it is read.</summary>
    public const int LargestFile = 1 << 27;

    const uint Mark = 0x1A56534B; // "KSV" and an end-of-text sign, as it lies in the file.
    const int Version = 1;
    const int HashLength = 32;
    const int HeadLength = 5 * sizeof(int) + 2 * HashLength;
    const int LongestMetadata = 1 << 20;

    // A late town is a megabyte and packs to a third. A world that claims to grow beyond both was made to fill the memory, of
    // which its objects take many times its size.
    const int LargeWorld = 1 << 24;
    const int HighestPacking = 8;

    readonly byte[] _head;
    readonly int _worldLength, _unpackedLength;

    SaveFrame(byte[] head, byte[] metadata)
    {
        _head = head;
        Metadata = metadata;
        _worldLength = ReadNumber(head, 3);
        _unpackedLength = ReadNumber(head, 4);
        if (_worldLength < 0 || _unpackedLength < 0) throw Damaged();
        if (_unpackedLength > Math.Max(LargeWorld, HighestPacking * (long)_worldLength)) throw Damaged();
        if (!HashOf(head.AsSpan(0, 5 * sizeof(int)), metadata).SequenceEqual(head.AsSpan(5 * sizeof(int), HashLength)))
            throw Damaged();
    }

    /// <summary>Empty for a bare world, as reports carry it.</summary>
    public byte[] Metadata { get; }

    public static byte[] Pack(byte[] metadata, byte[] world)
    {
        using var file = new MemoryStream();
        file.SetLength(HeadLength);
        file.Position = HeadLength;
        file.Write(metadata);
        using (var packing = new BrotliStream(file, CompressionLevel.Fastest, leaveOpen: true)) packing.Write(world);

        var packed = file.ToArray();
        var head = packed.AsSpan(0, HeadLength);
        BinaryPrimitives.WriteUInt32LittleEndian(head, Mark);
        WriteNumber(head, 1, Version);
        WriteNumber(head, 2, metadata.Length);
        WriteNumber(head, 3, packed.Length - HeadLength - metadata.Length);
        WriteNumber(head, 4, world.Length);
        HashOf(head[..(5 * sizeof(int))], metadata).CopyTo(head[(5 * sizeof(int))..]);
        SHA256.HashData(packed.AsSpan(HeadLength + metadata.Length)).CopyTo(head[^HashLength..]);
        return packed;
    }

    /// <summary>Reads the head and the metadata alone: they are sound, whatever became of the rest.</summary>
    public static SaveFrame Open(Stream file)
    {
        if (file.Length > LargestFile) throw Damaged();
        var head = new byte[HeadLength];
        if (file.ReadAtLeast(head, HeadLength, throwOnEndOfStream: false) < HeadLength) throw Damaged();
        // A power cut leaves a file of the right length that was never filled.
        if (!head.AsSpan().ContainsAnyExcept((byte)0)) throw Damaged();
        if (BinaryPrimitives.ReadUInt32LittleEndian(head) != Mark) throw new SaveUnreadableException(SaveProblem.Foreign);
        if (ReadNumber(head, 1) > Version) throw new SaveUnreadableException(SaveProblem.TooNew);
        if (ReadNumber(head, 2) is < 0 or > LongestMetadata) throw Damaged();

        var metadata = new byte[ReadNumber(head, 2)];
        if (file.ReadAtLeast(metadata, metadata.Length, throwOnEndOfStream: false) < metadata.Length) throw Damaged();
        return new(head, metadata);
    }

    /// <summary>Sees whether the rest is all there.</summary>
    public void CheckLength(long fileLength)
    {
        if (fileLength != HeadLength + Metadata.Length + (long)_worldLength) throw Damaged();
    }

    /// <summary>Compares the rest of a file that was just opened with its hash.</summary>
    public void CheckWorld(Stream file)
    {
        if (!SHA256.HashData(file).AsSpan().SequenceEqual(_head.AsSpan(HeadLength - HashLength))) throw Damaged();
    }

    /// <summary>The world's bytes out of the whole file's. Nothing is unpacked before the hash is right.</summary>
    public byte[] UnpackWorld(byte[] file)
    {
        CheckLength(file.Length);
        var packed = file.AsSpan(HeadLength + Metadata.Length, _worldLength);
        if (!SHA256.HashData(packed).AsSpan().SequenceEqual(_head.AsSpan(HeadLength - HashLength))) throw Damaged();

        var world = new byte[_unpackedLength];
        using var unpacking = new BrotliStream(
            new MemoryStream(file, HeadLength + Metadata.Length, _worldLength, writable: false), CompressionMode.Decompress);
        if (unpacking.ReadAtLeast(world, world.Length, throwOnEndOfStream: false) < world.Length || unpacking.ReadByte() >= 0)
            throw Damaged();
        return world;
    }

    static byte[] HashOf(ReadOnlySpan<byte> lengths, byte[] metadata) => SHA256.HashData([.. lengths, .. metadata]);

    static int ReadNumber(ReadOnlySpan<byte> head, int index) =>
        BinaryPrimitives.ReadInt32LittleEndian(head[(index * sizeof(int))..]);

    static void WriteNumber(Span<byte> head, int index, int value) =>
        BinaryPrimitives.WriteInt32LittleEndian(head[(index * sizeof(int))..], value);

    static SaveUnreadableException Damaged() => new(SaveProblem.Damaged);
}
