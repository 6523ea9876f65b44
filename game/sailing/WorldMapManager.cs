namespace WrackleGame;

/// <summary>Opens and closes the map of the world.</summary>
public sealed class WorldMapManager : SceneBehaviour
{
    public void Initialize() { }
}
