namespace WrackleGame;

/// <summary>Cable the building of a quest variable to the town heart's grid.</summary>
public sealed class LinkEnergyConnectorObjective : QuestObjectiveBase
{
    [Authored] int _buildableVariable;

    EnergyGridBuildableComponent? _connector;

    public override bool IsCompleted() => base.IsCompleted() || _connector.OrNull()?.EnergyGrid is { IsTownheartGrid: true };

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        if (!active) Uninitialize();
        else if (!IsCompleted()) Watch();
    }

    void Watch()
    {
        var building = Quest?.GetVariableValue<Buildable>(this, _buildableVariable);
        _connector = building.OrNull()?.ReturnExtendable<EnergyGridBuildableComponent>();
        if (_connector.Exists())
        {
            if (InitializeIsCompleted()) return;
            CompleteOn<GameEvent>(GameEventType.EnergyGridConnectionAdded, _ => IsCompleted());
            // Nobody is left waiting for the cable of a building that is gone.
            CompleteOn<BuildableEvent>(GameEventType.BuildableSalvaged, news => news.Buildable == building);
            return;
        }
        // The quest goes on without it. A player may well have salvaged the building meanwhile.
        if (building.Exists()) Log.Error($"'{building.Name}' does not have a EnergyGridBuildableComponent!");
        else Log.Info("LinkEnergyConnectorObjective buildable variable has not been populated!");
        SetCompleted(true, false);
    }
}
