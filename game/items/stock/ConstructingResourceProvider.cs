namespace WrackleGame;

/// <summary>Builders clear it, and before anything else: the site waits for that.</summary>
public sealed class ConstructingResourceProvider(
    IConstructible constructible, SubInventoryType type, IInventorySpaceLimiter? limiter = null)
    : ResourceProvider(constructible, type, limiter, AssignmentType.Constructing)
{
    public override int GetAssignmentPriority(Agent agent, int haulingPriority) => agent.GlobalHaulingPriorities.Constructing;

    public override int GetCapacityPriority() => 100;
}
