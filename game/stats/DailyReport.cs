namespace WrackleGame;

/// <summary>What happened in the town on one day.</summary>
public sealed class DailyReport
{
    public void Start() { }

    public void Finish() { }
}
