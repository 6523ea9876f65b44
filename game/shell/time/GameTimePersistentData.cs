namespace WrackleGame;

[Serializable]
public sealed class GameTimePersistentData
{
    public DayPersistentData[] Days;

    public GameTimePersistentData(TimeManager time) => Days = [.. time.Days.Select(day => new DayPersistentData(day))];

    public void Restore(TimeManager time) => time.Restore(Days);
}

[Serializable]
public sealed class DayPersistentData
{
    public float CurrentTime;

    public DayPersistentData(Day day) => CurrentTime = day.CurrentTime;
}
