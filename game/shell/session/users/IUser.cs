namespace WrackleGame;

/// <summary>The person who plays, and everything that is kept for him.</summary>
public interface IUser
{
    int Id { get; }
    string Name { get; }
    void Initialize(IUserEventHandler handler);
    void LoadPlayerRuns(PlayerProfile profile, Action callback);
    void LoadFile(string filename, Action<StorageActionResult> callback);

    /// <summary>Throws when the file can't be written. The save worker calls it too.</summary>
    void SaveFile(string filename, byte[] bytes, Action<StorageActionResult>? callback);

    /// <summary>It could not be understood, and stays beside the one that is written anew.</summary>
    void SetAside(StorageActionResult unread);

    void RemoveFile(string filename, Action<StorageActionResult>? callback);
    bool IsAchievementUnlocked(AchievementId achievement);
    void UnlockAchievement(AchievementBase achievement);
    void Dispose();
}

public interface IUserEventHandler
{
    void OnUserEvent(IUser user, UserEventType type);
}

public enum UserEventType
{
    SIGN_IN_REQUEST = 0,
    SIGN_IN_CANCEL = 1,
    SIGN_IN_ERROR = 2,
    SIGN_IN_CHANGE = 3,
    SIGN_IN_COMPLETE = 4,
    SIGN_OUT = 5,
    SIGN_OUT_STARTED = 6,
    SIGN_OUT_COMPLETE = 7,
    INITIALIZATION_STARTED = 8,
    INITIALIZATION_COMPLETE = 9,
    DISPOSED = 10,
}
