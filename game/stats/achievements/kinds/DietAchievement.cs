namespace WrackleGame;

/// <summary>Eat and drink nothing but these for so many days. Going hungry is no diet.</summary>
public sealed class DietAchievement : DayEndedAchievementBase
{
    [Authored] ItemProperties[] _diet = [];
    [Authored] int _requirement;

    protected override void OnDayEnded(DayEvent ended) =>
        UnlockIf(HeldForDays(ended, _requirement, report => report.FoodData.Lost > 0
            && report.Consumed.SumWhere(item => !_diet.Contains(item)) == 0));
}
