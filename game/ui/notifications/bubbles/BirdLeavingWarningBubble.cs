namespace WrackleGame;

public sealed class BirdLeavingWarningBubble : BirdWarningBubble
{
    protected override GameEventType ChangeEvent => GameEventType.BirdVitalsUpdated;

    protected override bool IsAffected(Bird bird) => bird.IsLeaving;
}
