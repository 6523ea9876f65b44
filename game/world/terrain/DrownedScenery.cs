namespace WrackleGame;

/// <summary>
/// A piece of drowned ground or road. It blocks nobody, so what sticks out of the water is left off near the town and
/// near landmarks, whose moorings it would cover.
/// </summary>
public sealed class DrownedScenery : Component
{
    /// <summary>From the piece's middle to the nearest building.</summary>
    const float Clearance = 70;

    [Authored] SceneObject? _aboveWater;

    protected override void OnStarted()
    {
        if (!_aboveWater.Exists()) return;
        GameEventDispatcher.AddListener(GameEventType.BuildablePlaced, MakeRoom);
        GameEventDispatcher.AddListener(GameEventType.LandmarkSpawned, MakeRoom);
    }

    public void Place(Vector3 position, Quaternion rotation)
    {
        (Transform.Position, Transform.Rotation) = (position, rotation);
        if (!_aboveWater.Exists()) return;
        var buildings = Community.PlayerCommunity?.Constructions ?? [];
        _aboveWater.SetActive(!IsNear(WorldManager.WorldCenter)
            && !buildings.Any(building => IsNear(building.Transform.Position))
            && !WalkableMesh.All.Any(landmarkGround => IsNear(landmarkGround.Transform.Position)));

        // Plain machines lay shadows flat on the water, those of what lies under it too.
        foreach (var mesh in SceneObject.GetAllInChildren<MeshRenderer>()) mesh.CastsShadow = false;
    }

    void MakeRoom(GameEvent? gameEvent)
    {
        Component? placed = gameEvent is BuildableEvent building
            ? building.Buildable
            : (gameEvent as LandmarkNotificationEvent)?.Landmark;
        if (placed.Exists() && IsNear(placed.Transform.Position)) _aboveWater!.SetActive(false);
    }

    bool IsNear(Vector3 position) => Transform.Position.IsInRangeXZ(position, Clearance);
}
