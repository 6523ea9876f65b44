namespace WrackleGame;

public sealed class HomelessBirdsWarningBubble : BirdWarningBubble
{
    protected override GameEventType ChangeEvent => GameEventType.BirdHouseUpdated;

    protected override bool IsAffected(Bird bird) => !bird.BirdHouse.Exists();
}
