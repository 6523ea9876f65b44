namespace WrackleGame;

/// <summary>Knows every drifter and brings new ones in.</summary>
public sealed class AgentManager : SceneBehaviour
{
    public void Initialize() { }
}
