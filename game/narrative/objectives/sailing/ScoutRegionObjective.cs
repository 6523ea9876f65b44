/*
 * Completes when a region has been scouted, and leads the player to a lookout until then.
 * TryFindTarget sets the landmark and points the bearing at it; Initialize calls it before it
 * listens, and again on each map opening if _reinitializeOnMapActivated is set. Several events can
 * finish the objective, and IsCompleted answers from the current state of the game.
 */
namespace WrackleGame;

/// <summary>Have a region drawn on the chart: any, or the one around a lookout.</summary>
public sealed class ScoutRegionObjective : QuestObjectiveBase
{
    public enum Mode { LandmarkVariable = 0, AnyRegion = 1 }

    [Authored] Mode _mode;
    [Authored] int _landmarkVariable;
    [Authored] SpawnerObjectiveBearing _bearing = new();
    [Authored] bool _reinitializeOnMapActivated = true;

    /// <summary>To know the landmark and the sea around it isn't enough: somebody has to look round from its top.</summary>
    [Authored] bool _needsClimb;

    LandmarkSpawner? _targetLandmark;

    public ScoutRegionObjective() => _supportedDialogueTriggers.AddRange(LandmarkTalks.Moments);

    protected override SpawnerObjectiveBearing Bearing => _bearing;

    LandmarkSpawner? Variable => Quest?.GetVariableValue<LandmarkSpawner>(this, _landmarkVariable);

    /// <summary>
    /// AnyRegion reads the total from the statistics, so a region scouted before this objective
    /// began counts as well. The other mode falls back to the variable because this may be asked
    /// before TryFindTarget has set _targetLandmark.
    /// </summary>
    public override bool IsCompleted() => base.IsCompleted() || (_mode == Mode.AnyRegion
        ? GameManager.GameStatsManager.RegionsScoutedCount >= 1
        : (_targetLandmark ?? Variable) is { } target && IsKnown(target));

    public override void Initialize()
    {
        if (InitializeIsCompleted()) return;
        // Fails only in LandmarkVariable mode, when the variable holds no landmark.
        if (!TryFindTarget())
        {
            Log.Error($"Unable to find target landmark for ScoutRegionObjective in '{_mode}' mode.");
            SetCompleted(true, false);
            return;
        }
        // When a climb is needed, a scouted region proves nothing, so only the checks below can
        // complete the objective.
        if (!_needsClimb) Listen(GameEventType.RegionScouted, OnRegionScouted);
        CompleteOn<GameEvent>(GameEventType.WorldMapStoppedMoving, _ => IsCompleted());
        CompleteOn<LandmarkNotificationEvent>(GameEventType.LandmarkActionCompleted, done =>
            done.LandmarkAction is LandmarkActionRevealMap && done.LandmarkBehaviour == _targetLandmark?.LandmarkBehaviour);
        if (_reinitializeOnMapActivated) Listen(GameEventType.MapActivated, _ => TryFindTarget());
    }

    public override void Uninitialize()
    {
        base.Uninitialize();
        _bearing.Uninitialize();
    }

    public override string GetNonLocalizedDescription() => "Scout a Region";

    public override bool IsObjectInContext(object? target, DialogueTriggerType dialogueTriggerType) =>
        LandmarkTalks.LandmarkOf(target, dialogueTriggerType) is { } landmark && landmark == _targetLandmark?.LandmarkBehaviour;

    bool TryFindTarget()
    {
        var isAnywhere = _mode == Mode.AnyRegion;
        // In AnyRegion mode _targetLandmark stays null: the nearest lookout is only a hint for the
        // bearing, and scouting elsewhere counts just as well.
        if (!isAnywhere) _targetLandmark = Variable;
        var shown = isAnywhere ? FindNearestLookout() : _targetLandmark;
        // Initialize resets the bearing to inactive, so the SetActive call after it takes effect
        // and announces the bearing again, even for the same landmark.
        if (shown is not null) _bearing.Initialize(this, shown);
        _bearing.SetActive(shown is not null);
        // AnyRegion succeeds without a lookout to show; the bearing is then merely switched off.
        return isAnywhere || shown is not null;
    }

    /// <summary>Of those that the player has heard of.</summary>
    static LandmarkSpawner? FindNearestLookout() => WorldManager.TryReturnWorld(out var world)
        ? world.GetAllScoutingLandmarks().Where(place => place.ScoutingState >= ScoutingState.Rumored)
            .MinBy(place => Vector3.DistanceSquared(place.WorldPosition, world.ShownTownheartPosition))
        : null;

    void OnRegionScouted(GameEvent? gameEvent)
    {
        // Without a target landmark any region will do; with one, only the region that it lies in.
        if (_targetLandmark is null || (gameEvent as ScoutingEvent)?.Region == _targetLandmark.Region) SetCompleted(true, true);
    }

    /// <summary>
    /// A finished climb is what is being looked for, so completed actions have to be included in
    /// the search.
    /// </summary>
    bool IsKnown(LandmarkSpawner place) => _needsClimb
        ? place.LandmarkBehaviour is ActionsBehaviour landmark
            && landmark.TryReturnAction<LandmarkActionRevealMap>(out var climb, includeCompleted: true) && climb.IsCompleted
        : place.ScoutingState == ScoutingState.Scouted;
}
