namespace WrackleGame;

/// <summary>Tells the log how the game is played.</summary>
public sealed class AnalyticsManager : SceneBehaviour
{
    public void Initialize() { }
}
