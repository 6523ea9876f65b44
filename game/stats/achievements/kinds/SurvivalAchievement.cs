/*
 * Compares the day count with the authored requirement as a day ends; equality is enough.
 */
namespace WrackleGame;

/// <summary>Last so many days.</summary>
public sealed class SurvivalAchievement : DayEndedAchievementBase
{
    [Authored] int _requirement;

    protected override void OnDayEnded(DayEvent ended) => UnlockIf(ended.Days.Count >= _requirement);
}
