namespace WrackleGame;

/// <summary>Why work or a walk is stopped, and what becomes of the drifter then.</summary>
[Flags]
public enum ProjectFlags
{
    Success = 0,
    Finished = 1,
    Cancelled = 2,

    /// <summary>The project's target is gone.</summary>
    InValid = 4,

    /// <summary>The town has sailed out of reach: the drifter and its boat are put back into it.</summary>
    NonInteractable = 8,

    /// <summary>The drifter has left the world: it and its boat are put back into the town.</summary>
    OutOfBounds = 16,
    StuckOnLandmark = 32,
    BuildableRemoved = 64,
    BoatAbandoned = 128,

    /// <summary>Other work matters more.</summary>
    Priority = 256,
    Exception = 8192,
    BugFix = 16384,
    DoNotTryGoToTown = 32768,

    /// <summary>A drifter that carries something refuses to stop.</summary>
    InventoryMustBeEmpty = 65536,
}
