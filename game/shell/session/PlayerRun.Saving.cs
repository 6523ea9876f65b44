namespace WrackleGame;

public sealed partial class PlayerRun
{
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

    /// <summary>The window is minimised or closed, or the machine goes to sleep: the save is whole when this returns.</summary>
    public SaveFault SaveBeforeSuspend()
    {
        if (!IsNamed) return SaveFault.Unnamed;
        var outcome = SaveFault.None;
        var refusal = WrackleSaveTask.Queue(Profile, FindOrMake(SaveFolders.PauseSave, SaveType.Autosave), task =>
        {
            if (task.Success) OnSaved(task);
            else outcome = SaveTexts.FaultOf(task.Exception);
        }, atOnce: true);
        return refusal == SaveFault.None ? outcome : refusal;
    }

    SaveInfo FindOrMake(string name, SaveType type) => TryGetSave(out var known, name, type)
        ? known
        : new(SaveFolders.FileIn(_folder!, name, type), type, SaveObjectType.SaveMetaInfo);

    void OnAutosave(GameEvent? gameEvent)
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
        var save = task.SaveInfo;
        if (save.Type == SaveType.Manual) _lastManualSave = save;
        var isNew = !_saves.Contains(save);
        if (isNew) _saves.Add(save);
        Sorting.SlowSort(_saves);
        Profile.OnRunSaved(this);
        if (save.Type == SaveType.Autosave) PruneAutoSaves(save);
        SaveEvent.Dispatch(isNew ? GameEventType.SaveAdded : GameEventType.SaveOverwritten, save);
    }

    // Only after the new autosave is safe on disk, which stays whatever the computer's clock says.
    void PruneAutoSaves(SaveInfo newest)
    {
        var others = _saves.Where(save => save.Type == SaveType.Autosave && save != newest && save.Name != SaveFolders.PauseSave);
        var limit = Settings.Instance?.GameplayPlayerData.AutosaveLimit ?? 1;
        foreach (var old in others.Skip(newest.Name == SaveFolders.PauseSave ? limit : limit - 1).ToArray()) RemoveSave(old);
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
