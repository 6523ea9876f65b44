using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A region with a convex outline drawn by hand. It knows no neighbours and has no border on the map.</summary>
public sealed class HandMadeWorldRegion(HandmadeTileGenerator.Region region) : WorldRegion(region.Type)
{
    public Polygon Polygon { get; } = new([.. region.Polygon]);

    protected override Rect TileBounds => Polygon.Bounds;

    /// <summary>From here every lookout of the world is heard of that nobody has climbed.</summary>
    public override void Scout(Agent? agent, bool scoutNeighbors)
    {
        WorldMapFogOfWar.ScoutRegion(this);
        if (WorldManager.TryReturnWorld(out var world))
            foreach (var lookout in world.AllLandmarks.Where(IsUnusedLookout)) lookout.RaiseScoutingState(ScoutingState.Rumored);
        Flags |= WorldRegionFlags.Scouted;
    }

    public override bool TryReturnScoutingLandmark([NotNullWhen(true)] out LandmarkSpawner? spawner) =>
        _landmarks.TryFind(out spawner, IsUnusedLookout);

    public override IEnumerable<LandmarkSpawner> GetScoutingLandmarks() =>
        _landmarks.Where(place => place.ScoutingState != ScoutingState.Scouted && IsUnusedLookout(place));

    /// <summary>None, so that the passes which fill regions by their size leave a hand-made one as it is.</summary>
    public override float ReturnSurface() => 0;

    public override float ReturnOverlap(Polygon2DBase polygon) => Polygon.TryGetOverlap(polygon, out var area) ? area : 0;

    public override bool ReturnContainsTilePosition(Vector2 position) => Polygon.ReturnPointIsOverlapping(position);

    public override bool TryReturnDistanceToBorder(out float distance, Vector2 position, float margin)
    {
        var isInside = ReturnContainsTilePosition(position);
        distance = isInside ? Polygon.ReturnPointDistanceToBorder(position, out _) : float.MaxValue;
        return isInside;
    }

    static bool IsUnusedLookout(LandmarkSpawner? place) =>
        place?.LandmarkBehaviour is ActionsBehaviour actions && actions.ReturnHasAction<LandmarkActionRevealMap>();
}
