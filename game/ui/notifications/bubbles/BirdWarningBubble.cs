namespace WrackleGame;

/// <summary>A warning about some of the town's birds.</summary>
public abstract class BirdWarningBubble : WarningBubble
{
    protected sealed override GameEventType[] Events =>
        [GameEventType.BirdAddedToCommunity, GameEventType.BirdRemovedFromCommunity, ChangeEvent];

    /// <summary>What tells that the answer of <see cref="IsAffected"/> may have changed.</summary>
    protected abstract GameEventType ChangeEvent { get; }

    protected abstract bool IsAffected(Bird bird);

    protected sealed override void Check(GameEvent? gameEvent)
    {
        var townBirds = Community.PlayerCommunity?.Birds ?? [];
        foreach (var bird in gameEvent is BirdEvent change ? [change.Bird] : townBirds)
            SetListed(bird.SceneObject, ObjectType.Bird, townBirds.Contains(bird) && IsAffected(bird));
    }
}
