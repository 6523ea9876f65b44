namespace WrackleGame;

/// <summary>What the game asks of the system that it was bought on: who plays, and where his things are kept.</summary>
public interface IPlatform
{
    /// <summary>Until then the session isn't ready, and neither is the menu.</summary>
    bool ItIsInitialized { get; }

    /// <summary>The player is known without signing in.</summary>
    bool ItHasDefaultUser { get; }

    /// <summary>Text fields must ask for the platform's own keyboard.</summary>
    bool ItHandlesTextInput { get; }

    /// <summary>Seconds from the end of one save to the start of the next, unless the player asks for that.</summary>
    float MinimumSaveInterval => 5;

    void Initialize();
    void RequestUser(Action<UserRequestResult, IUser?> callback);
}

public enum UserRequestResult
{
    STARTED = 0,
    SUCCES = 1,
    FAILED = 2,
    FAILED_CANCEL = 3,
    FAILED_ERROR = 4,
    FAILED_DUMMY = 5,
    FAILED_CHANGE = 6,
    FAILED_OPT_OUT = 7,
}
