namespace WrackleGame;

/// <summary>Birds that leave in the morning.</summary>
public sealed class BirdLeavingWarningBubble : BirdWarningBubble
{
    protected override GameEventType ChangeEvent => GameEventType.BirdVitalsUpdated;

    protected override bool IsAffected(Bird bird) => bird.IsLeaving;
}
