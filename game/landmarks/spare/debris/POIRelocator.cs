namespace WrackleGame;

/// <summary>Scenery that drifts with the world, and comes round again once it has passed the town.</summary>
public sealed class POIRelocator : Component
{
    const float Reach = 500;

    protected override void OnStarted() => Transform.SetParent(GameManager.WorldManager!.WorldParent);

    protected override void OnPhysicsStep()
    {
        if (Transform.Position.Z > Reach) Transform.Position = Transform.Position with { Z = -Reach };
    }
}
