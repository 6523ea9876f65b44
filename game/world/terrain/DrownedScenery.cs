namespace WrackleGame;

/// <summary>
/// A piece of drowned ground or road. It blocks nobody, so what sticks out of the water is left off near the town.
/// </summary>
public sealed class DrownedScenery : Component
{
    [Authored] SceneObject? _aboveWater;

    /// <summary>How far that reaches from the piece's middle.</summary>
    [Authored] float _radius = 25;

    public void Place(Vector3 position, Quaternion rotation)
    {
        (Transform.Position, Transform.Rotation) = (position, rotation);
        var clearance = GameplaySettings.ReturnConstructionRadius() + _radius;
        _aboveWater.OrNull()?.SetActive(!position.IsInRangeXZ(WorldManager.WorldCenter, clearance));
    }
}
