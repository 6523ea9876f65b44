using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// Decides at the start of the game scene whether a town is new or comes from a save, and captures the game for saving.
/// Keeps one snapshot of the game in memory, which undoes a rebuilt town by loading it again.
/// </summary>
public partial class PersistenceManager : SceneBehaviour
{
    sealed class AcrossScenes
    {
        public SaveInfo? SaveToLoad;
        public SaveMetaInfo? SaveMetaInfo;
        public byte[]? SnapShot;
        public bool RestoreSnapShot;
    }

    const float FarthestPlace = 1e7f;

    static readonly PerProcess<AcrossScenes> Kept = new(() => new());

    [Authored] IPersistenceFix[] _fixes = [];

    PersistentPropertiesData? _persistentProperties;
    StorageActionResult? _loadSaveResult;
    WorldPersistentData? _restored;

    /// <summary>Whether this scene's town came from a save.</summary>
    public bool IsRestoredGame { get; private set; }

    /// <summary>From the decision to restore until the game starts.</summary>
    public bool IsLoadingSave { get; private set; }

    /// <summary>The save that was loaded last, or that failed to load: a report attaches its file.</summary>
    public static SaveMetaInfo? SaveMetaInfo => Kept.Value.SaveMetaInfo;

    /// <summary>True when a restore was queued, false for a new town.</summary>
    public bool Initialize()
    {
        _references = new(Assets.All<PersistentProperties>());
        // A save that still runs holds the numbers of all objects.
        WrackleSaveTask.FinishRunning();
        // A load that failed half-way left its numbers behind.
        if (PersistenceLifeCycle.State != PersistenceState.None) PersistenceLifeCycle.OnPostPersistenceAction();

        var kept = Kept.Value;
        // Of a town that the player left: it must not come back in this one.
        if (!kept.RestoreSnapShot) ClearSnapShot();
        if (kept is not { RestoreSnapShot: true, SnapShot: not null }
            && !Session.TryLoadSave(out kept.SaveToLoad, result => _loadSaveResult = result))
        {
            _persistentProperties = new(_references);
            kept.SaveMetaInfo = null;
            return false;
        }
        // Named before anything can fail, so that a report offers the right file.
        if (kept.SaveToLoad is { } save) kept.SaveMetaInfo = new(save);
        IsLoadingSave = IsRestoredGame = true;
        LoadingScreen.AddTask(Restore, "Restore");
        return true;
    }

    /// <summary>
    /// Throws when the save can't be read, before anything is made of it: the loading screen then shows the failure.
    /// </summary>
    void Restore()
    {
        var kept = Kept.Value;
        var source = _loadSaveResult ?? new("snapshot", true, kept.SnapShot);
        if (!SaveMetaInfo.TryDeserialize(source, out var file) || !file.TryDeserializeData<WorldPersistentData>(out var record))
            throw new PersistenceException($"'{source.Filename}' can't be loaded");
        _loadSaveResult = null;
        _restored = record;

        GameEventDispatcher.AddListener(GameEventType.GameStart, OnGameStart);
        PersistenceLifeCycle.OnPrePersistenceAction(PersistenceState.Loading);
        _persistentProperties = record.PersistentProperties ?? new(_references);
        _persistentProperties.Restore(_references);
        file.Restore();
        record.Restore();
        LoadingScreen.AddTask(CheckRestored);
    }

    // Right hashes don't make a right town.
    static void CheckRestored()
    {
        if (Community.PlayerCommunity is null) throw new PersistenceException("The save has no town of the player's");
        if (!Construction.Townheart.Exists()) throw new PersistenceException("The save has no town heart");
        if (!TimeManager.TryReturnCurrentDay(out var day) || !float.IsFinite(day.NormalizedDayProgress) || day.CurrentTime < 0)
            throw new PersistenceException("The save has no current day");
        if (!IsOnEarth(WorldManager.TownheartWorldPosition)) throw new PersistenceException("The save's town lies nowhere");
        var town = Community.PlayerCommunity;
        // Players rename a town by renaming its folder.
        if (Session.Profile?.ActiveRun is { IsNamed: true } run && SaveNames.Clean(run.CommunityName) is { Length: > 0 } name)
            town.Name = name;
        foreach (var thing in (IEnumerable<Component>)[.. town.Buildables, .. town.Agents, .. town.Birds, .. town.Markers])
            if (!IsOnEarth(thing.Transform.ToWorld(Vector3.One)))
                throw new PersistenceException($"The save's '{thing.SceneObject.Name}' lies nowhere");
    }

    /// <summary>Nor is what is not a number.</summary>
    public static bool IsOnEarth(Vector3 place) => place.Length() < FarthestPlace;

    /// <summary>
    /// Marks the save whose load has just failed, so that Continue goes to the next one; none when it was no save.
    /// </summary>
    public static SaveInfo? MarkFailedSave()
    {
        if (GameManager.PersistenceManager is not { IsLoadingSave: true } manager || Kept.Value.SaveToLoad is not { } save)
            return null;
        save.Refuse(manager._loadSaveResult is { Succes: false } ? SaveProblem.Unreadable : SaveProblem.Damaged);
        return save;
    }

    void OnGameStart(GameEvent? gameEvent)
    {
        GameEventDispatcher.RemoveListener(GameEventType.GameStart, OnGameStart);
        foreach (var fix in _fixes) fix.Apply();
        FreeWhatNobodyClaimed(Community.PlayerCommunity!);
        Community.PlayerCommunity!.WatchProjects();
        if (_restored!.GameTime is { IsStopped: true }) GameSpeedManager.ToggleGameSpeedZero();
        ClearSnapShot();
        IsLoadingSave = false;
        // Others wake at the same event and may draw from the dice.
        Frame.AtEnd(_restored.RestoreDice);
        _restored = null;
    }

    // Stores see to their own goods, and drifters to what they carry; this finds the claims that are left anywhere else.
    static void FreeWhatNobodyClaimed(Community town)
    {
        var partitions = Scenes.FindAll<Inventory>(includeInactive: true)
            .Where(holder => holder.InventoryType != InventoryType.Agent)
            .SelectMany(holder => holder.SubInventories).ToList();
        foreach (var item in partitions.SelectMany(partition => partition.ReturnAllItems()))
            if (item.Project is { IsFinished: true }) item.Project = null;
        foreach (var item in partitions.SelectMany(partition => partition.IncomingItems).ToList())
            if (item.InventoryType != InventoryType.Agent && !town.ReturnIsProjectItem(item)) item.UnreserveMoveToInventory();
        partitions.ForEach(town.UnreserveStuckItems);
    }

    public bool ReturnCanSave() => !IsLoadingSave && !LoadingScreen.IsLoading;

    /// <summary>Captures the game. The save it opens ends when the record is serialised.</summary>
    public bool TryGetWorldPersistentData([NotNullWhen(true)] out WorldPersistentData? record)
    {
        record = null;
        return ReturnCanSave() && WorldPersistentData.TryCreateInstance(out record, Definitions);
    }

    /// <summary>Whether the save being loaded was made by an older version of the game.</summary>
    public static bool DoesSaveInfoVersionComeBefore(int major, int minor, int patch) =>
        Kept.Value.SaveToLoad?.GameVersion.ReturnComesBefore(major, minor, patch) == true;

    public static bool HasSaveInfoVersion(int major, int minor, int patch, string? additionalModifiers) =>
        Kept.Value.SaveToLoad?.GameVersion.Is(major, minor, patch, additionalModifiers) == true;

    public static bool ReturnIsRestoredGame() => GameManager.PersistenceManager is { IsRestoredGame: true };
}

/// <summary>Repairs a loaded town whose save lacks something that the story needs.</summary>
public interface IPersistenceFix
{
    void Apply();
}
