namespace WrackleGame;

public sealed partial class PlayerRun
{
    /// <summary>Seconds of play in which nobody has really gone on from a save.</summary>
    const float LongestLook = 60;

    /// <summary>The play time of an older save that was opened to have a look at it.</summary>
    float? _lookedAt;

    /// <summary>
    /// An older save was opened a moment ago. Who leaves now has left nothing, and Continue still leads to the newest.
    /// </summary>
    public bool IsOnlyLooking =>
        _lookedAt is { } then && GameManager.TimeManager.OrNull()?.ReturnTotalTimePlayed() - then < LongestLook;

    /// <summary>Saves under a name that the player typed, or writes over his save of that name.</summary>
    public SaveFault Save(string name, SaveType type)
    {
        if (!IsNamed) return Refuse(SaveFault.Unnamed, type);
        if (SaveNames.Check(name) != NameFault.None) return Refuse(SaveFault.BadName, type);
        // What is still being written isn't listed yet, and would get a second entry.
        WrackleSaveTask.FinishRunning();
        return Save(FindOrMake(SaveNames.Clean(name), type));
    }

    public SaveFault Save(SaveInfo save) =>
        Refuse(IsNamed ? WrackleSaveTask.Queue(Profile, save, OnSaved) : SaveFault.Unnamed, save.Type);

    // Who went back to an older save leaves beside the farther one, which stays until he has played beyond it.
    string ReturnPauseSaveName()
    {
        if (!TryGetSave(out var left, SaveFolders.PauseSave, SaveType.Autosave)) return SaveFolders.PauseSave;
        var played = GameManager.TimeManager.OrNull()?.ReturnTotalTimePlayed() ?? 0;
        var isFarther = (left.Day, left.PlayTime).CompareTo((TimeManager.DayCount, played)) > 0;
        return isFarther || left.Problem is SaveProblem.TooNew or SaveProblem.Unreadable
            ? $"Left on Day {TimeManager.DayCount}"
            : SaveFolders.PauseSave;
    }

    /// <summary>The window is minimised or closed, or the machine goes to sleep: the save is whole when this returns.</summary>
    public SaveFault SaveBeforeSuspend()
    {
        if (!IsNamed) return SaveFault.Unnamed;
        var outcome = SaveFault.None;
        var refusal = WrackleSaveTask.Queue(Profile, FindOrMake(ReturnPauseSaveName(), SaveType.Autosave), task =>
        {
            if (task.Success) Add(task.SaveInfo);
            else outcome = SaveTexts.FaultOf(task.Exception);
        }, atOnce: true);
        return refusal == SaveFault.None ? outcome : refusal;
    }

    SaveInfo FindOrMake(string name, SaveType type)
    {
        if (!TryGetSave(out var known, name, type))
            return new(SaveFolders.FileIn(_folder!, name, type), type, SaveObjectType.SaveMetaInfo);
        if (known.Problem != SaveProblem.None) Profile.User.KeepUnread(known.Path);
        return known;
    }

    void Autosave()
    {
        if (GeneralDevTools.DisableAutosave) return;
        Save($"Autosave Day {TimeManager.DayCount}", SaveType.Autosave);
    }

    SaveFault Refuse(SaveFault refusal, SaveType type)
    {
        if (refusal == SaveFault.None) return refusal;
        Log.Info($"'{CommunityName}' was not saved: {refusal}");
        if (type == SaveType.Manual) SaveTexts.ShowDialog(refusal);
        return refusal;
    }

    void OnSaved(WrackleSaveTask task)
    {
        if (!task.Success)
        {
            SaveTexts.ShowDialog(SaveTexts.FaultOf(task.Exception));
            return;
        }
        Add(task.SaveInfo);
        // Not when the player leaves: whoever only looked at an old save finds all others again.
        if (task.SaveInfo.Type == SaveType.Autosave) PruneAutoSaves();
    }

    void Add(SaveInfo save)
    {
        // Whoever saves by hand goes on from here.
        if (save.Type == SaveType.Manual) (_lastManualSave, _lookedAt) = (save, null);
        var isNew = !_saves.Contains(save);
        if (isNew) _saves.Add(save);
        Sorting.SlowSort(_saves);
        Profile.OnRunSaved(this);
        SaveEvent.Dispatch(isNew ? GameEventType.SaveAdded : GameEventType.SaveOverwritten, save);
    }

    // Only after the new autosave is safe on disk. The newest stay, and where the player left off. What can't be loaded doesn't
    // count: it must not push out what can.
    void PruneAutoSaves()
    {
        var limit = Settings.Instance?.GameplayPlayerData.AutosaveLimit ?? 1;
        var autosaves = _saves.Where(save =>
            save is { Type: SaveType.Autosave, Problem: SaveProblem.None } && save.Name != SaveFolders.PauseSave);
        foreach (var old in autosaves.Skip(Math.Max(1, limit)).ToArray()) RemoveSave(old);
    }

    /// <summary>A run without saves leaves the profile.</summary>
    public void RemoveSave(SaveInfo save, Action<Exception>? failed = null)
    {
        if (!_saves.Contains(save)) return;
        Profile.RemoveFile(save.Path, result =>
        {
            // One that somebody else deleted meanwhile is gone all the same.
            if (!result.Succes && result.Error is not null)
            {
                failed?.Invoke(result.Error);
                return;
            }
            _saves.Remove(save);
            if (_lastManualSave == save) _lastManualSave = null;
            if (_saves.Count == 0) Profile.RemoveRun(this);
            SaveEvent.Dispatch(GameEventType.SaveRemoved, save);
        });
    }
}
