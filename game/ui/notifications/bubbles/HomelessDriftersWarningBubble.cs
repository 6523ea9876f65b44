namespace WrackleGame;

public sealed class HomelessDriftersWarningBubble : DrifterWarningBubble
{
    protected override GameEventType ChangeEvent => GameEventType.AgentHouseUpdated;

    protected override bool IsAffected(Agent drifter) => !drifter.HasRoof;
}
