namespace WrackleGame;

/// <summary>Drifters who sleep on deck.</summary>
public sealed class HomelessDriftersWarningBubble : DrifterWarningBubble
{
    protected override GameEventType ChangeEvent => GameEventType.AgentHouseUpdated;

    protected override bool IsAffected(Agent drifter) => !drifter.HasRoof;
}
