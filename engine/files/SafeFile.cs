using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Keel;

/// <summary>Replaces files so that a crash, a kill or a full disk leaves the old one or the new one, always whole.</summary>
public static partial class SafeFile
{
    const string Unfinished = ".tmp";

    /// <summary>The name of the file, 32 digits of its own, the ending.</summary>
    static readonly string AnyUnfinished = $"*.{new string('?', 32)}{Unfinished}";

    const int Interrupted = 4;

    /// <summary>
    /// What file systems answer that don't know fsync: EINVAL, ENOSYS and EOPNOTSUPP, the last two also as a Mac numbers them.
    /// </summary>
    static readonly int[] NothingToSync = [22, 38, 95, 78, 45, 102];

    /// <summary>Throws when the file can't be written; the old one is then untouched.</summary>
    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        var folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        Directory.CreateDirectory(folder);
        var fresh = $"{path}.{Guid.NewGuid():N}{Unfinished}";
        string? unread = null;
        try
        {
            using (var file = File.OpenHandle(fresh, FileMode.CreateNew, FileAccess.Write, FileShare.None))
            {
                RandomAccess.Write(file, bytes, 0);
                FlushToDisk(file);
            }
            unread = UnreadFiles.MakeWayFor(path);
            File.Move(fresh, path, overwrite: true);
        }
        catch
        {
            if (unread is not null) UnreadFiles.PutBack(path, unread);
            TryDelete(fresh);
            throw;
        }
        SyncFolder(folder);
    }

    /// <summary>Whether the player has protected a regular file, or another program holds it.</summary>
    public static bool IsLocked(string path)
    {
        try
        {
            var file = FindTarget(path);
            if (file.IsReadOnly) return true;
            if (file.Length > 0) file.Open(FileMode.Open, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete).Dispose();
            return false;
        }
        catch (Exception error) when (error.IsFileFault()) { return true; }
    }

    /// <summary>Throws when the disk refuses what it had accepted: on Unix .NET's own flush keeps that to itself.</summary>
    public static void FlushToDisk(SafeFileHandle file)
    {
        if (!OperatingSystem.IsWindows()) Sync((int)file.DangerousGetHandle());
        // On a Mac this also empties the drive's own cache.
        if (!OperatingSystem.IsLinux()) RandomAccess.FlushToDisk(file);
    }

    /// <summary>What killed writes left behind, or another running game is writing now.</summary>
    public static IEnumerable<string> FindLeftovers(string folder) =>
        Directory.Exists(folder) ? Directory.EnumerateFiles(folder, AnyUnfinished) : [];

    /// <summary>Only for who knows that nobody writes there now.</summary>
    /// <param name="isWanted">Of the file that was left and the one in whose place it was to go: it goes there now.</param>
    public static void RemoveLeftovers(string folder, Func<string, string, bool>? isWanted = null)
    {
        try
        {
            foreach (var left in FindLeftovers(folder))
            {
                var path = left[..^(AnyUnfinished.Length - 1)];
                if (isWanted?.Invoke(left, path) == true) File.Move(left, path, overwrite: true);
                else TryDelete(left);
            }
        }
        catch (Exception error) when (error.IsFileFault()) { Log.Info($"'{folder}' stays as it is: {error.Message}"); }
    }

    /// <summary>
    /// Opens a regular file. A pipe or a device, whose opening may wait for ever, has no length and reads as empty.
    /// </summary>
    public static Stream OpenRead(string path)
    {
        var file = FindTarget(path);
        return file.Length > 0 ? file.OpenRead() : new MemoryStream([]);
    }

    static FileInfo FindTarget(string path)
    {
        var file = new FileInfo(path);
        return file.ResolveLinkTarget(returnFinalTarget: true) as FileInfo ?? file;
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
        try { Sync(handle); }
        // The new file is there and whole. After a power cut it may be the old one again, as whole.
        catch (IOException error) { Log.Info($"'{folder}' may not be on the disk yet: {error.Message}"); }
        finally { _ = Close(handle); }
    }

    static void Sync(int handle)
    {
        while (SyncNow(handle) < 0)
        {
            var error = Marshal.GetLastPInvokeError();
            if (NothingToSync.Contains(error)) return;
            if (error != Interrupted) throw new IOException(Marshal.GetPInvokeErrorMessage(error), error);
        }
    }

    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Open(string path, int flags);

    [LibraryImport("libc", EntryPoint = "fsync", SetLastError = true)]
    private static partial int SyncNow(int handle);

    [LibraryImport("libc", EntryPoint = "close")]
    private static partial int Close(int handle);
}
