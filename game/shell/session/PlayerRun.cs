using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>One playthrough: a town with its folder of saves. Sorting puts the run with the newest save first.</summary>
public sealed partial class PlayerRun : IComparable<PlayerRun>
{
    readonly List<SaveInfo> _saves = [];
    string? _folder;

    /// <summary>Begins a new game. Its town has a proposed name until the player names it.</summary>
    public PlayerRun(PlayerProfile profile, string proposedName, GameSetup setup)
    {
        Profile = profile;
        CommunityName = proposedName;
        IsTutorial = setup.IsTutorial;
        HasStory = setup.HasStory;
        TownheartProperties = setup.TownheartProperties;
        RunSettings = (setup.RunSettings ?? setup.Difficulty?.RunSettings ?? new()).Copy();
    }

    /// <summary>Reads a town that has a folder and bears its name.</summary>
    public PlayerRun(PlayerProfile profile, string folder)
    {
        Profile = profile;
        CommunityName = Path.GetFileName(folder);
        _folder = folder;
    }

    public PlayerProfile Profile { get; }
    public string CommunityName { get; private set; }
    public bool IsNamed => _folder is not null;
    public bool IsTutorial { get; }

    /// <summary>Whether a new game has a story; a loaded one goes on with the scenario in its save.</summary>
    public bool HasStory { get; }

    /// <summary>The run was begun by opening the game scene directly: naming its town makes no save.</summary>
    public bool IsDebugRun { get; init; }

    /// <summary>What the town grows around; the usual one unless the player chose.</summary>
    public BuildableProperties? TownheartProperties { get; }
    public RunSettings RunSettings { get; } = new();

    /// <summary>The town's saves, newest first, unreadable ones included.</summary>
    public IReadOnlyList<SaveInfo> Saves => _saves;

    /// <summary>What a list of towns says of this one.</summary>
    public (int Saves, int Autosaves, long Bytes) ReturnSaveSummary()
    {
        var autosaves = _saves.Count(save => save.Type == SaveType.Autosave);
        return (_saves.Count - autosaves, autosaves, _saves.Sum(save => (long)save.Size));
    }

    public SaveInfo? LoadedSave { get; private set; }
    public SaveInfo? MostRecentSave => _saves.Find(save => save.FindProblem() == SaveProblem.None);

    public int CompareTo(PlayerRun? other) => (MostRecentSave, other?.MostRecentSave) switch
    {
        (null, null) => 0,
        (null, _) => 1,
        (_, null) => -1,
        var (save, others) => save.CompareTo(others),
    };

    public bool TryGetMostRecentSave([NotNullWhen(true)] out SaveInfo? save, SaveType type) =>
        (save = _saves.Find(save => save.Type == type && save.FindProblem() == SaveProblem.None)) is not null;

    /// <summary>Finds the manual save of a name; some systems don't tell "Reef" from "reef".</summary>
    public bool TryGetSave([NotNullWhen(true)] out SaveInfo? save, string name) => TryGetSave(out save, name, SaveType.Manual);

    bool TryGetSave([NotNullWhen(true)] out SaveInfo? save, string name, SaveType type) =>
        (save = _saves.Find(save => save.Type == type && SaveNames.Same(save.Name, name))) is not null;

    /// <summary>Reads what lies in the town's folder now. One that was refused stays so until its file changes.</summary>
    internal void FindSaves()
    {
        if (_folder is null) return;
        var known = _saves.ToDictionary(save => save.Path);
        _saves.Clear();
        foreach (var type in new[] { SaveType.Manual, SaveType.Autosave })
            foreach (var path in SaveFolders.SavesIn(SaveFolders.Of(_folder, type)))
                _saves.Add(known.GetValueOrDefault(path) is { HasChanged: false } save
                    ? save : new(SaveMetaInfo.ReadFacts(path, type)));
        Sorting.SlowSort(_saves);
    }

    /// <summary>Gives the town the player's name, once: its first save makes its folder.</summary>
    public bool SetCommunityName(string name)
    {
        name = SaveNames.Clean(name);
        // Another town may have been laid into the folder since its name was looked for.
        Profile.FindSaves();
        if (_saves.Count > 0 || SaveNames.Check(name) != NameFault.None || Profile.HasInactiveRunWithCommunityName(name))
            return false;
        CommunityName = name;
        _folder = SaveFolders.Of(name);
        if (Community.PlayerCommunity is { } town) town.Name = name;
        if (!IsDebugRun) Save(CommunityName, SaveType.Manual);
        return true;
    }

    /// <summary>
    /// Leaves the town that is being played, and loads this save or the newest one. A damaged one stays where it is, and lists
    /// say so.
    /// </summary>
    public void Continue(SaveInfo? save = null)
    {
        save ??= MostRecentSave;
        if (save is null || LoadingScreen.IsLoading || save.Check() != SaveProblem.None) return;
        // What is about to be loaded must not be written over on leaving.
        if (_sitting?.Path == save.Path) _sitting = null;
        Session.SaveAndThen(() => Load(save));
    }

    internal void Load(SaveInfo save)
    {
        LoadedSave = save;
        _sitting = save == MostRecentSave && save.Kind == SaveKind.Sitting ? save : null;
        Profile.LoadRun(this, loadGameScene: true);
    }

    /// <summary>Begins to read the save that the player has chosen; false for a new town.</summary>
    public bool TryLoadSave([NotNullWhen(true)] out SaveInfo? save, Action<StorageActionResult> callback)
    {
        save = LoadedSave;
        if (save is null) return false;
        Profile.LoadFile(save.Path, callback);
        return true;
    }

    /// <summary>Gets the run ready: the game scene is about to load.</summary>
    public void Begin() => GameEventDispatcher.AddListener(GameEventType.GameStart, OnGameStart);

    public void End()
    {
        GameEvent.Dispatch(GameEventType.GameEnd);
        GameManager.GameStatsManager.Clear();
        ItemFilter.ResetCopyPaste();
    }

    void OnGameStart(GameEvent? gameEvent)
    {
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
