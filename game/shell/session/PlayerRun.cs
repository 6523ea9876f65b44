using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>One playthrough: a town with its folder of saves. Sorting puts the run with the newest save first.</summary>
public sealed partial class PlayerRun : IComparable<PlayerRun>
{
    readonly List<SaveInfo> _saves = [];
    string? _folder;
    SaveInfo? _saveToLoad;

    /// <summary>The last one since the load.</summary>
    SaveInfo? _quickSave;

    /// <summary>A new game. Its town has a proposed name until the player names it.</summary>
    public PlayerRun(PlayerProfile profile, string proposedName, GameSetup setup)
    {
        Profile = profile;
        CommunityName = proposedName;
        IsTutorial = setup.IsTutorial;
        HasStory = setup.HasStory;
        TownheartProperties = setup.TownheartProperties;
        RunSettings = (setup.RunSettings ?? setup.Difficulty?.RunSettings ?? new()).Copy();
    }

    /// <summary>A town that has a folder and bears its name.</summary>
    public PlayerRun(PlayerProfile profile, string folder, IEnumerable<SaveMetaInfo> saves)
    {
        Profile = profile;
        CommunityName = Path.GetFileName(folder);
        _folder = folder;
        _saves.AddRange(saves.Select(save => new SaveInfo(save)).Order());
    }

    public PlayerProfile Profile { get; }
    public string CommunityName { get; private set; }
    public bool IsNamed => _folder is not null;
    public string? Folder => _folder;
    public string? AutosaveFolder => _folder is null ? null : SaveFolders.Of(_folder, SaveType.Autosave);
    public bool IsTutorial { get; }

    /// <summary>Of a new game; a loaded one goes on with the scenario in its save.</summary>
    public bool HasStory { get; }

    /// <summary>Begun by opening the game scene directly: naming its town makes no save.</summary>
    public bool IsDebugRun { get; init; }

    /// <summary>What the town grows around; the usual one unless the player chose.</summary>
    public BuildableProperties? TownheartProperties { get; }
    public RunSettings RunSettings { get; } = new();

    /// <summary>Newest first, unreadable ones included.</summary>
    public IReadOnlyList<SaveInfo> Saves => _saves;

    /// <summary>What a list of towns says of this one.</summary>
    public (int Saves, int Autosaves, long Bytes) ReturnSaveSummary()
    {
        var autosaves = _saves.Count(save => save.Type == SaveType.Autosave);
        return (_saves.Count - autosaves, autosaves, _saves.Sum(save => (long)save.Size));
    }

    public SaveInfo? LoadedSave => _saveToLoad;
    public SaveInfo? MostRecentSave => _saves.Find(save => save.Problem == SaveProblem.None);

    /// <summary>Where Continue leads in this town: back along its attempt, when the last save is damaged.</summary>
    public SaveInfo? SaveToContinue
    {
        get
        {
            var last = Profile.PlayedLast is { } played && _saves.Contains(played) ? played : _saves.FirstOrDefault();
            return FindSafe(last).FirstOrDefault() ?? MostRecentSave;
        }
    }

    /// <summary>The save itself and those before it, the last first, without what was deleted or damaged.</summary>
    IEnumerable<SaveInfo> FindSafe(SaveInfo? save) =>
        LineOf(save).Where(safe => _saves.Contains(safe) && safe.Problem == SaveProblem.None);

    /// <summary>Backwards through one attempt. Copies of a save hold the same moment.</summary>
    IEnumerable<SaveInfo> LineOf(SaveInfo? save)
    {
        for (; save is not null; save = _saves.Find(save.HasGoneOnFrom))
            foreach (var same in _saves.Where(other => other.Order == save.Order).Prepend(save)) yield return same;
    }

    // Where the newest save is damaged, an older one of the same town is nearer to it than what another town saved since.
    public int CompareTo(PlayerRun? other) => (MostRecentSave, other?.MostRecentSave) switch
    {
        (null, null) => 0,
        (null, _) => 1,
        (_, null) => -1,
        _ => _saves[0].CompareTo(other!._saves[0]) is not 0 and var order ? order : IsCopy.CompareTo(other.IsCopy),
    };

    /// <summary>The player copied another town's folder, and has not played on there.</summary>
    bool IsCopy => MostRecentSave is { } save && !SaveNames.Same(save.CommunityName, CommunityName);

    public bool TryGetMostRecentSave([NotNullWhen(true)] out SaveInfo? save, SaveType type) =>
        (save = _saves.Find(save => save.Type == type && save.Problem == SaveProblem.None)) is not null;

    /// <summary>The manual save of that name; some systems don't tell "Reef" from "reef".</summary>
    public bool TryGetSave([NotNullWhen(true)] out SaveInfo? save, string name) => TryGetSave(out save, name, SaveType.Manual);

    bool TryGetSave([NotNullWhen(true)] out SaveInfo? save, string name, SaveType type) =>
        (save = _saves.Find(save => save.Type == type && SaveNames.Same(save.Name, name))) is not null;

    /// <summary>The order of the last save by hand in the past of the game that is being played.</summary>
    public long LastByHand { get; private set; }

    /// <summary>
    /// It holds an earlier moment of the game that is being played, and not another attempt. A copy that the player laid beside
    /// it is kept for a reason, unless he plays on from that one.
    /// </summary>
    bool HasGoneOnFrom(SaveInfo save) => save == _saveToLoad || save.Order == LastByHand && !save.WasLaidByPlayer;

    /// <summary>The player names the town, once: its first save makes its folder.</summary>
    public bool SetCommunityName(string name)
    {
        name = SaveNames.Clean(name);
        if (_saves.Count > 0 || SaveNames.Check(name) != NameFault.None || !TryTakeName(name)) return false;
        if (!IsDebugRun) Save(CommunityName, SaveType.Manual);
        return true;
    }

    bool TryTakeName(string name)
    {
        if (Profile.HasInactiveRunWithCommunityName(name)) return false;
        CommunityName = name;
        _folder = SaveFolders.Of(name);
        if (Community.PlayerCommunity is { } town) town.Name = CommunityName;
        return true;
    }

    /// <summary>
    /// Loads the game scene with this save, or with the one that was played last. A damaged one stays where it is, and lists say
    /// so.
    /// </summary>
    public void Continue(SaveInfo? save = null)
    {
        var isPicked = save is not null;
        var usual = SaveToContinue;
        save ??= usual;
        if (save is null || LoadingScreen.IsLoading) return;
        // The town that is being played would be gone, and this one not there.
        if (save.Check() != SaveProblem.None)
        {
            GameEvent.Dispatch(GameEventType.SavesFound);
            return;
        }
        (_saveToLoad, _lastMorning, LastByHand) = (save, null, save.LastByHand);
        // Who picked it from the list to try something finds it there again.
        _goesOnFrom = isPicked ? null : save;
        _written = (save, 0);
        _lookedAt = save == usual || Profile.IsNewest(save) ? null : save;
        _mustRemember = true;
        _quickSave = null;
        _others.Clear();
        Profile.LoadRun(this, loadGameScene: true);
    }

    /// <summary>False for a new town.</summary>
    public bool TryLoadSave([NotNullWhen(true)] out SaveInfo? save, Action<StorageActionResult> callback)
    {
        save = _saveToLoad;
        if (save is null) return false;
        Profile.LoadFile(save.Path, callback);
        return true;
    }

    /// <summary>The game scene is about to load.</summary>
    public void Begin() => GameEventDispatcher.AddListener(GameEventType.GameStart, OnGameStart);

    public void End()
    {
        ForgetLoss();
        GameEvent.Dispatch(GameEventType.GameEnd);
        GameManager.GameStatsManager.Clear();
        ItemFilter.ResetCopyPaste();
    }

    void OnGameStart(GameEvent? gameEvent)
    {
        _lookEnd = TimeManager.HoursLived + LongestLook;
        GameEventDispatcher.RemoveListener(GameEventType.GameStart, OnGameStart);
        GameEventDispatcher.AddListener(GameEventType.GameEnd, OnGameEnd);
        GameEventDispatcher.AddListener(GameEventType.DayStarted, OnDayStarted);
    }

    void OnGameEnd(GameEvent? gameEvent)
    {
        GameEventDispatcher.RemoveListener(GameEventType.GameEnd, OnGameEnd);
        GameEventDispatcher.RemoveListener(GameEventType.DayStarted, OnDayStarted);
    }

    // Everybody else has his morning first: the story may put a castaway into the sea.
    void OnDayStarted(GameEvent? gameEvent) => FinalUpdate.RegisterEndOfFrameOneShot(Autosave);

    public override string ToString() => CommunityName;
}
