namespace WrackleGame;

/// <summary>Watches for achievements.</summary>
public sealed class StatsAndAchievementsManager : SceneBehaviour
{
    public void Initialize() { }
}
