namespace WrackleGame;

/// <summary>Something that the chart points out while drifters work there.</summary>
public interface IWorldMapMarkerTarget
{
    Sprite? Icon { get; }

    /// <summary>In the scene.</summary>
    Vector3 LocalPosition { get; }
}
