namespace WrackleGame;

public sealed partial class PlayerRun
{
    /// <summary>Hours of the town in which nobody has really gone on from a save, unless he has pressed something.</summary>
    const float LongestLook = 1;

    /// <summary>Of so many the last autosave stays, beyond the number that the player has set.</summary>
    const int MostAttempts = 20;

    /// <summary>An older save that was opened, perhaps only to have a look at it.</summary>
    SaveInfo? _lookedAt;
    float _lookEnd;

    /// <summary>It has been loaded, perhaps only to have a look at it.</summary>
    bool _mustRemember;

    /// <summary>Where Continue led, or what was written last during a day: the next such save takes its place.</summary>
    SaveInfo? _goesOnFrom;

    /// <summary>What was written on leaving while the folder of the autosaves was locked.</summary>
    SaveInfo? _leftOutside;

    /// <summary>The last morning since the load. All others that were saved belong to earlier attempts.</summary>
    SaveInfo? _lastMorning;

    /// <summary>
    /// Written by somebody else while the town is played: another game may go on from them, or the player has just fetched them
    /// out of a backup.
    /// </summary>
    readonly HashSet<SaveInfo> _others = [];

    /// <summary>The last save that succeeded, and the frame whose town it holds. Before the first it is the loaded one.</summary>
    (SaveInfo? Save, int Frame) _written;

    /// <summary>A save has failed, and none has succeeded since.</summary>
    bool _isLossNoted;

    /// <summary>A folder that another program synchronises can go and come back.</summary>
    readonly List<SaveInfo> _movedAway = [];

    /// <summary>
    /// The older save that was opened a moment ago. Who leaves now is saved right after that one, and Continue still leads to the
    /// newest.
    /// </summary>
    public SaveInfo? LookedAt => TimeManager.HoursLived < _lookEnd ? _lookedAt : null;

    /// <summary>Continue leads here from now on.</summary>
    public void EndLook() => _lookedAt = null;

    /// <summary>Continue leads here after a crash, too, also when another town or a later day was saved last.</summary>
    internal void Remember()
    {
        if (!_mustRemember || LookedAt is not null) return;
        _mustRemember = false;
        if (LastKept is { } last) Profile.RememberPlayed(last);
    }

    /// <summary>The last moment of this game that is safe. Another program may have deleted what is still in the list.</summary>
    public SaveInfo? LastKept => FindSafe(_written.Save).FirstOrDefault(static save => File.Exists(save.Path));

    /// <summary>
    /// It surely holds an earlier moment of this game. Of one by hand nobody knows any more once the next one was deleted.
    /// </summary>
    public bool HasInPast(SaveInfo save) => LineOf(_written.Save).Contains(save);

    /// <summary>There is a sound save of the town as it was after that frame.</summary>
    public bool IsSavedSince(int frame) => _written is { Save: { Problem: SaveProblem.None } save } && _written.Frame > frame
        && _saves.Contains(save);

    /// <summary>Saves under a name that the player typed, or writes over his save of that name.</summary>
    public SaveFault Save(string name, SaveType type)
    {
        if (!IsNamed) return Refuse(SaveFault.Unnamed, type);
        if (SaveNames.Check(name) != NameFault.None) return Refuse(SaveFault.BadName, type);
        return Save(FindOrMake(SaveNames.Clean(name), type));
    }

    public SaveFault Save(SaveInfo save) => IsNamed
        ? Save(save.Type, () => FindFree(save, IsOutOfHand))
        : Refuse(SaveFault.Unnamed, save.Type);

    /// <summary>
    /// Over the last quick save, if that is an earlier moment of this game. Other attempts, and what was saved in any other way,
    /// the player wants to keep.
    /// </summary>
    public SaveFault QuickSave() => IsNamed
        ? Save(SaveType.Manual, () => _quickSave = ReturnQuickSave())
        : Refuse(SaveFault.Unnamed, SaveType.Manual);

    SaveInfo ReturnQuickSave()
    {
        var last = _quickSave is { } written && _saves.Contains(written)
            ? written
            : _saves.Find(save => save.Type == SaveType.Manual && SaveFolders.IsQuickSave(save.Name) && HasGoneOnFrom(save)
                && save.Problem == SaveProblem.None);
        return last is not null && !IsOutOfHand(last) ? last : FindQuickSaveBeside();
    }

    /// <param name="own">May be written over.</param>
    SaveInfo FindQuickSaveBeside(SaveInfo? own = null) => FindFree(FindOrMake(SaveFolders.QuickSave, SaveType.Manual),
        save => save != own && _saves.Contains(save) || IsOutOfHand(save));

    SaveFault Save(SaveType type, Func<SaveInfo> choose)
    {
        EndLook();
        return Refuse(WrackleSaveTask.Queue(Profile, type, choose, OnSaved), type);
    }

    // Who went back to an older save leaves beside what he had left before, however far he has come since.
    SaveInfo ReturnPauseSave()
    {
        var left = FindOrMake(SaveFolders.PauseSave, SaveType.Autosave);
        if (!MustStay(left)) return _goesOnFrom = left;
        var beside = SaveFolders.DuringDay(TimeManager.DayCount);
        return _goesOnFrom = FindFree(FindOrMake(beside, SaveType.Autosave), MustStay);
    }

    bool MustStay(SaveInfo save) => save.Problem switch
    {
        SaveProblem.None => save != _goesOnFrom && save != _lastMorning && _saves.Contains(save) || IsOutOfHand(save),
        SaveProblem.TooNew or SaveProblem.Unreadable => true,
        _ => IsOutOfHand(save),
    };

    // Another game on the same folder has written it since this one read or wrote it, or it is locked.
    bool IsOutOfHand(SaveInfo save)
    {
        WrackleSaveTask.FinishRunning();
        if (_others.Contains(save)) return true;
        if (!File.Exists(save.Path)) return false;
        if (SafeFile.IsLocked(save.Path)) return true;
        var found = SaveMetaInfo.ReadFacts(save.Path, save.Type);
        return found.Order != save.Order || found.HasLostHead && found.WrittenAt != save.WrittenAt;
    }

    /// <summary>The save itself, or the first one beside it that may be written over.</summary>
    SaveInfo FindFree(SaveInfo save, Predicate<SaveInfo> mustStay)
    {
        var free = save;
        for (var number = 2; mustStay(free); number++) free = FindOrMake(SaveNames.Number(save.Name, number), save.Type);
        return free;
    }

    /// <summary>The window is minimised or closed, or the machine goes to sleep: the save is whole when this returns.</summary>
    public SaveFault SaveBeforeSuspend()
    {
        if (!IsNamed) return SaveFault.Unnamed;
        var fault = SaveAtOnce(SaveType.Autosave, ReturnPauseSave);
        // Perhaps only the folder of the autosaves is locked.
        if (fault == SaveFault.ReadOnly)
            fault = SaveAtOnce(SaveType.Manual, () => _leftOutside = FindQuickSaveBeside(_leftOutside));
        return fault == SaveFault.ReadOnly && TryMoveBeside() ? SaveAtOnce(SaveType.Autosave, ReturnPauseSave) : fault;
    }

    // The town's whole folder is locked, and others aren't: it goes on in one of its own. What was saved stays the older town.
    bool TryMoveBeside()
    {
        if (SaveFolders.FindFault(SaveFolders.Root) != SaveFault.None) return false;
        var older = new PlayerRun(Profile, _folder!, []);
        older._saves.AddRange(_saves);
        _saves.Clear();
        var (name, number) = (CommunityName, 2);
        while (!TryTakeName(SaveNames.Number(name, number))) number++;
        Profile.Runs.Add(older);
        return true;
    }

    SaveFault SaveAtOnce(SaveType type, Func<SaveInfo> choose)
    {
        var outcome = SaveFault.None;
        var refusal = WrackleSaveTask.Queue(Profile, type, choose, task =>
        {
            if (!TryAdd(task)) outcome = task.Fault;
        }, atOnce: true);
        return refusal == SaveFault.None ? outcome : refusal;
    }

    /// <summary>Whether files have come, gone or changed since the folder was read.</summary>
    internal bool FindSaves()
    {
        if (_folder is null) return false;
        var gone = _saves.FindAll(save => !File.Exists(save.Path));
        _saves.RemoveAll(gone.Contains);
        _movedAway.AddRange(gone);
        SaveMetaInfo[] found = [.. new[] { SaveType.Manual, SaveType.Autosave }
            .SelectMany(type => SaveMetaInfo.ReadFolder(SaveFolders.Of(_folder, type), type))
            .Where(save => Find(save.Path)?.HasChanged(save) != false)];
        foreach (var save in found)
        {
            save.CheckWorld();
            var known = Find(save.Path);
            if (known is null || Profile.ActiveRun == this && IsAnother(known, save)) Welcome(save, known);
            else known.Learn(save);
        }
        Sorting.SlowSort(_saves);
        return gone.Count + found.Length > 0;
    }

    SaveInfo? Find(string path) => _saves.Find(save => SaveNames.Same(save.Path, path));

    static bool IsAnother(SaveInfo known, SaveMetaInfo found) =>
        known.Order != found.Order && found.Problem == SaveProblem.None && known.Problem == SaveProblem.None;

    void Welcome(SaveMetaInfo found, SaveInfo? replaced)
    {
        if (replaced is not null) _saves.Remove(replaced);
        // One that is back may be what the game goes on from.
        var known = _movedAway.Find(save => SaveNames.Same(save.Path, found.Path) && save.Order == found.Order);
        var save = known ?? new(found);
        save.Learn(found);
        _saves.Add(save);
        _movedAway.Remove(save);
        // Before it writes over a save by hand that it finds, the game asks.
        var isSafe = known is not null || replaced is null && found.Type == SaveType.Manual;
        if (!isSafe && Profile.ActiveRun == this) _others.Add(save);
    }

    /// <summary>As before a suspension, but the player goes on meanwhile. He is told once that saving fails.</summary>
    internal void SaveMeanwhile()
    {
        if (GeneralDevTools.DisableAutosave || !IsNamed) return;
        var isKnownToFail = WrackleSaveTask.HasFailed;
        WrackleSaveTask.Queue(Profile, SaveType.Autosave, ReturnPauseSave, task =>
        {
            if (!TryAdd(task) && !isKnownToFail) SaveTexts.ShowDialog(task.Fault);
        });
    }

    SaveInfo FindOrMake(string name, SaveType type)
    {
        // What is still being written isn't listed yet, and would get a second entry.
        WrackleSaveTask.FinishRunning();
        if (!TryGetSave(out var known, name, type))
            return new(SaveFolders.FileIn(_folder!, name, type), type, SaveObjectType.SaveMetaInfo);
        if (known.Problem != SaveProblem.None) Profile.User.KeepUnread(known.Path);
        return known;
    }

    void Autosave()
    {
        // The last drifters may have died this very morning.
        if (GeneralDevTools.DisableAutosave || !IsNamed || !Session.IsTownAtStake || LoadingScreen.IsLoading) return;
        EndLook();
        var refusal = WrackleSaveTask.Queue(Profile, SaveType.Autosave, () => _lastMorning =
            FindFree(FindOrMake(SaveFolders.MorningOfDay(TimeManager.DayCount), SaveType.Autosave), MustStay), OnSaved);
        // Another save has only just been made. Players go back to the mornings, so none may be missing.
        if (refusal != SaveFault.None) FinalUpdate.RegisterEndOfFrameOneShot(Autosave);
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
        if (!TryAdd(task))
        {
            SaveTexts.ShowDialog(task.Fault);
            return;
        }
        // Not when the player leaves: whoever only looked at an old save finds all others again.
        if (task.SaveInfo.Type == SaveType.Autosave) PruneAutoSaves();
    }

    bool TryAdd(WrackleSaveTask task)
    {
        if (task.Success) Add(task);
        else
        {
            // A game that crashes or is killed has no time to write this.
            new LostPlay(task.Fault, CommunityName, LastKept?.DayAndHour ?? "").Keep();
            _isLossNoted = true;
        }
        return task.Success;
    }

    /// <summary>It is saved again, or the player left although he was told.</summary>
    internal void ForgetLoss()
    {
        if (_isLossNoted) LostPlay.Forget();
        _isLossNoted = false;
    }

    void Add(WrackleSaveTask task)
    {
        ForgetLoss();
        var save = task.SaveInfo;
        _written = (save, task.Frame);
        if (save.Type == SaveType.Manual) LastByHand = save.Order;
        var isNew = !_saves.Contains(save);
        if (isNew) _saves.Add(save);
        Sorting.SlowSort(_saves);
        Profile.OnRunSaved(this, save);
        SaveEvent.Dispatch(isNew ? GameEventType.SaveAdded : GameEventType.SaveOverwritten, save);
    }

    /// <summary>The saves, by their order, from which the game that is being played has gone on.</summary>
    internal long[] ReturnPast() => _written.Save is { } last
        ? [.. _saves.Where(save => save.Order == last.Order || last.HasGoneOnFrom(save)).Select(save => save.Order)]
        : [];

    // Only after the new autosave is safe on disk. What another game has written over is no longer old.
    void PruneAutoSaves()
    {
        using var turn = SaveFolders.AwaitTurn();
        SaveInfo[] old;
        do old = FindOldAutosaves();
        while (Autosaves.Any(save => old.Any(save.HasGoneOnFrom) && IsEnd(save) && HasBrokenSince(save)));
        foreach (var save in old)
            if (!IsOutOfHand(save)) RemoveSave(save);

        // Or what a bad disk has damaged meanwhile would push out the last sound one of its attempt.
        static bool HasBrokenSince(SaveInfo save) => save.Problem == SaveProblem.None && save.Check() != SaveProblem.None;
    }

    // The newest mornings stay, the newest that were made during a day, where he went on from, and the last of each attempt: who
    // went back may want to return there. What can't be loaded doesn't count: it must not push out what can. Nor do copies that
    // the player laid there: they are his.
    SaveInfo[] FindOldAutosaves()
    {
        var limit = Math.Max(1, Settings.Instance?.GameplayPlayerData.AutosaveLimit ?? 1);
        var autosaves = Autosaves.Where(save => save is { WasLaidByPlayer: false, Problem: SaveProblem.None }
            && save != _saveToLoad && save != _goesOnFrom && !_others.Contains(save)).ToArray();
        // Whoever tries one evening again and again must not fill the disk: the attempts that got farthest stay.
        var ends = autosaves.Where(IsEnd).OrderByDescending(save => (save.Day, save.PlayTime)).Take(MostAttempts).ToHashSet();
        var kinds = autosaves.GroupBy(save => SaveFolders.WasMadeDuringDay(save.Name));
        return [.. kinds.SelectMany(kind => kind.Skip(limit)).Where(save => !ends.Contains(save))];
    }

    bool IsEnd(SaveInfo autosave) =>
        !Autosaves.Any(later => later.HasGoneOnFrom(autosave) && later.Problem == SaveProblem.None);

    IEnumerable<SaveInfo> Autosaves => _saves.Where(save => save.Type == SaveType.Autosave);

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
            if (_saves.Count == 0) Profile.RemoveRun(this);
            SaveEvent.Dispatch(GameEventType.SaveRemoved, save);
        });
    }
}
