/*
 * Completes when a building of the wanted kind hangs on the town heart's energy grid. Being shown
 * starts Watch, which takes the kind from the building in the quest variable and waits for new
 * grid connections; being hidden drops the listeners. IsLinked checks all of the town's buildings
 * of that kind, not just the one in the variable.
 */
namespace WrackleGame;

/// <summary>Cable the building of a quest variable to the town heart's grid, or another of its kind.</summary>
public sealed class LinkEnergyConnectorObjective : QuestObjectiveBase
{
    [Authored] int _buildableVariable;

    BuildableProperties? _kind;

    public override object? Way => _kind is null ? null : Community.PlayerCommunity?.ReturnLastBuilt(_kind);

    /// <summary>
    /// The link counts only while the objective is active, as the kind is not known before Watch
    /// has run.
    /// </summary>
    public override bool IsCompleted() => base.IsCompleted() || (IsActive && IsLinked());

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        if (!active) Uninitialize();
        else if (!base.IsCompleted()) Watch();
    }

    bool IsLinked() => Community.PlayerCommunity?.Buildables.Exists(building => building.Properties == _kind
        && building.ReturnExtendable<EnergyGridBuildableComponent>().OrNull()?.EnergyGrid is { IsTownheartGrid: true }) == true;

    void Watch()
    {
        var building = Quest?.GetVariableValue<Buildable>(this, _buildableVariable);
        if (building.OrNull()?.ReturnExtendable<EnergyGridBuildableComponent>().Exists() == true)
        {
            _kind = building!.Properties;
            CompleteOn<GameEvent>(GameEventType.EnergyGridConnectionAdded, _ => IsLinked());
            return;
        }
        // The quest goes on without it.
        Log.Error(building.Exists()
            ? $"'{building.Name}' does not have a EnergyGridBuildableComponent!"
            : "LinkEnergyConnectorObjective buildable variable has not been populated!");
        SetCompleted(true, false);
    }
}
