using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>What outlives a single game: the player's runs, the one he plays, and his achievements.</summary>
public sealed class PlayerProfile(IUser user)
{
    public const string StatisticsFileName = "statistics.wvt";
    const string LastPlayed = "Wrackle.LastPlayed";
    const string NewestThen = "Wrackle.NewestSaveThen";

    readonly List<string> _availableCommunityNames = [];

    /// <summary>The disk had no room for the statistics: the next save that succeeds shows that it has.</summary>
    bool _mustWrite;

    public IUser User => user;
    public int UserId => user.Id;

    /// <summary>The run with the newest save first.</summary>
    public List<PlayerRun> Runs { get; } = [];

    /// <summary>Towns that have saves, readable or not.</summary>
    public IEnumerable<PlayerRun> SavedRuns => Runs.Where(run => run.Saves.Count > 0);

    public bool HasRuns => Runs.Count > 0;
    public PlayerRun? ActiveRun { get; private set; }
    public PlayerStatistics Statistics { get; private set; } = new();

    /// <summary>What lies beside the towns' folders may be an older version's, and the player is asked about it.</summary>
    public bool MayHaveOldSaves { get; set; } = true;

    public void Load(Action? callback = null)
    {
        user.LoadPlayerRuns(this, OnRunsRead);
        user.LoadFile(StatisticsFileName, result =>
        {
            var isWhole = PlayerStatistics.TryRead(result, out var statistics);
            Statistics = statistics;
            if (!isWhole)
            {
                user.KeepUnread(StatisticsFileName);
                Write();
            }
            callback?.Invoke();
        });
    }

    public void OnPlayerRunLoaded(string folder, IEnumerable<SaveMetaInfo> saves) => Runs.Add(new(this, folder, saves));

    public void OnSaveFilesMigrated()
    {
        MayHaveOldSaves = false;
        Runs.Clear();
        user.LoadPlayerRuns(this, OnRunsRead);
    }

    /// <summary>
    /// Saves come and go without the game: players copy them into the folder that it opens for them, and other computers share
    /// it.
    /// </summary>
    public void FindSaves()
    {
        // The main menu has no run, and shows what is found while it loads.
        if (LoadingScreen.IsLoading && ActiveRun is not null) return;
        WrackleSaveTask.FinishRunning();
        if (!MayHaveOldSaves) SaveFileMigration.TakeInNewcomers();
        foreach (var folder in SaveFolders.OfAllTowns())
            if (!Runs.Exists(run => run.IsNamed && SaveNames.Same(run.CommunityName, Path.GetFileName(folder))))
                Runs.Add(new(this, folder, []));
        var hasChanged = Runs.Count(run => run.FindSaves()) > 0;
        Runs.RemoveAll(run => run != ActiveRun && run.Saves.Count == 0);
        if (!hasChanged) return;
        OnRunsRead();
        GameEvent.Dispatch(GameEventType.SavesFound);
    }

    void OnRunsRead()
    {
        SortRuns();
        SaveOrders.Learn(AllSaves);
    }

    // Stable, so that lists don't jump.
    void SortRuns() => Sorting.SlowSort(Runs);

    /// <summary>
    /// Nothing happens while a scene loads, here and in the two other ways out of one: a button can be pressed twice.
    /// </summary>
    public void StartRun(GameSetup setup)
    {
        if (LoadingScreen.IsLoading) return;
        WorldManager.SetTileProperties(setup.TileProperties);
        var run = new PlayerRun(this, TryGetCommunityName(out var name) ? name : "", setup);
        Runs.Add(run);
        LoadRun(run, loadGameScene: true);
    }

    /// <summary>For tools and tests: the game scene without the menu.</summary>
    public void StartDebugRun(bool loadGameScene, GameSetup setup = default) =>
        LoadRun(new(this, "Editor Town", setup) { IsDebugRun = true }, loadGameScene);

    public void LoadRun(PlayerRun run, bool loadGameScene)
    {
        LeaveActiveRun();
        ActiveRun = run;
        if (loadGameScene) LoadingScreen.LoadScene("_02_GameWorld");
    }

    public void BeginRun() => ActiveRun?.Begin();

    /// <summary>Back to the main menu; false when no run was active.</summary>
    public bool EndRun()
    {
        if (ActiveRun is null || LoadingScreen.IsLoading) return false;
        LeaveActiveRun();
        Save();
        LoadingScreen.LoadScene("_01_MainMenu");
        return true;
    }

    void LeaveActiveRun()
    {
        // Its end is told to listeners that the next scene doesn't know.
        WrackleSaveTask.FinishRunning();
        if (ActiveRun is not { } run) return;
        run.End();
        ActiveRun = null;
        if (run.Saves.Count == 0) Runs.Remove(run);
    }

    public void RemoveRun(PlayerRun run) => Runs.Remove(run);

    internal void OnRunSaved(PlayerRun run, SaveInfo save)
    {
        if (!Runs.Contains(run)) Runs.Add(run);
        SortRuns();
        if (_mustWrite) Save();
        // What was played before it needs no memory any more, also when the player deletes this save again.
        if (!Preferences.Has(NewestThen) || !IsNewest(save)) return;
        Preferences.Delete(NewestThen);
        Preferences.Flush();
    }

    public bool TryGetPlayerRun([NotNullWhen(true)] out PlayerRun? run, string communityName) =>
        (run = Runs.Find(run => SaveNames.Same(run.CommunityName, communityName))) is not null;

    /// <summary>Whether another town has that name, and so that folder: in the list, or on the disk since it was read.</summary>
    public bool HasInactiveRunWithCommunityName(string communityName) =>
        Runs.Exists(run => run != ActiveRun && SaveNames.Same(run.CommunityName, communityName))
        || !IsActiveRunsFolder(communityName) && SaveFolders.IsTaken(communityName);

    bool IsActiveRunsFolder(string name) => ActiveRun is { IsNamed: true } run && SaveNames.Same(run.CommunityName, name);

    /// <summary>Where Continue leads. Sorted anew: a save may have been deleted or found damaged since.</summary>
    public bool TryGetMostRecentlySavedRun([NotNullWhen(true)] out PlayerRun? run)
    {
        var (played, towns) = (PlayedLast, Runs.Order().Where(run => run.MostRecentSave is not null));
        run = towns.FirstOrDefault(run => run.Saves.Contains(played)) ?? towns.FirstOrDefault();
        return run is not null;
    }

    /// <summary>
    /// What was loaded and played on after the newest save of all towns had been made: then the game crashed. That newest one may
    /// be gone since.
    /// </summary>
    public SaveInfo? PlayedLast => long.TryParse(Preferences.GetString(NewestThen), out var then) && NewestOrder <= then
        ? AllSaves.FirstOrDefault(save => SaveFolders.PlaceOf(save.Path) == Preferences.GetString(LastPlayed))
        : null;

    IEnumerable<SaveInfo> AllSaves => Runs.SelectMany(run => run.Saves);

    long NewestOrder => AllSaves.Select(save => save.Order).DefaultIfEmpty().Max();

    internal bool IsNewest(SaveInfo save) => save.Order == NewestOrder;

    /// <summary>
    /// For the next save: the time itself, unless a clock that was ahead, here or on another computer, has already gone beyond
    /// it.
    /// </summary>
    internal long ReturnNextOrder(DateTime now)
    {
        // Others may have come while the game was played. Hundreds may lie there, so only those are read.
        var known = AllSaves.Select(save => (save.Path, save.WrittenAt)).ToHashSet();
        var newcomers = SaveFolders.OfAllTowns()
            .SelectMany(folder => new[] { folder, SaveFolders.Of(folder, SaveType.Autosave) })
            .SelectMany(SaveFolders.SavesIn)
            .Where(path => !known.Contains((path, SaveMetaInfo.LastWritten(path))))
            .Select(path => SaveMetaInfo.ReadFacts(path, SaveType.Manual).Order);
        return newcomers.Append(NewestOrder).Aggregate(now.Ticks, (next, order) => Math.Max(next, order + 1));
    }

    internal void RememberPlayed(SaveInfo save)
    {
        if (!TryGetMostRecentlySavedRun(out var run) || run.SaveToContinue == save) return;
        Preferences.Set(LastPlayed, SaveFolders.PlaceOf(save.Path));
        Preferences.Set(NewestThen, $"{NewestOrder}");
        Preferences.Flush();
    }

    public bool TryLoadSave([NotNullWhen(true)] out SaveInfo? save, Action<StorageActionResult> callback)
    {
        save = null;
        return ActiveRun is { } run && run.TryLoadSave(out save, callback);
    }

    /// <summary>A name that no town bears yet. Each is offered once, until all were.</summary>
    public bool TryGetCommunityName([NotNullWhen(true)] out string? name)
    {
        name = null;
        if (_availableCommunityNames.Count == 0)
        {
            ApplicationSettings.Instance?.DataSettings.GenerateCommunityNames(_availableCommunityNames);
            _availableCommunityNames.RemoveAll(name => TryGetPlayerRun(out _, name));
        }
        if (_availableCommunityNames.Count == 0)
        {
            Log.Exception(new InvalidOperationException("Ran out of generated community names"));
            return false;
        }
        name = _availableCommunityNames.GetRandom(out var index);
        _availableCommunityNames.RemoveAt(index);
        return true;
    }

    public void UnlockAchievement(AchievementBase achievement)
    {
        if (!Statistics.Achievements.UnlockAchievement(achievement.Id)) return;
        user.UnlockAchievement(achievement);
        Save();
    }

    public bool IsAchievementUnlocked(AchievementBase achievement)
    {
        if (user.IsAchievementUnlocked(achievement.Id)) Statistics.Achievements.UnlockAchievement(achievement.Id);
        return Statistics.Achievements.IsAchievementUnlocked(achievement.Id);
    }

    /// <summary>Writes the statistics, with what another game on the same folder has added to them.</summary>
    public void Save()
    {
        user.LoadFile(StatisticsFileName, result =>
        {
            PlayerStatistics.TryRead(result, out var known);
            foreach (var id in known.Achievements.Unlocked) Statistics.Achievements.UnlockAchievement(id);
        });
        Write();
    }

    void Write()
    {
        _mustWrite = false;
        try { user.SaveFile(StatisticsFileName, Statistics.Write(), null); }
        catch (Exception error) when (error.IsFileFault())
        {
            _mustWrite = true;
            Log.Warning($"Unable to save JSON file: {StatisticsFileName}: {error.Message}");
        }
    }

    public void LoadFile(string path, Action<StorageActionResult> callback) => user.LoadFile(path, callback);

    public void SaveFile(string path, byte[] bytes, Action<StorageActionResult>? callback) =>
        user.SaveFile(path, bytes, callback);

    public void RemoveFile(string path, Action<StorageActionResult>? callback) => user.RemoveFile(path, callback);
}
