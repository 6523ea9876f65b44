namespace WrackleGame;

/// <summary>Counts what happens in a run. It outlives scenes.</summary>
public sealed class GameStatsManager
{
    public void Initialize() { }

    public void Clear() { }
}
