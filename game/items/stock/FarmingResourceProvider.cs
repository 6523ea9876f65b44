namespace WrackleGame;

/// <summary>Farmers bring the harvest in at once, however small it is.</summary>
public sealed class FarmingResourceProvider(
    IConstructible constructible, SubInventoryType type, IInventorySpaceLimiter? limiter = null)
    : ResourceProvider(constructible, type, limiter, AssignmentType.Farming)
{
    public override int GetAssignmentPriority(Agent agent, int haulingPriority) => agent.GlobalHaulingPriorities.Farming;

    public override int GetCapacityPriority() => 100;
}
