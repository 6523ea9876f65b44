namespace WrackleGame;

/// <summary>The ways over decks and water.</summary>
public sealed class GraphManager : SceneBehaviour
{
    public void Initialize() { }
}
