namespace WrackleGame;

/// <summary>What all drifters share.</summary>
public sealed class AgentSettings : Asset
{
    public void Initialize() { }
}
