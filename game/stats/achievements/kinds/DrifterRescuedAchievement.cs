namespace WrackleGame;

/// <summary>Bring a certain somebody aboard.</summary>
public sealed class DrifterRescuedAchievement : AchievementBase
{
    [Authored] ActorProfile _actorProfile = null!;

    protected override void Initialize()
    {
        Listeners.Add<AgentEvent>(GameEventType.AgentRescue,
            rescue => UnlockIf(rescue.AgentDescriptor.ActorProfile == _actorProfile));
        UnlockIf(Community.PlayerCommunity?.HasActor(_actorProfile) ?? false);
    }
}
