using System.Runtime.InteropServices;

namespace Keel;

/// <summary>Replaces files so that a crash, a kill or a full disk leaves the old one or the new one, always whole.</summary>
public static partial class SafeFile
{
    const string Unfinished = ".tmp";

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
            File.Move(fresh, path, overwrite: true);
        }
        catch
        {
            File.Delete(fresh);
            throw;
        }
        SyncFolder(folder);
    }

    /// <summary>Removes what killed writes left behind. A day's grace spares the writes of another running game.</summary>
    public static void RemoveLeftovers(string folder)
    {
        if (!Directory.Exists(folder)) return;
        foreach (var path in Directory.EnumerateFiles(folder, "*" + Unfinished))
            if (File.GetLastWriteTime(path) < Clock.WallTime.AddDays(-1))
                File.Delete(path);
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
