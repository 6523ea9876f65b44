namespace WrackleGame;

public sealed class MortalDangerDriftersWarningBubble : DrifterWarningBubble
{
    protected override GameEventType ChangeEvent => GameEventType.VitalsUpdated;

    protected override bool IsUrgent => true;

    protected override bool IsAffected(Agent drifter) => drifter.Vitals.IsInMortalDanger();
}
