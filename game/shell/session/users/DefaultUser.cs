/*
 * Serves a player without any sign-in: file names are resolved against the data folder, and each
 * file operation calls back before its method returns. LoadFile and RemoveFile turn file faults
 * into a result with an Error, while SaveFile catches nothing, so a failed write reaches the
 * caller as an exception.
 */
namespace WrackleGame;

/// <summary>The one player of this computer's account. All his files lie in the game's data folder.</summary>
public class DefaultUser : IUser
{
    public int Id => -1;
    public virtual string Name => "DefaultPlayer";

    public void Dispose() { }

    /// <summary>
    /// Reports completion before it returns, so the caller must be ready for the event when it
    /// calls this.
    /// </summary>
    public virtual void Initialize(IUserEventHandler handler) => handler.OnUserEvent(this, UserEventType.INITIALIZATION_COMPLETE);

    public virtual bool IsAchievementUnlocked(AchievementId achievement) => false;

    /// <summary>The profile keeps the record; the game's own pop-up announces it, in scenes that have one.</summary>
    public virtual void UnlockAchievement(AchievementBase achievement)
    {
        if (GameManager.UIManager is { } ui && ui.CanDisplayPanel(achievement.PanelID, achievement)) ui.DisplayPanel(achievement);
    }

    public virtual void LoadPlayerRuns(PlayerProfile profile, Action callback)
    {
        foreach (var folder in SaveFolders.OfAllTowns()) profile.OnPlayerRunLoaded(folder);
        callback();
    }

    public void LoadFile(string filename, Action<StorageActionResult> callback)
    {
        var path = Resolve(filename);
        // A missing file leaves this as it is, without success or Error; a file fault while
        // reading adds the Error.
        var result = new StorageActionResult(filename, false, null);
        try
        {
            if (File.Exists(path)) result = new(filename, true, SafeFile.Read(path, SaveFrame.LargestFile));
        }
        catch (Exception error) when (error.IsFileFault())
        {
            Log.Warning($"'{path}' can't be read: {error.Message}");
            result = result with { Error = error };
        }
        callback(result);
    }

    public void SaveFile(string filename, byte[] bytes, Action<StorageActionResult>? callback)
    {
        var path = Resolve(filename);
        SafeFile.Write(path, bytes);
        callback?.Invoke(new(path, true, null));
    }

    public void SetAside(StorageActionResult unread) => SafeFile.SetAside(Resolve(unread.Filename), unread.Error);

    public void RemoveFile(string filename, Action<StorageActionResult>? callback)
    {
        var path = Resolve(filename);
        // Noted before the deletion: a file that wasn't there gives Succes false without an Error,
        // which tells it from a failed deletion.
        var existed = File.Exists(path);
        try
        {
            if (existed) File.Delete(path);
            SaveFolders.RemoveIfEmpty(Path.GetDirectoryName(path)!);
        }
        catch (Exception error) when (error.IsFileFault())
        {
            Log.Warning($"'{path}' can't be deleted: {error.Message}");
            callback?.Invoke(new(filename, false, null, error));
            return;
        }
        // Outside the try, so that an exception from the callback isn't taken for a failed
        // deletion.
        callback?.Invoke(new(filename, existed, null));
    }

    /// <summary>
    /// Path.Combine returns a rooted filename unchanged, so full paths work as well as names
    /// relative to the data folder.
    /// </summary>
    static string Resolve(string filename) => Path.Combine(App.DataFolder, filename);
}
