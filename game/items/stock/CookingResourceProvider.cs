namespace WrackleGame;

/// <summary>Cooks carry off what they made.</summary>
public sealed class CookingResourceProvider(
    IConstructible constructible, SubInventoryType type, IInventorySpaceLimiter? limiter = null)
    : ResourceProvider(constructible, type, limiter, AssignmentType.Cooking)
{
    public override int GetAssignmentPriority(Agent agent, int haulingPriority) => agent.GlobalHaulingPriorities.Cooking;
}
