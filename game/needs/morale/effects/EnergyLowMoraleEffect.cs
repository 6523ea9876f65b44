namespace WrackleGame;

/// <summary>The fear of lying still: little is left in the stores that the town sails on.</summary>
public sealed class EnergyLowMoraleEffect : MoraleEffect
{
    [Authored] float _energyThreshold = 500;

    bool _isUnderThreshold;

    public override bool IsActive() => _isUnderThreshold;

    protected override void Subscribe()
    {
        ListenToTown(GameEventType.EnergyConsumed, CheckEnergy);
        ListenToTown(GameEventType.EnergyProduced, CheckEnergy);
    }

    void CheckEnergy(GameEvent? gameEvent)
    {
        var grid = _agent.Community!.Engine.OrNull()?.Get<EnergyGridConnector>()?.EnergyGrid;
        Switch(ref _isUnderThreshold, grid is not null && grid.ReturnStorageEnergy() < _energyThreshold);
    }
}
