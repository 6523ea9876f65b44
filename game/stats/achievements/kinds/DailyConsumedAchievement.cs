namespace WrackleGame;

/// <summary>Use up so many of an item in a day: eaten, put into recipes or handed out.</summary>
public sealed class DailyConsumedAchievement : DayEndedAchievementBase
{
    [Authored] ItemProperties _itemProperties = null!;
    [Authored] int _requirement;

    protected override void OnDayEnded(DayEvent ended)
    {
        var report = ended.Day.Report;
        var used = report.Consumed.GetValueOrDefault(_itemProperties) + report.Processed.GetValueOrDefault(_itemProperties)
            + Numbers.CeilToInt(ItemDistributer.ReturnConsumedToday(_itemProperties));
        UnlockIf(used >= _requirement);
    }
}
