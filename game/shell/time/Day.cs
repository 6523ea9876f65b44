namespace WrackleGame;

/// <summary>One day of a run.</summary>
public class Day
{
    /// <summary>Seconds of game time since it began.</summary>
    public float CurrentTime { get; set; }
}
