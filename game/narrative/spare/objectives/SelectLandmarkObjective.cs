/*
 * Completes when the player selects a fitting landmark. Tutorial mode accepts a kind, or any
 * landmark if none is authored; LandmarkVariable mode accepts only the one held in the quest's
 * variable. Matches holds that rule for both the current selection, read by IsCompleted, and the
 * LandmarkSelected event. A bearing leads to the variable's landmark while the objective is
 * active.
 */
namespace WrackleGame;

/// <summary>Click a landmark: one of a kind, or the quest's own.</summary>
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

    /// <summary>
    /// The base's way comes first; otherwise it is the nearest landmark of the authored kind, and
    /// null once completed or where no kind or world is found.
    /// </summary>
    public override object? Way => base.Way ?? (_specificLandmark.TryGet(out var kind) && !IsCompleted()
        && WorldManager.TryReturnWorld(out var world) ? world.GetNearestLandmarkOfType(kind) : null);

    protected override SpawnerObjectiveBearing Bearing => _bearing;

    LandmarkSpawner? Variable => Quest?.GetVariableValue<LandmarkSpawner>(this, _landmarkVariable);

    string KindName => _specificLandmark.TryGet(out var kind) ? kind.Name : "Any";

    bool IsSelected => Matches(Selector.ReturnSelectedObjectComponent<Landmark>(ObjectType.Landmark).OrNull()?.Behaviour);

    /// <summary>
    /// The current selection counts too, so a landmark selected before the objective began needs no
    /// second click.
    /// </summary>
    public override bool IsCompleted() => base.IsCompleted() || IsSelected;

    public override void Initialize()
    {
        if (!InitializeIsCompleted()) Listen(GameEventType.LandmarkSelected, OnLandmarkSelected);
    }

    public override void Uninitialize()
    {
        _bearing.Uninitialize();
        base.Uninitialize();
    }

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        // The bearing is set up only here, at activation, since it needs the landmark from the
        // quest variable; Tutorial mode, a finished objective or an empty variable leaves it
        // without a target.
        if (active && _landmarkMode == LandmarkMode.LandmarkVariable && !IsCompleted() && Variable is { } landmark)
            _bearing.Initialize(this, landmark);
        _bearing.SetActive(active);
    }

    public override string GetNonLocalizedDescription() =>
        $"Select Landmark: {KindName} with action: {_requiredLandmarkAction?.Name ?? "Any"}";

    public override string? GetParameterValue(string name)
    {
        if (name != "LANDMARK") return base.GetParameterValue(name);
        // Texts name the kind in Tutorial mode and the actual landmark otherwise, with "NULL"
        // showing in the text if the variable is empty.
        return _landmarkMode == LandmarkMode.Tutorial ? KindName : Variable?.Name ?? "NULL";
    }

    bool Matches(LandmarkBehaviour? landmark)
    {
        if (landmark is null) return false;
        // An empty variable matches nothing, because the landmark is known not to be null here; an
        // empty kind, in contrast, matches everything.
        var isWanted = _landmarkMode == LandmarkMode.LandmarkVariable
            ? landmark == Variable?.LandmarkBehaviour
            : !_specificLandmark.TryGet(out var kind) || kind.ReturnIsLandmarkBehaviour(landmark);
        // Without a required action the kind alone decides; with one, a landmark of the right kind
        // that has no actions is still refused.
        if (!isWanted || _requiredLandmarkAction is null) return isWanted;
        return landmark is ActionsBehaviour actions && actions.ReturnHasLandmarkAction(_requiredLandmarkAction);
    }

    void OnLandmarkSelected(GameEvent? gameEvent)
    {
        // An event of another type, or without a behaviour, becomes null here, which Matches
        // refuses.
        if (Matches((gameEvent as LandmarkNotificationEvent)?.LandmarkBehaviour)) SetCompleted(true, true);
    }
}
