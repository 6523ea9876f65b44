namespace WrackleGame;

/// <summary>How many may work on a site at once, through all of its projects that allow a choice.</summary>
public sealed class CrewLimit
{
    public int Value { get; private set; } = 1;

    public void Set(int limit, Project? running)
    {
        Value = Math.Max(1, limit);
        running?.AssignmentLimit = Value;
    }
}
