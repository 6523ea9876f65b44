namespace WrackleGame;

/// <summary>Something that the chart points out while drifters work there.</summary>
public interface IWorldMapMarkerTarget
{
    Sprite? Icon { get; }

    /// <summary>In the scene.</summary>
    Vector3 LocalPosition { get; }

    /// <summary>How far from the town its drifters go.</summary>
    float Reach => GameplaySettings.ReturnInteractionRadius();

    /// <summary>Whether drifters who get only as far as the test says get there.</summary>
    bool IsInRadius(Predicate<Vector3> test) => test(LocalPosition);

    /// <summary>Whether the work goes on when the town lies at that place of the world.</summary>
    bool IsInReachFrom(Vector3 town) => IsInRadius(place => WorldManager.IsWithinReachFrom(town, place, Reach));
}
