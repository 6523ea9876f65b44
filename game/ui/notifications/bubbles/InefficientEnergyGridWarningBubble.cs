namespace WrackleGame;

/// <summary>Counts the grids that can't meet their demand.</summary>
public sealed class InefficientEnergyGridWarningBubble : WarningBubble
{
    protected override GameEventType[] Events => [GameEventType.EnergyGridEfficiencyUpdated, GameEventType.EnergyGridsUpdated];

    protected override bool IsUrgent => true;

    protected override void Check(GameEvent? gameEvent)
    {
        foreach (var grid in gameEvent is EnergyGridEvent news ? [news.Grid] : EnergyGridManager.Grids)
        {
            if (EnergyGridManager.Grids.Contains(grid) && !grid.GridEfficiency.Near(1))
                AddObjectOfInterest(grid.ObjectOfInterest);
            else RemoveObjectOfInterest(grid.ObjectOfInterest);
        }
    }
}
