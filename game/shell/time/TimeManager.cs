namespace WrackleGame;

/// <summary>Counts the run's days and the time played.</summary>
public class TimeManager : SceneBehaviour
{
    public List<Day> Days { get; } = [];
    public float CurrentPlayTime { get; set; }

    /// <summary>Seconds played before the loaded save was made.</summary>
    public float LastSavedPlayTime { get; set; }

    public float ReturnTotalTimePlayed() => CurrentPlayTime + LastSavedPlayTime;

    public void Restore(IEnumerable<Day> days)
    {
        Days.Clear();
        Days.AddRange(days);
    }
}
