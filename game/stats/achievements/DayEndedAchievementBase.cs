namespace WrackleGame;

/// <summary>An achievement that is judged each night, from the daily reports.</summary>
public abstract class DayEndedAchievementBase : AchievementBase
{
    protected override void Initialize() => Listeners.Add<DayEvent>(GameEventType.DayEnded, OnDayEnded);

    protected abstract void OnDayEnded(DayEvent ended);

    /// <summary>False while the run has had fewer days.</summary>
    protected static bool HeldForDays(DayEvent ended, int days, Func<DailyReport, bool> condition) =>
        ended.Days.Count >= days && ended.Days.TakeLast(days).All(day => condition(day.Report));
}
