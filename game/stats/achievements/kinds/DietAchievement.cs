namespace WrackleGame;

/// <summary>Eat and drink nothing but these for so many days.</summary>
public sealed class DietAchievement : DayEndedAchievementBase
{
    [Authored] ItemProperties[] _diet = [];
    [Authored] int _requirement;

    protected override void OnDayEnded(DayEvent ended) =>
        UnlockIf(HeldForDays(ended, _requirement, report => report.Consumed.SumWhere(item => !_diet.Contains(item)) == 0));
}
