namespace WrackleGame;

public sealed class DiseasedDriftersWarningBubble : DrifterWarningBubble
{
    protected override GameEventType ChangeEvent => GameEventType.DiseasesUpdated;

    protected override bool IsUrgent => true;

    protected override bool IsAffected(Agent drifter) => drifter.Vitals.Pollution.CurrentDisease is not null;
}
