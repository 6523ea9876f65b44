/*
 * Counts pieces of one item salvaged from landmarks. The base class keeps the count and completes
 * the objective; this class gives it the event to listen for, the statistic to start from and, on
 * request, a landmark for the bearing to point to.
 */
namespace WrackleGame;

/// <summary>Salvage from any landmark; its bearing may point to one that holds the item.</summary>
public sealed class SalvageLandmarkObjective : SalvageObjectiveBase
{
    [Authored] ObjectiveAmountInitialization _salvagedAmountInitialization;
    [Authored] bool _targetLandmarkVariable;
    [Authored] int _landmarkVariable;

    public SalvageLandmarkObjective() : base(GameEventType.AgentActionSalvagedLandmarkItem) =>
        _supportedDialogueTriggers.AddRange(LandmarkTalks.Moments);

    protected override SpawnerObjectiveBearing Bearing => _bearing;

    protected override ObjectiveAmountInitialization AmountInitialization => _salvagedAmountInitialization;

    protected override int SalvagedSoFar => GameManager.GameStatsManager.GetSalvagedLandmarkItemsCount(_itemProperties);

    public override void Initialize()
    {
        base.Initialize();
        // Asked after the base has set the starting count, so an objective that the earlier
        // salvage already fulfils gets no bearing.
        if (!_targetLandmarkVariable || IsCompleted()) return;
        if (Quest?.GetVariableValue<LandmarkSpawner>(this, _landmarkVariable) is not { } landmark) return;
        _bearing.Initialize(this, landmark);
    }

    public override string GetNonLocalizedDescription() => $"Salvage Landmark: {ItemName}";

    /// <summary>
    /// A landmark whose salvage action is completed doesn't fit, even if it once held the item.
    /// </summary>
    public override bool IsObjectInContext(object? target, DialogueTriggerType dialogueTriggerType) =>
        LandmarkTalks.LandmarkOf(target, dialogueTriggerType) is ActionsBehaviour landmark
        && landmark.TryReturnAction<LandmarkActionSalvage>(out var salvage, includeCompleted: false)
        && salvage.ReturnIsSalvageableItem(_itemProperties);
}
