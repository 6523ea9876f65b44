namespace WrackleGame;

/// <summary>Something went wrong while saving or loading.</summary>
public class PersistenceException : Exception
{
    public PersistenceException() { }
    public PersistenceException(string message) : base(message) { }
    public PersistenceException(string message, Exception inner) : base(message, inner) { }
}

/// <summary>Why a save can't be loaded; lists of saves show the reason beside the save.</summary>
public enum SaveProblem
{
    None,
    /// <summary>Cut short or changed since it was written.</summary>
    Damaged,
    /// <summary>Something else under the name of a save.</summary>
    Foreign,
    /// <summary>Written by a later version of the game.</summary>
    TooNew,
    /// <summary>The system doesn't let us read it.</summary>
    Unreadable,
}

public sealed class SaveUnreadableException(SaveProblem problem, Exception? inner = null)
    : PersistenceException($"The save can't be loaded: {problem}", inner!)
{
    public SaveProblem Problem => problem;
}
