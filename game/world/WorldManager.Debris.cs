/*
 * Finds the debris nearest to a place and throws new debris into the scene. The search runs
 * through the points of interest that overlap the place, while a throw takes its piece from the
 * pool.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The debris of the world.</summary>
public sealed partial class WorldManager
{
    /// <summary>Every piece within reach; the pieces enter and leave it themselves.</summary>
    public List<Wrackle> WrackleInWorld { get; } = [];

    public static bool TryReturnClosestWrackleItemProperties(
        Vector3 position, float range, [NotNullWhen(true)] out ItemProperties? itemProperties)
    {
        var least = float.MaxValue;
        WrackleSpawner? closest = null;
        foreach (var patch in GameManager.WorldManager?.World?.ReturnOverlappingPointsOfInterest(position) ?? [])
            closest = patch.ReturnClosestWrackleSpawner(position, ref least, closest);
        // The distance is squared here: a range of 5 admits a least below 25.
        var piece = least < range * range ? closest?.Instance as Wrackle : null;
        itemProperties = piece.OrNull()?.Inventory.Composition?.PeekAtFirstItem()?.Properties;
        return itemProperties is not null;
    }

    public WrackleBehaviour? SpawnAndThrowWrackle(ThrowProperties throwProperties)
    {
        WracklePool.Instance.Aquire(
            out var wrackle, throwProperties.WrackleProperties, throwProperties.StartPosition, !throwProperties.VisualsOnly);
        // Without a piece there is nothing to hand the throw properties to, so they are disposed
        // of here.
        if (wrackle.Exists()) wrackle.Throw(throwProperties);
        else throwProperties.Dispose();
        return wrackle;
    }
}
