using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

[Flags]
public enum WorldRegionFlags { None = 0, Scouted = 1, Visited = 2 }

/// <summary>A region of a tile in the world. Its bounds and positions are the world's, its border the tile's.</summary>
public interface IWorldRegion : IRegion
{
    WorldTile WorldTile { get; }
    IReadOnlyList<IWorldRegion> Neighbors { get; }
    IReadOnlyList<LandmarkSpawner> Landmarks { get; }

    /// <summary>Once around it.</summary>
    IReadOnlyList<WorldRegionBorderSegment> Border { get; }

    /// <summary>The authored region that it was built from.</summary>
    IRegion? DataRegion { get; }
    WorldRegionFlags Flags { get; }
    WorldRegionTypeFlags TypeFlags { get; }

    void SetWorldTile(WorldTile tile);

    /// <summary>Appends its free landmark places that are known no better than that.</summary>
    void PopulateDisabledLandmarkSpawners(List<LandmarkSpawner> list, ScoutingState maximumScoutingState);

    /// <summary>Takes it when it lies here.</summary>
    bool TryAddLandmarkSpawner(LandmarkSpawner spawner);

    bool RemoveLandmarkSpawner(LandmarkSpawner spawner);

    /// <summary>The town has sailed in.</summary>
    void Enter();

    void Scout(Agent? agent, bool scoutNeighbors);

    bool StartQuest(Agent? interactor);

    void Restore(WorldRegionFlags flags);

    bool ReturnContainsPosition3D(Vector3 position);

    /// <summary>How deep a place of the tile lies in the region, when that is widened by the margin.</summary>
    bool TryReturnDistanceToBorder(out float distance, Vector2 position, float margin);

    /// <summary>Its lookout, from which the map is revealed.</summary>
    bool TryReturnScoutingLandmark([NotNullWhen(true)] out LandmarkSpawner? spawner);

    IEnumerable<LandmarkSpawner> GetScoutingLandmarks();

    /// <summary>It lies on the start tile, and no other region with a lookout there has these flags.</summary>
    bool IsFirstWithFlags(WorldRegionFlags flags);

    bool IsGeneratedFromDataRegion(IRegion region);

    bool HasUnscoutedDisabledLandmarks();
}

public static class WorldRegionExtensions
{
    public static bool IsOneOf(this IWorldRegion region, WorldRegionType[] types, WorldRegionFlags excludeFlags) =>
        types.Accepts(region.Type) && (region.Flags & excludeFlags) == 0;
}
