namespace WrackleGame;

/// <summary>Have a region drawn on the chart: any, or the one around a lookout. To climb another may serve as well.</summary>
public sealed class ScoutRegionObjective : QuestObjectiveBase
{
    public enum Mode { LandmarkVariable = 0, AnyRegion = 1 }

    [Authored] Mode _mode;
    [Authored] int _landmarkVariable;
    [Authored] SpawnerObjectiveBearing _bearing = new();
    [Authored] bool _reinitializeOnMapActivated = true;

    LandmarkSpawner? _targetLandmark;

    public ScoutRegionObjective() => _supportedDialogueTriggers.AddRange(LandmarkTalks.Moments);

    LandmarkSpawner? Variable => Quest?.GetVariableValue<LandmarkSpawner>(this, _landmarkVariable);

    public override bool IsCompleted() => base.IsCompleted() || (_mode == Mode.AnyRegion
        ? GameManager.GameStatsManager.RegionsScoutedCount >= 1
        : (_targetLandmark ?? Variable)?.ScoutingState == ScoutingState.Scouted);

    public override void Initialize()
    {
        if (InitializeIsCompleted()) return;
        if (!TryFindTarget())
        {
            Log.Error($"Unable to find target landmark for ScoutRegionObjective in '{_mode}' mode.");
            SetCompleted(true, false);
            return;
        }
        Listen(GameEventType.RegionScouted, OnRegionScouted);
        CompleteOn<LandmarkNotificationEvent>(GameEventType.LandmarkActionCompleted, HasClimbedAnother);
        if (_reinitializeOnMapActivated) Listen(GameEventType.MapActivated, _ => TryFindTarget());
        if (_mode == Mode.LandmarkVariable) LeadToNearest(_bearing, _landmarkVariable, HasLookout);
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
        if (_mode == Mode.AnyRegion) return true;
        _targetLandmark = Variable;
        if (_targetLandmark is not null) _bearing.Initialize(this, _targetLandmark);
        _bearing.SetActive(_targetLandmark is not null);
        return _targetLandmark is not null;
    }

    void OnRegionScouted(GameEvent? gameEvent)
    {
        if (_targetLandmark is null || (gameEvent as ScoutingEvent)?.Region == _targetLandmark.Region) SetCompleted(true, true);
    }

    static bool HasLookout(LandmarkSpawner place) =>
        place.LandmarkBehaviour is ActionsBehaviour landmark
        && landmark.TryReturnAction<LandmarkActionRevealMap>(out _, includeCompleted: false);

    bool HasClimbedAnother(LandmarkNotificationEvent done) =>
        done.LandmarkAction is LandmarkActionRevealMap && Quest?.IsServedBy(_landmarkVariable, done.LandmarkBehaviour) == true;
}
