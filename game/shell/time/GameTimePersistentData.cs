/*
 * Carries the run's days in and out of a save: the constructor copies each Day, and Restore hands
 * them to TimeManager, which makes the last one current, so order matters and Days can't be empty.
 */
namespace WrackleGame;

[Serializable]
public sealed class GameTimePersistentData
{
    public DayPersistentData[] Days;

    /// <summary>Who stopped time to think finds it so again.</summary>
    public bool IsStopped = GameSpeedManager.IsStoppedByPlayer;

    public GameTimePersistentData(TimeManager time) => Days = [.. time.Days.Select(day => new DayPersistentData(day))];

    public void Restore(TimeManager time) => time.Restore(Days);
}

[Serializable]
public sealed class DayPersistentData
{
    public DailyReportPersistentData? Report;
    public float CurrentTime;

    public DayPersistentData(Day day) => (Report, CurrentTime) = (new(day.Report), day.CurrentTime);
}
