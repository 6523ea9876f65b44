namespace WrackleGame;

/// <summary>What the town has and lacks.</summary>
public sealed class ResourceManager : SceneBehaviour
{
    public void Initialize() { }
}
