namespace WrackleGame;

/// <summary>The ground beneath the sea.</summary>
public sealed class TerrainManager : SceneBehaviour
{
    public void Initialize() { }
}
