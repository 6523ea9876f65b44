namespace WrackleGame;

/// <summary>Empty so many landmarks in a day.</summary>
public sealed class DailyLandmarksSalvaged : DayEndedAchievementBase
{
    [Authored] int _requirement;

    protected override void OnDayEnded(DayEvent ended) => UnlockIf(ended.Day.Report.LandmarksSalvaged >= _requirement);
}
