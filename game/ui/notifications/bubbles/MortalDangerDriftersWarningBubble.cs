namespace WrackleGame;

/// <summary>Drifters on their last day.</summary>
public sealed class MortalDangerDriftersWarningBubble : DrifterWarningBubble
{
    protected override GameEventType ChangeEvent => GameEventType.VitalsUpdated;

    protected override bool IsUrgent => true;

    protected override bool IsAffected(Agent drifter) => drifter.Vitals.IsInMortalDanger();

    protected override AgentPanelTab ReturnTab(Agent drifter) =>
        drifter.Vitals.Thirst.IsInDangerOfDying() ? AgentPanelTab.Thirst : AgentPanelTab.Hunger;
}
