namespace WrackleGame;

/// <summary>The town on the map.</summary>
public sealed class WorldMapTownheart : Component
{
    public Vector3 Position { get; set; }
    public bool Initialized { get; set; }
    public bool IsMoving { get; set; }
}
