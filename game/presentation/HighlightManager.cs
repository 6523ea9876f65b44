namespace WrackleGame;

/// <summary>Marks what the player points at.</summary>
public sealed class HighlightManager : SceneBehaviour
{
    public void Initialize() { }
}
