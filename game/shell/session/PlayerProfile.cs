using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>What outlives a single game: the player's runs, the one he plays, and his achievements.</summary>
public sealed class PlayerProfile(IUser user)
{
    public const string StatisticsFileName = "statistics.wvt";

    readonly List<string> _availableCommunityNames = [];

    public IUser User => user;
    public int UserId => user.Id;

    /// <summary>The run with the newest save first.</summary>
    public List<PlayerRun> Runs { get; } = [];

    /// <summary>Towns that have saves, readable or not.</summary>
    public IEnumerable<PlayerRun> SavedRuns => Runs.Where(run => run.Saves.Count > 0);

    public bool HasRuns => Runs.Count > 0;
    public PlayerRun? ActiveRun { get; private set; }
    public PlayerStatistics Statistics { get; private set; } = new();

    public void Load(Action? callback = null)
    {
        FindSaves();
        user.LoadFile(StatisticsFileName, result =>
        {
            if (!PlayerStatistics.TryRead(result, out var statistics)) user.SetAside(result);
            Statistics = statistics;
            callback?.Invoke();
        });
    }

    /// <summary>For who is about to list them: others copy files into the folder or take them away.</summary>
    public void FindSaves()
    {
        WrackleSaveTask.FinishRunning();
        user.LoadPlayerRuns(this, () =>
        {
            foreach (var run in Runs) run.FindSaves();
            RemoveEmptyRuns();
            SortRuns();
        });
    }

    public void OnPlayerRunLoaded(string folder)
    {
        if (!Runs.Exists(run => run.IsNamed && SaveNames.Same(run.CommunityName, Path.GetFileName(folder))))
            Runs.Add(new(this, folder));
    }

    // Stable, so that lists don't jump.
    internal void SortRuns() => Sorting.SlowSort(Runs);

    /// <summary>A town goes with its last save, unless it is being played.</summary>
    internal void RemoveEmptyRuns() => Runs.RemoveAll(run => run != ActiveRun && run.Saves.Count == 0);

    /// <summary>
    /// Nothing happens while a scene loads, here and in the two other ways out of one: a button can be pressed twice.
    /// </summary>
    public void StartRun(GameSetup setup)
    {
        if (LoadingScreen.IsLoading) return;
        WorldManager.SetTileProperties(setup.TileProperties);
        LoadRun(new(this, TryGetCommunityName(out var name) ? name : "", setup), loadGameScene: true);
    }

    /// <summary>For tools and tests: the game scene without the menu.</summary>
    public void StartDebugRun(bool loadGameScene, GameSetup setup = default) =>
        LoadRun(new(this, "Editor Town", setup) { IsDebugRun = true }, loadGameScene);

    public void LoadRun(PlayerRun run, bool loadGameScene)
    {
        LeaveActiveRun();
        ActiveRun = run;
        if (!Runs.Contains(run)) Runs.Add(run);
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
        RemoveEmptyRuns();
    }

    public bool TryGetPlayerRun([NotNullWhen(true)] out PlayerRun? run, string communityName) =>
        (run = Runs.Find(run => SaveNames.Same(run.CommunityName, communityName))) is not null;

    /// <summary>Whether another town has that name, and so that folder.</summary>
    public bool HasInactiveRunWithCommunityName(string communityName) =>
        Runs.Exists(run => run != ActiveRun && SaveNames.Same(run.CommunityName, communityName));

    /// <summary>Where Continue leads. Sorted anew: a save may have been deleted or found damaged since.</summary>
    public bool TryGetMostRecentlySavedRun([NotNullWhen(true)] out PlayerRun? run) =>
        (run = Runs.Order().FirstOrDefault(run => run.MostRecentSave is not null)) is not null;

    /// <summary>For the next save: the time itself, unless a clock that was ahead has already gone beyond it.</summary>
    internal long ReturnNextOrder(DateTime now) =>
        Runs.SelectMany(run => run.Saves).Aggregate(now.Ticks, (next, save) => Math.Max(next, save.Order + 1));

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
        try { user.SaveFile(StatisticsFileName, Statistics.Write(), null); }
        catch (Exception error) when (error.IsFileFault())
        {
            Log.Warning($"Unable to save JSON file: {StatisticsFileName}: {error.Message}");
        }
    }

    public void LoadFile(string path, Action<StorageActionResult> callback) => user.LoadFile(path, callback);

    public void SaveFile(string path, byte[] bytes, Action<StorageActionResult>? callback) =>
        user.SaveFile(path, bytes, callback);

    public void RemoveFile(string path, Action<StorageActionResult>? callback) => user.RemoveFile(path, callback);
}
