/*
 * Keeps the counts of a run by listening to game events and adding to dictionaries keyed by actor
 * type, item, building, marker kind or action title. Initialize connects the listeners and zeroes
 * the camera totals but leaves the other tallies alone. Clear empties those tallies and leaves the
 * listeners and camera totals alone, so neither replaces the other. Readers ask through the
 * getters, where a key that was not counted reads as 0.
 */
namespace WrackleGame;

/// <summary>
/// The tallies of a run, from which quests and conditions count. It learns everything from game events and outlives scenes.
/// </summary>
public sealed partial class GameStatsManager
{
    readonly GameEventListeners _listeners = new();
    /// <summary>
    /// An entry is made by the first spawn, rescue or death of its type. Reading does not make one.
    /// </summary>
    readonly Dictionary<ActorType, ActorStats> _actorStats = [];
    /// <summary>By the term of the action's title, since each landmark has copies of its own.</summary>
    readonly Dictionary<string, int> _landmarkActionsInProgress = [];
    readonly Dictionary<ItemProperties, int> _salvagedMarkerItems = [], _salvagedLandmarkItems = [], _salvagedSalvagerItems = [];
    readonly Dictionary<ItemProperties, int> _itemProductionsQueued = [], _itemsProduced = [], _itemsFarmed = [];
    readonly Dictionary<BuildableProperties, int> _buildablesBuilt = [];
    readonly Dictionary<MarkerCursorProperties, int> _markersPlaced = [];

    public GameData GameData { get; } = new();
    public int RegionsScoutedCount { get; private set; }
    public float TotalCameraMovedDistance { get; private set; }
    public float TotalCameraRotationChanges { get; private set; }
    public float TotalCameraZoomChanges { get; private set; }
    public bool HasEverResetCamera { get; private set; }

    /// <summary>For each load of the game scene. A save brings its own tallies later.</summary>
    public void Initialize()
    {
        // Who is taught to move the view does it then, whatever was done in the town before.
        (TotalCameraMovedDistance, TotalCameraRotationChanges, TotalCameraZoomChanges, HasEverResetCamera) = (0, 0, 0, false);
        // Drops the subscriptions of the previous call first. Without this, a second Initialize
        // would leave two listeners for an event and count it twice.
        _listeners.RemoveAll();
        _listeners.Add<LandmarkNotificationEvent>(GameEventType.LandmarkSpawned, OnLandmarkSpawned);
        _listeners.Add<ActorEvent>(GameEventType.ActorRescue, OnActorRescued);
        _listeners.Add<ActorEvent>(GameEventType.ActorDeath,
            death => _actorStats.GetOrCreate(death.ActorDescriptor.ActorType).DeathCount++);
        _listeners.Add(GameEventType.RegionScouted, () => RegionsScoutedCount++);
        _listeners.Add<CameraGameEvent>(GameEventType.ManualCameraMovement,
            move => TotalCameraMovedDistance += move.DistanceMoved);
        // Sums the size of each turn, so opposite turns add up instead of cancelling: 30 and then
        // -20 give 50, not 10. Zoom is summed the same way.
        _listeners.Add<CameraGameEvent>(GameEventType.ManualCameraRotation,
            turn => TotalCameraRotationChanges += MathF.Abs(turn.Rotation));
        _listeners.Add<CameraGameEvent>(GameEventType.ManualCameraZoom, zoom => TotalCameraZoomChanges += MathF.Abs(zoom.Zoom));
        _listeners.Add(GameEventType.CameraReset, () => HasEverResetCamera = true);
        _listeners.Add<LandmarkNotificationEvent>(GameEventType.LandmarkNotificationWorking, OnLandmarkActionStarted);
        _listeners.Add<LandmarkNotificationEvent>(GameEventType.LandmarkNotificationIdle, OnLandmarkActionStopped);
        CountSalvage(GameEventType.AgentActionSalvagedMarkerItem, _salvagedMarkerItems);
        CountSalvage(GameEventType.AgentActionSalvagedLandmarkItem, _salvagedLandmarkItems);
        CountSalvage(GameEventType.AgentActionSalvagedSalvagerItem, _salvagedSalvagerItems);
        _listeners.Add<ItemEvent>(GameEventType.ProducerItemQueued, OnItemProductionQueued);
        _listeners.Add<ItemEvent>(GameEventType.ProducerItemProduced, OnItemProduced);
        _listeners.Add<ItemEvent>(GameEventType.ItemFarmed, OnItemFarmed);
        _listeners.Add<BuildableEvent>(GameEventType.BuildableBuilt,
            built => _buildablesBuilt.IncrementCount(built.BuildableProperties));
        _listeners.Add<MarkerEvent>(GameEventType.MarkerPlaced,
            buoy => _markersPlaced.IncrementCount(buoy.Marker.MarkerCursorProperties));
    }

    /// <summary>What the player has done with the camera stays until the next town.</summary>
    public void Clear()
    {
        // The dictionaries are emptied in place because the salvage listeners hold on to the
        // instances they were given. A new dictionary would stay empty while the old one went on
        // counting.
        _actorStats.Clear();
        _landmarkActionsInProgress.Clear();
        _salvagedMarkerItems.Clear();
        _salvagedLandmarkItems.Clear();
        _salvagedSalvagerItems.Clear();
        _itemProductionsQueued.Clear();
        _itemsProduced.Clear();
        _itemsFarmed.Clear();
        _buildablesBuilt.Clear();
        _markersPlaced.Clear();
        RegionsScoutedCount = 0;
    }

    /// <summary>
    /// Static, so it reads the manager held by GameManager. A type without an entry gives 0 for
    /// whatever stat is asked, and so a last day of 0 can also mean that it has not happened.
    /// </summary>
    public static int GetActorStat(ActorType type, ActorStat stat) =>
        GameManager.GameStatsManager._actorStats.GetValueOrDefault(type)?.GetValue(stat) ?? 0;

    /// <summary>
    /// Goes through the same key as the start and stop handlers. No action, or one whose title has
    /// no text, gives 0.
    /// </summary>
    public int GetLandmarkActionsInProgressCount(LandmarkAction? action) =>
        KeyOf(action) is { } key ? _landmarkActionsInProgress.GetValueOrDefault(key) : 0;

    public int GetSalvagedMarkerItemsCount(ItemProperties item) => _salvagedMarkerItems.GetValueOrDefault(item);

    public int GetSalvagedLandmarkItemsCount(ItemProperties item) => _salvagedLandmarkItems.GetValueOrDefault(item);

    public int GetSalvagedSalvagerItemCount(ItemProperties item) => _salvagedSalvagerItems.GetValueOrDefault(item);

    public int GetItemProductionsQueuedCount(ItemProperties item) => _itemProductionsQueued.GetValueOrDefault(item);

    public int GetProducedItemsCount(ItemProperties item) => _itemsProduced.GetValueOrDefault(item);

    /// <summary>
    /// Adds up all produced kinds that share the type: 3 of one kind and 2 of another give 5.
    /// </summary>
    public int GetProducedItemsCount(ItemType itemType) => _itemsProduced.SumWhere(item => item.ItemType == itemType);

    public int GetFarmedItemCount(ItemProperties item) => _itemsFarmed.GetValueOrDefault(item);

    public int GetBuildablesBuiltCount(BuildableProperties building) => _buildablesBuilt.GetValueOrDefault(building);

    /// <summary>Of all kinds of buoy that could fetch this item.</summary>
    public int GetMarkersPlacedCount(ItemProperties item) =>
        _markersPlaced.SumWhere(buoy => item.HasAnyTag(buoy.AllowedItemTags));

    /// <summary>
    /// Each listener captures the tally passed here, which lets one method serve three events that
    /// differ only in where they count.
    /// </summary>
    void CountSalvage(GameEventType type, Dictionary<ItemProperties, int> tally) =>
        _listeners.Add<AgentActionItemPropertiesEvent>(type, salvage => tally.IncrementCount(salvage.ItemProperties));

    /// <summary>
    /// Null when there is no action or no title text. Callers must test for that, since a
    /// dictionary takes no null key.
    /// </summary>
    static string? KeyOf(LandmarkAction? action) => action is { Title.HasText: true } ? action.Title.Term : null;

    /// <summary>
    /// An actor counts as spawned when a landmark offering its rescue appears. Landmarks without
    /// actions, or without a rescue still to be done, are passed over.
    /// </summary>
    void OnLandmarkSpawned(LandmarkNotificationEvent spawned)
    {
        if (spawned.LandmarkBehaviour is not ActionsBehaviour landmark) return;
        if (!landmark.TryReturnAction(out LandmarkActionRescue? rescue, includeCompleted: false)) return;
        var stats = _actorStats.GetOrCreate(rescue.ActorType);
        stats.SpawnedCount++;
        // Overwritten at each spawn, so it holds the day of the latest one.
        stats.LastSpawnedDay = TimeManager.DayCount;
    }

    void OnActorRescued(ActorEvent rescue)
    {
        var stats = _actorStats.GetOrCreate(rescue.ActorDescriptor.ActorType);
        stats.RescuedCount++;
        stats.LastRescuedDay = TimeManager.DayCount;
    }

    /// <summary>
    /// Counts landmarks rather than titles: two at work on actions with the same title give 2, and
    /// 1 remains when one of them goes idle.
    /// </summary>
    void OnLandmarkActionStarted(LandmarkNotificationEvent started)
    {
        if (KeyOf(started.LandmarkAction) is { } key) _landmarkActionsInProgress.IncrementCount(key);
    }

    void OnLandmarkActionStopped(LandmarkNotificationEvent stopped)
    {
        if (KeyOf(stopped.LandmarkAction) is { } key) _landmarkActionsInProgress.DecrementCount(key);
    }

    void OnItemProductionQueued(ItemEvent queued)
    {
        if (queued.ItemProperties is { } kind) _itemProductionsQueued.IncrementCount(kind);
    }

    /// <summary>
    /// A finished item moves from one tally to the other, so the queued count is what is still
    /// outstanding. After 3 are queued and 1 is produced, it reads 2 queued and 1 produced. This
    /// needs both events to name the same properties as the key.
    /// </summary>
    void OnItemProduced(ItemEvent produced)
    {
        if (produced.Item?.Properties is not { } kind) return;
        _itemsProduced.IncrementCount(kind);
        _itemProductionsQueued.DecrementCount(kind);
    }

    // Crops and fish farms name no item: only what a recipe grows is counted here.
    void OnItemFarmed(ItemEvent farmed)
    {
        if (farmed.Item?.Properties is { } kind) _itemsFarmed.IncrementCount(kind);
    }

    [Serializable]
    public sealed class ActorStats
    {
        public int SpawnedCount, LastSpawnedDay, RescuedCount, LastRescuedDay, DeathCount;

        /// <summary>
        /// A shallow clone is enough while the fields are plain numbers. A field of a reference
        /// type would be shared between the copies.
        /// </summary>
        public ActorStats Copy() => (ActorStats)MemberwiseClone();

        /// <summary>
        /// A new member of ActorStat needs its own case here. Otherwise asking for it logs an
        /// exception and answers 0.
        /// </summary>
        public int GetValue(ActorStat stat)
        {
            switch (stat)
            {
                case ActorStat.SpawnedCount: return SpawnedCount;
                case ActorStat.LastSpawnedDay: return LastSpawnedDay;
                case ActorStat.RescuedCount: return RescuedCount;
                case ActorStat.LastRescuedDay: return LastRescuedDay;
                case ActorStat.DeathCount: return DeathCount;
                default:
                    Log.Exception(new NotImplementedException($"ActorStat '{stat}' is not kept."));
                    return 0;
            }
        }
    }
}
