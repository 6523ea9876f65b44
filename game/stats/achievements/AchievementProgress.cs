namespace WrackleGame;

/// <summary>How far a counting achievement has come.</summary>
public sealed class AchievementProgress(AchievementProgress.Type type, int target)
{
    public enum Type { None = 0, xOffY = 1, Percentage = 2 }

    int _current;

    public bool IsCompleted => _current == target;

    public void SetCurrent(int current) => _current = Math.Max(Math.Min(current, target), 0);

    public override string ToString() => type switch
    {
        Type.Percentage => $"{(IsCompleted ? 100 : 100L * _current / target)}",
        Type.xOffY => $"{_current} / {target}",
        _ => "",
    };
}
