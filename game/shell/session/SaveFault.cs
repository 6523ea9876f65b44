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
    /// <summary>The name can't be that of a file.</summary>
    BadName,
    /// <summary>The disk is full, or something went wrong on the way; the old file is untouched.</summary>
    Failed,
}

/// <summary>Carries to the screen what a player must know of his saves.</summary>
public static class SaveNotice
{
    public static readonly PerProcess<Signal<SaveFault>> Told = new(() => new());

    public static void Tell(SaveFault fault) => Told.Value.Raise(fault);
}
