namespace WrackleGame;

/// <summary>
/// Cable the building of a quest variable to the town heart's grid, or another of its kind. The objective that sets the variable
/// should last, so that a building that is taken down is asked for again.
/// </summary>
public sealed class LinkEnergyConnectorObjective : QuestObjectiveBase
{
    [Authored] int _buildableVariable;

    public override Buildable? Building => Quest?.GetVariableValue<Buildable>(this, _buildableVariable);

    bool IsLinked => Building is { } building && Community.PlayerCommunity?.Buildables.Exists(other =>
        other.Properties == building.Properties
        && other.ReturnExtendable<EnergyGridBuildableComponent>().OrNull()?.EnergyGrid is { IsTownheartGrid: true }) == true;

    public override bool IsCompleted() => base.IsCompleted() || (IsActive && IsLinked);

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        if (!active) Uninitialize();
        else if (!IsCompleted()) Watch();
    }

    void Watch()
    {
        var building = Building;
        if (building.OrNull()?.ReturnExtendable<EnergyGridBuildableComponent>().Exists() == true)
        {
            CompleteOn<GameEvent>(GameEventType.EnergyGridConnectionAdded, _ => IsCompleted());
            return;
        }
        // The quest goes on without it.
        Log.Error(building.Exists()
            ? $"'{building.Name}' does not have a EnergyGridBuildableComponent!"
            : "LinkEnergyConnectorObjective buildable variable has not been populated!");
        SetCompleted(true, false);
    }
}
