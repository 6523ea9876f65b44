using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Keel;

/// <summary>Replaces files so that a crash, a kill or a full disk leaves the old one or the new one, always whole.</summary>
public static partial class SafeFile
{
    const string Unfinished = ".tmp";

    /// <summary>The name of the file, 32 digits of its own, the ending.</summary>
    static readonly string AnyUnfinished = $"*.{new string('?', 32)}{Unfinished}";

    const int MostTries = 20, MillisecondsBetweenTries = 50;

    /// <summary>Settings that another program kept from being read. They are sound, and wait for the next start.</summary>
    static readonly PerProcess<ConcurrentDictionary<string, Exception>> Unread = new(() => []);

    const int Interrupted = 4;

    /// <summary>
    /// What file systems answer that don't know fsync: EINVAL, ENOSYS and EOPNOTSUPP, the last two also as a Mac numbers them.
    /// </summary>
    static readonly int[] NothingToSync = [22, 38, 95, 78, 45, 102];

    /// <summary>Writes a file anew. Throws when that fails; the old one is then untouched.</summary>
    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        if (Unread.Value.TryGetValue(path, out var fault)) throw new IOException(fault.Message, fault.HResult);
        var folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        Directory.CreateDirectory(folder);
        var fresh = $"{path}.{Guid.NewGuid():N}{Unfinished}";
        try
        {
            using (var file = File.OpenHandle(fresh, FileMode.CreateNew, FileAccess.Write, FileShare.None))
            {
                RandomAccess.Write(file, bytes, 0);
                FlushToDisk(file);
            }
            Move(fresh, path);
        }
        catch
        {
            TryDelete(fresh);
            throw;
        }
        SyncFolder(folder);
    }

    /// <summary>Moves a file that could not be understood out of the way of a new one. It stays beside that.</summary>
    /// <param name="fault">What kept it from being read at all. If it was another program, the file is sound and stays.</param>
    public static void SetAside(string path, Exception? fault)
    {
        if (fault?.IsInUse() == true)
        {
            Unread.Value[path] = fault;
            return;
        }
        try { Move(path, path + ".unread"); }
        catch (Exception error) when (error.IsFileFault()) { Log.Warning($"'{path}' stays: {error.Message}"); }
    }

    /// <summary>
    /// Flushes a file to its disk. Throws when the disk refuses what it had accepted: on Unix .NET's own flush keeps that to
    /// itself.
    /// </summary>
    public static void FlushToDisk(SafeFileHandle file)
    {
        if (!OperatingSystem.IsWindows()) Sync((int)file.DangerousGetHandle());
        // On a Mac this also empties the drive's own cache.
        if (!OperatingSystem.IsLinux()) RandomAccess.FlushToDisk(file);
    }

    /// <summary>
    /// Removes what killed writes have left in a folder and below it. Only for who knows that nobody writes there now.
    /// </summary>
    public static void RemoveLeftovers(string folder, int levelsBelow = 3)
    {
        if (!Directory.Exists(folder)) return;
        try
        {
            foreach (var left in Directory.GetFiles(folder, AnyUnfinished)) TryDelete(left);
            if (levelsBelow == 0) return;
            foreach (var below in Directory.GetDirectories(folder)) RemoveLeftovers(below, levelsBelow - 1);
        }
        // A disk's fault or a network drive that is gone: the others are read all the same.
        catch (Exception error) when (error.IsFileFault()) { Log.Warning($"'{folder}' is skipped: {error.Message}"); }
    }

    /// <summary>
    /// Opens a regular file. A pipe or a device, whose opening may wait for ever, has no length and reads as empty.
    /// </summary>
    public static Stream OpenRead(string path)
    {
        var file = FindTarget(path);
        return file.Length > 0 ? WaitForOthers(file.OpenRead) : new MemoryStream([]);
    }

    static void Move(string file, string path) => WaitForOthers(() =>
    {
        File.Move(file, path, overwrite: true);
        return true;
    }, replaced: path);

    /// <summary>
    /// While a virus scanner, a backup or a cloud folder reads a file, Windows may let nobody else read it, and nobody replace
    /// it. That takes moments.
    /// </summary>
    /// <param name="replaced">None for who only opens a file: when he hears that he may not, waiting doesn't help.</param>
    internal static T WaitForOthers<T>(Func<T> act, string? replaced = null)
    {
        for (var triesLeft = MostTries; ; triesLeft--)
        {
            try { return act(); }
            catch (Exception error) when (triesLeft > 1 && MayBeInUse(replaced, error))
            {
                Thread.Sleep(MillisecondsBetweenTries);
            }
        }
    }

    /// <summary>Who would replace an open file only hears from Windows that he may not.</summary>
    static bool MayBeInUse(string? replaced, Exception error) => error.IsInUse()
        || error is UnauthorizedAccessException && replaced is not null
            && new FileInfo(replaced) is { Exists: true, IsReadOnly: false };

    static FileInfo FindTarget(string path)
    {
        var file = new FileInfo(path);
        return file.ResolveLinkTarget(returnFinalTarget: true) as FileInfo ?? file;
    }

    /// <summary>Reads all of a regular file; one that is too large is refused before it takes any memory.</summary>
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
