namespace Keel;

/// <summary>Why the system refused a file, as far as a player can do something about it.</summary>
public enum FileFault { Other, DiskFull, ReadOnly }

public static class FileFaults
{
    // On Unix an IOException carries the bare errno, on Windows the error code within an HRESULT.
    const int NoSpace = 28, ReadOnlyFileSystem = 30, QuotaOnMac = 69, QuotaOnLinux = 122;
    const int InUseOnLinux = 11, InUseOnMac = 35;
    const int WindowsWriteProtected = unchecked((int)0x80070013), WindowsInUse = unchecked((int)0x80070020);
    const int WindowsHandleDiskFull = unchecked((int)0x80070027), WindowsDiskFull = unchecked((int)0x80070070);

    /// <summary>The disk or its permissions are to blame, not the program.</summary>
    public static bool IsFileFault(this Exception error) => error is IOException or UnauthorizedAccessException;

    /// <summary>Another program has the file open, and lets nobody in meanwhile.</summary>
    public static bool IsInUse(this Exception error) =>
        error is IOException { HResult: InUseOnLinux or InUseOnMac or WindowsInUse };

    public static FileFault Of(Exception? error) => error switch
    {
        UnauthorizedAccessException or IOException { HResult: ReadOnlyFileSystem or WindowsWriteProtected } => FileFault.ReadOnly,
        { } when error.IsInUse() => FileFault.ReadOnly,
        IOException { HResult: NoSpace or QuotaOnMac or QuotaOnLinux } => FileFault.DiskFull,
        IOException { HResult: WindowsHandleDiskFull or WindowsDiskFull } => FileFault.DiskFull,
        _ => FileFault.Other,
    };
}
