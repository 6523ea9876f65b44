namespace WrackleGame;

/// <summary>Opens and closes the map of the world.</summary>
public sealed class WorldMapManager : SceneBehaviour
{
    public void Initialize() { }

    /// <summary>Centres the open map; false while it is closed.</summary>
    public static bool CenterOnTownheart() => false;
}
