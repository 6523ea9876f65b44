/*
 * Completes when the player selects a landmark that passes Matches, which tests the kind or the
 * quest's variable and then the required action. Where IsLasting holds, _wasSelected remembers the
 * click and IsCompleted reads it; otherwise IsCompleted goes by what is selected at the moment.
 * For a lasting objective OnStoppedMoving drops that memory once no matching landmark is within
 * the interaction radius.
 */
namespace WrackleGame;

/// <summary>
/// Click a landmark: one of a kind, or the quest's own. One that lasts is open again when the town has stopped out of its reach.
/// </summary>
public sealed class SelectLandmarkObjective : QuestObjectiveBase
{
    public enum LandmarkMode { Tutorial = 0, LandmarkVariable = 1 }

    [Authored] LandmarkMode _landmarkMode;

    /// <summary>Left out: any landmark.</summary>
    [Authored] LandmarkBehaviourProviderReference _specificLandmark;

    [Authored] int _landmarkVariable;

    /// <summary>The landmark must have an action of this class that is still to be done.</summary>
    [Authored] LandmarkAction? _requiredLandmarkAction;

    [Authored] SpawnerObjectiveBearing _bearing = new();

    bool _wasSelected;

    /// <summary>
    /// The base's place goes first. Failing that, it is the nearest landmark of the given kind, and
    /// null when no kind is given, the objective is completed or there is no world.
    /// </summary>
    public override ISpawner? Place => base.Place ?? (_specificLandmark.TryGet(out var kind) && !IsCompleted()
        && WorldManager.TryReturnWorld(out var world) ? world.GetNearestLandmarkOfType(kind) : null);

    protected override SpawnerObjectiveBearing Bearing => _bearing;

    LandmarkSpawner? Variable => Quest?.GetVariableValue<LandmarkSpawner>(this, _landmarkVariable);

    string KindName => _specificLandmark.TryGet(out var kind) ? kind.Name : "Any";

    bool IsSelected => Matches(Selector.ReturnSelectedObjectComponent<Landmark>(ObjectType.Landmark).OrNull()?.Behaviour);

    public override bool IsCompleted() => base.IsCompleted() || (IsLasting ? _wasSelected : IsSelected);

    public override void Initialize()
    {
        // Comes before the completion check, so that for a lasting objective a landmark that is
        // already selected counts without another click.
        _wasSelected |= IsSelected;
        if (InitializeIsCompleted()) return;
        Listen(GameEventType.LandmarkSelected, OnLandmarkSelected);
        if (IsLasting) Listen(GameEventType.WorldMapStoppedMoving, OnStoppedMoving);
    }

    public override void SetCompleted(bool sendEvent)
    {
        _wasSelected = true;
        base.SetCompleted(sendEvent);
    }

    public override void Uninitialize()
    {
        _bearing.Uninitialize();
        base.Uninitialize();
    }

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        // Only in this mode is there one certain landmark to point to. The bearing gets its target
        // before it is switched on below.
        if (active && _landmarkMode == LandmarkMode.LandmarkVariable && !IsCompleted() && Variable is { } landmark)
            _bearing.Initialize(this, landmark);
        _bearing.SetActive(active);
    }

    public override string GetNonLocalizedDescription() =>
        $"Select Landmark: {KindName} with action: {_requiredLandmarkAction?.Name ?? "Any"}";

    public override string? GetParameterValue(string name)
    {
        if (name != "LANDMARK") return base.GetParameterValue(name);
        return _landmarkMode == LandmarkMode.Tutorial ? KindName : Variable?.Name ?? "NULL";
    }

    bool Matches(LandmarkBehaviour? landmark)
    {
        if (landmark is null) return false;
        // An unset variable yields null, which can't equal the landmark because null was turned
        // away above. In the other mode a missing kind lets every landmark through.
        var isWanted = _landmarkMode == LandmarkMode.LandmarkVariable
            ? landmark == Variable?.LandmarkBehaviour
            : !_specificLandmark.TryGet(out var kind) || kind.ReturnIsLandmarkBehaviour(landmark);
        if (!isWanted || _requiredLandmarkAction is null) return isWanted;
        return landmark is ActionsBehaviour actions && actions.ReturnHasLandmarkAction(_requiredLandmarkAction);
    }

    /// <summary>
    /// Looks for any matching landmark, not just the one clicked: with a kind given, a second
    /// landmark of that kind nearby is enough.
    /// </summary>
    bool IsInReach() => WorldManager.TryReturnWorld(out var world) && world.AllLandmarks.Any(place =>
        place.WorldPosition.IsInRangeXZ(world.ShownTownheartPosition, GameplaySettings.ReturnInteractionRadius())
        && Matches(place.LandmarkBehaviour));

    void OnStoppedMoving(GameEvent? gameEvent)
    {
        // After a click, a stop out of reach gives true && false, so the memory is cleared. Back
        // within reach it stays false until a matching landmark is selected again.
        _wasSelected = (_wasSelected || IsSelected) && IsInReach();
        ReportProgress();
    }

    void OnLandmarkSelected(GameEvent? gameEvent)
    {
        // An event of another type casts to null, which Matches refuses.
        if (Matches((gameEvent as LandmarkNotificationEvent)?.LandmarkBehaviour)) SetCompleted(true, true);
    }
}
