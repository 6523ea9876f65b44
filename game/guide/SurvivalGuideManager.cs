namespace WrackleGame;

/// <summary>The guide that players read in the game.</summary>
public sealed class SurvivalGuideManager : SceneBehaviour
{
    public void Initialize() { }
}
