namespace WrackleGame;

/// <summary>Why there is no new save.</summary>
public enum SaveFault
{
    None,
    /// <summary>Another save is being written.</summary>
    Busy,
    /// <summary>The last one was finished a moment ago.</summary>
    TooSoon,
    /// <summary>No game is running, or it is still loading.</summary>
    Loading,
    /// <summary>The town has no name yet and so no folder.</summary>
    Unnamed,
    /// <summary>A lost town never takes the place of a living one.</summary>
    NobodyLeft,
    /// <summary>The name can't be that of a file.</summary>
    BadName,
    /// <summary>Something went wrong on the way. The old file is untouched, also in the cases below.</summary>
    Failed,
    DiskFull,
    ReadOnly,
    /// <summary>The folder leads to a drive that isn't there, for instance.</summary>
    FolderMissing,
}
