/*
 * Answers questions about a tile's regions, landmarks and free water without changing the tile.
 * Positions come in as world coordinates, but the tile's bounds and its landmarks' polygons are in
 * its own frame, so Offset is subtracted for those; regions are asked in world coordinates. The
 * search for a new town position tests its squares with IsPossibleTownPosition, which builds on
 * the region and landmark queries.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// What lies where on a tile.
public sealed partial class WorldTile
{
    public bool HasRegionOfType(params WorldRegionType[] regionTypes) =>
        _regions.Exists(region => regionTypes.Contains(region.Type));

    public bool IsParentOfLandmarkSpawner(LandmarkSpawner landmarkSpawner) => _landmarks.Contains(landmarkSpawner);

    public bool WasVisisted() => _regions.Exists(IsVisited);

    public bool TryReturnTownheartStartPosition(out Vector3 position) =>
        _tileGenerator.TryReturnTownheartStartPosition(out position);

    public bool TryReturnWorldMapRegionMeshAndBounds([NotNullWhen(true)] out Mesh? mesh, out Rect bounds) =>
        _tileGenerator.TryReturnWorldMapRegionMeshAndBounds(out mesh, out bounds);

    public bool TryReturnRegionContainingPosition([NotNullWhen(true)] out IWorldRegion? region, Vector2 worldPosition)
    {
        region = null;
        if (!_bounds.Contains(worldPosition - Offset)) return false;
        foreach (var candidate in _regions)
        {
            if (!candidate.Bounds.Contains(worldPosition) || !candidate.ReturnContainsPosition(worldPosition)) continue;
            region = candidate;
            return true;
        }
        return false;
    }

    /// <summary>
    /// For a town that a save put outside the world: free water where it has been, far east and near the middle.
    /// </summary>
    public bool TryReturnTownheartResetPosition(out Vector3 position, float interval)
    {
        position = Vector3.Zero;
        // Only visited regions can take the town, so without one the whole search would be in
        // vain.
        if (!WasVisisted()) return false;
        var size = 2 * GameplaySettings.ReturnConstructionRadius();
        var columns = Numbers.FloorToInt((WorldBounds.Width - size) / interval);
        var rows = Numbers.FloorToInt((WorldBounds.Height - size) / interval);
        for (var column = 0; column < columns; column++)
        {
            for (var row = 0; row < rows; row++)
            {
                // Rows 0 to 4 give 0, -1, 1, -2 and 2: the squares spread to both sides of Y zero
                // before the next column, further west, is tried.
                var sideways = row % 2 == 0 ? row / 2 : -(row + 1) / 2;
                var square = new Rect(WorldBounds.Max.X - size - column * interval, sideways * interval, size, size);
                if (!IsPossibleTownPosition(square)) continue;
                position = square.Center.Vector3TopDown(0);
                return true;
            }
        }
        return false;
    }

    /// <summary>
    /// Only the centre must lie in a visited region. Neighbours are checked too, each through its
    /// own tile, whose offset fits its landmarks.
    /// </summary>
    public bool IsPossibleTownPosition(Rect rect) =>
        TryReturnRegionContainingPosition(out var region, rect.Center) && IsVisited(region)
        && !region.Neighbors.Append(region).Any(near => near.WorldTile.HasOverlappingLandmark(near.Landmarks, rect));

    /// <summary>
    /// The landmarks must be this tile's, or Offset wouldn't fit them. Bounds are compared, not
    /// outlines, so an empty corner counts as taken.
    /// </summary>
    public bool HasOverlappingLandmark(IReadOnlyList<LandmarkSpawner> landmarks, Rect worldSpaceRect) =>
        landmarks.Any(landmark => landmark.TileSpacePolygon?.Bounds.Overlaps(worldSpaceRect.Move(-Offset)) ?? false);

    static bool IsVisited(IWorldRegion region) => region.Flags.HasFlag(WorldRegionFlags.Visited);
}
