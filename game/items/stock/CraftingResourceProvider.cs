namespace WrackleGame;

/// <summary>Crafters carry off what they made.</summary>
public sealed class CraftingResourceProvider(
    IConstructible constructible, SubInventoryType type, IInventorySpaceLimiter? limiter = null)
    : ResourceProvider(constructible, type, limiter, AssignmentType.Crafting)
{
    public override int GetAssignmentPriority(Agent agent, int haulingPriority) => agent.GlobalHaulingPriorities.Crafting;
}
