namespace WrackleGame;

/// <summary>A piece of the drowned world that still stands above the water.</summary>
public class Landmark : Component, IPersistentReference
{
    public int PersistentIndex { get; set; } = -1;

    /// <summary>Blocks the water under it, and knows its mooring points.</summary>
    public Obstacle Obstacle => Get<Obstacle>()!;

    public bool IsInteractable => Obstacle.MooringPoints.Count > 0;
}
