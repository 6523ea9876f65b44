namespace WrackleGame;

/// <summary>Last so many days with a single drifter.</summary>
public sealed class LoneWolf : DayEndedAchievementBase
{
    [Authored] int _days;

    protected override void OnDayEnded(DayEvent ended) =>
        UnlockIf(HeldForDays(ended, _days, report => report.StartAgentCount == 1 && !report.HasActorRescue(ActorType.Agent)));
}
