using System.Runtime.InteropServices;

namespace Keel;

/// <summary>Replaces files so that a crash, a kill or a full disk leaves the old one or the new one, always whole.</summary>
public static partial class SafeFile
{
    const string Unfinished = ".tmp";

    /// <summary>The name of the file, 32 digits of its own, the ending.</summary>
    static readonly string AnyUnfinished = $"*.{new string('?', 32)}{Unfinished}";

    /// <summary>Throws when the file can't be written; the old one is then untouched.</summary>
    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        var folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        Directory.CreateDirectory(folder);
        var fresh = $"{path}.{Guid.NewGuid():N}{Unfinished}";
        try
        {
            using (var file = File.OpenHandle(fresh, FileMode.CreateNew, FileAccess.Write, FileShare.None))
            {
                RandomAccess.Write(file, bytes, 0);
                RandomAccess.FlushToDisk(file);
            }
            UnreadFiles.MakeWayFor(path);
            File.Move(fresh, path, overwrite: true);
        }
        catch
        {
            TryDelete(fresh);
            throw;
        }
        SyncFolder(folder);
    }

    /// <summary>What killed writes left behind, or another running game is writing now.</summary>
    public static IEnumerable<string> FindLeftovers(string folder) =>
        Directory.Exists(folder) ? Directory.EnumerateFiles(folder, AnyUnfinished) : [];

    /// <summary>Only for who knows that nobody writes there now.</summary>
    public static void RemoveLeftovers(string folder)
    {
        try
        {
            foreach (var path in FindLeftovers(folder)) TryDelete(path);
        }
        catch (Exception error) when (error.IsFileFault()) { Log.Info($"'{folder}' stays as it is: {error.Message}"); }
    }

    /// <summary>
    /// Opens a regular file. A pipe or a device, whose opening may wait for ever, has no length and reads as empty.
    /// </summary>
    public static Stream OpenRead(string path)
    {
        var file = new FileInfo(path);
        if (file.ResolveLinkTarget(returnFinalTarget: true) is FileInfo target) file = target;
        return file.Length > 0 ? file.OpenRead() : new MemoryStream([]);
    }

    /// <summary>All of a regular file; one that is too large is refused before it takes any memory.</summary>
    public static byte[] Read(string path, int mostBytes)
    {
        using var file = OpenRead(path);
        if (file.Length > mostBytes) throw new IOException($"'{path}' is larger than {mostBytes} bytes");
        var bytes = new byte[file.Length];
        file.ReadExactly(bytes);
        return bytes;
    }

    public static void TryDelete(string path)
    {
        try { File.Delete(path); }
        catch (Exception error) when (error.IsFileFault()) { Log.Info($"'{path}' stays: {error.Message}"); }
    }

    // On Unix the new name itself reaches the disk only with its folder.
    static void SyncFolder(string folder)
    {
        if (OperatingSystem.IsWindows()) return;
        var handle = Open(folder, 0);
        if (handle < 0) return;
        _ = Sync(handle);
        _ = Close(handle);
    }

    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Open(string path, int flags);

    [LibraryImport("libc", EntryPoint = "fsync")]
    private static partial int Sync(int handle);

    [LibraryImport("libc", EntryPoint = "close")]
    private static partial int Close(int handle);
}
