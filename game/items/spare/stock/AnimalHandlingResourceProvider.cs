/*
 * Offers a partition under the animal handling duty, ranked by the agent's own priority for that
 * duty instead of the hauling priority passed in, with a constant capacity priority.
 */
namespace WrackleGame;

/// <summary>Bird keepers empty it when nothing fuller waits.</summary>
public sealed class AnimalHandlingResourceProvider(
    IConstructible constructible, SubInventoryType type, IInventorySpaceLimiter? limiter = null)
    : ResourceProvider(constructible, type, limiter, AssignmentType.AnimalHandling)
{
    public override int GetAssignmentPriority(Agent agent, int haulingPriority) => agent.GlobalHaulingPriorities.AnimalHandling;

    public override int GetCapacityPriority() => 0;
}
