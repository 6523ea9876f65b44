using System.Buffers.Binary;
using System.IO.Compression;

namespace Keel;

/// <summary>
/// Files that can be made again, packed. A published game brings them along in a second folder, which is only read; whatever is
/// missing there is made when it is first wanted, and then kept.
/// </summary>
public sealed class Cache(string folder, string? shipped = null)
{
    /// <summary>The format packs nothing more tightly than this.</summary>
    const long MostPackingRatio = 1032;

    /// <summary>The part of the game's own cache that has this name.</summary>
    public static Cache Of(string part) =>
        new(Path.Combine(App.CacheFolder, part), Path.Combine(AppContext.BaseDirectory, "baked", part));

    public bool Has(string name) => File.Exists(PathOf(name));

    public bool TryRead(string name, out byte[] bytes)
    {
        bytes = [];
        var file = PathOf(name);
        if (!File.Exists(file)) return false;
        try
        {
            bytes = Unpack(File.ReadAllBytes(file));
            return true;
        }
        catch (Exception fault) when (fault is InvalidDataException || fault.IsFileFault())
        {
            Log.Info($"{file} is made anew: {fault.Message}");
            return false;
        }
    }

    /// <summary>A full disk costs time at the next start, not the game.</summary>
    /// <param name="replaces">Files like this one that are a day old go:
    /// another version of the game may still use younger ones.</param>
    public void Keep(string name, ReadOnlySpan<byte> bytes, string replaces)
    {
        var file = Path.Combine(folder, name);
        try
        {
            var whole = new MemoryStream();
            using (var packed = new GZipStream(whole, CompressionLevel.Fastest, leaveOpen: true)) packed.Write(bytes);
            Directory.CreateDirectory(folder);
            foreach (var old in Directory.GetFiles(folder, replaces))
                if (File.GetLastWriteTime(old) < Clock.WallTime.AddDays(-1)) File.Delete(old);
            SafeFile.Write(file, whole.GetBuffer().AsSpan(0, (int)whole.Length));
        }
        catch (Exception fault) when (fault.IsFileFault())
        {
            Log.Warning($"{file} can't be kept: {fault.Message}");
        }
    }

    string PathOf(string name) =>
        shipped is not null && Path.Combine(shipped, name) is var file && File.Exists(file) ? file : Path.Combine(folder, name);

    /// <summary>A packed file ends with the length of what it holds, so nothing has to grow and be copied.</summary>
    static byte[] Unpack(byte[] file)
    {
        var length = file.Length < sizeof(int) ? -1 : BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(^sizeof(int)));
        if (length < 0 || length > file.Length * MostPackingRatio) throw new InvalidDataException("Its length can't be right");
        var bytes = new byte[length];
        using var packed = new GZipStream(new MemoryStream(file), CompressionMode.Decompress);
        packed.ReadExactly(bytes);
        // Reading on also compares the checksum.
        return packed.ReadByte() < 0 ? bytes : throw new InvalidDataException("It holds more than it says");
    }
}
