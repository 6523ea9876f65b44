namespace WrackleGame;

/// <summary>Which file a save goes to, and which ones go in time. The README of the folder "persistence" has the rules.</summary>
public sealed partial class PlayerRun
{
    const string Sitting = "Where you left off", Quick = "Quick save", Morning = "Autosave Day ";

    /// <summary>The file of this sitting, from its first save on.</summary>
    SaveInfo? _sitting;

    /// <summary>Saves under a name that the player typed, or writes over his save of that name.</summary>
    public SaveFault Save(string name, SaveType type)
    {
        if (!IsNamed) return Refuse(SaveFault.Unnamed, type);
        if (SaveNames.Check(name) != NameFault.None) return Refuse(SaveFault.BadName, type);
        name = SaveNames.Clean(name);
        return Save(TryGetSave(out var known, name, type) ? known : PlaceOf(name, type));
    }

    public SaveFault Save(SaveInfo save) => Refuse(Queue(save), save.Type);

    public SaveFault QuickSave() =>
        !IsNamed ? Refuse(SaveFault.Unnamed, SaveType.Manual)
        : !Session.IsTownAtStake ? Refuse(SaveFault.NobodyLeft, SaveType.Manual)
        : Save(FindFile(Quick, SaveKind.Quick));

    /// <summary>Saves the town because the player leaves it. The save is whole when this returns.</summary>
    public SaveFault SaveBeforeSuspend() => Queue(FindSitting(), isTold: false, atOnce: true);

    /// <summary>Saves as on leaving, but the player plays on. He is told once that saving fails.</summary>
    internal void SaveMeanwhile() => Queue(FindSitting(), isTold: !WrackleSaveTask.HasFailed);

    void Autosave()
    {
        // The last drifters may have died this very morning.
        if (GeneralDevTools.DisableAutosave || Session.TownToSave != this) return;
        var refusal = Queue(FindFile($"{Morning}{TimeManager.DayCount}", SaveKind.Morning));
        // Another save has only just been made. Players go back to the mornings, so none may be missing.
        if (refusal != SaveFault.None) FinalUpdate.RegisterEndOfFrameOneShot(Autosave);
    }

    SaveInfo FindSitting() => _sitting ??= FindFile(Sitting, SaveKind.Sitting, mustBeNew: true);

    /// <summary>Finds the file of that name and kind, or the first free number beside what has to stay.</summary>
    SaveInfo FindFile(string name, SaveKind kind, bool mustBeNew = false)
    {
        // What is still being written isn't listed yet.
        WrackleSaveTask.FinishRunning();
        for (var number = 1; ; number++)
        {
            var place = PlaceOf(number == 1 ? name : SaveNames.Number(name, number),
                kind == SaveKind.Quick ? SaveType.Manual : SaveType.Autosave, kind);
            var known = Find(place.Path);
            if (known is null ? !File.Exists(place.Path) : known.Kind == kind && !mustBeNew) return known ?? place;
        }
    }

    SaveInfo PlaceOf(string name, SaveType type, SaveKind kind = SaveKind.Kept) =>
        new(SaveFolders.FileIn(_folder!, name, type), type, SaveObjectType.SaveMetaInfo) { Kind = kind };

    SaveInfo? Find(string path) => _saves.Find(save => SaveNames.Same(save.Path, path));

    SaveFault Queue(SaveInfo save, bool isTold = true, bool atOnce = false) => WrackleSaveTask.Queue(Profile, save, task =>
    {
        if (task.Success) Add(save);
        else if (isTold) SaveTexts.ShowDialog(task.Fault);
    }, atOnce);

    SaveFault Refuse(SaveFault refusal, SaveType type)
    {
        if (refusal == SaveFault.None) return refusal;
        Log.Info($"'{CommunityName}' was not saved: {refusal}");
        if (type == SaveType.Manual) SaveTexts.ShowDialog(refusal);
        return refusal;
    }

    void Add(SaveInfo save)
    {
        var isNew = _saves.RemoveAll(known => SaveNames.Same(known.Path, save.Path)) == 0;
        _saves.Add(save);
        Sorting.SlowSort(_saves);
        Profile.SortRuns();
        if (save.Kind == SaveKind.Morning) PruneAutoSaves();
        SaveEvent.Dispatch(isNew ? GameEventType.SaveAdded : GameEventType.SaveOverwritten, save);
    }

    // What can't be loaded doesn't count: it must not push out what can.
    void PruneAutoSaves()
    {
        var limit = Settings.Instance?.GameplayPlayerData.AutosaveLimit ?? 1;
        var sound = _saves.Where(save => save.Kind != SaveKind.Kept && save.FindProblem() == SaveProblem.None);
        var kinds = sound.ToLookup(save => save.Kind);
        var farthest = kinds[SaveKind.Sitting].MaxBy(save => (save.Day, save.MetaData.ClockTime.Minutes));
        SaveInfo[] old = [.. kinds[SaveKind.Morning].Skip(limit), .. kinds[SaveKind.Sitting].Skip(limit)];
        foreach (var save in old)
            if (save != farthest) RemoveSave(save);
    }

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
            Profile.RemoveEmptyRuns();
            SaveEvent.Dispatch(GameEventType.SaveRemoved, save);
        });
    }
}
