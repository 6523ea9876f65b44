/*
 * Hands out new tiles by drawing a random layout from a bag and pairing it with the world's own
 * generator. The bag is refilled from the authored list only once it is empty.
 */
namespace WrackleGame;

/// <summary>Draws its tiles from a bag: each comes once before any comes again, unless a picker needs a certain kind.</summary>
public class WorldTileProvider : WorldTileProviderBase
{
    [Authored] TileGeneratorBase[] _tiles = [];

    readonly List<TileGeneratorBase> _cache = [];

    public override WorldTile? GetNextWorldTile(World world, ILandmarkPicker? landmarkPicker = null)
    {
        if (_cache.Count == 0) _cache.AddRange(_tiles);
        if (landmarkPicker is null) return GetWorldTile(world, _cache);
        // What is left in the bag goes first. With A, B and C authored and only C left, a picker
        // that wants A gets it from the full list, and C stays in the bag.
        return GetWorldTile(world, _cache.FindAll(landmarkPicker.CanPickFrom))
            ?? GetWorldTile(world, Array.FindAll(_tiles, landmarkPicker.CanPickFrom));
    }

    public override bool Contains(TileGeneratorBase? tile) => Array.IndexOf(_tiles, tile) >= 0;

    WorldTile? GetWorldTile(World world, IReadOnlyList<TileGeneratorBase> tiles)
    {
        if (!tiles.TryGetRandom(out var drawn)) return null;
        // This takes out one entry, so a layout listed twice comes twice a round; one no longer in
        // the bag changes nothing.
        _cache.Remove(drawn);
        return new(world.TileProperties.TileGenerator, drawn);
    }
}

/// <summary>Steps in when the story has no tile to give.</summary>
public sealed class FallbackWorldTileProvider : WorldTileProvider
{
    public override WorldTile? GetNextWorldTile(World world, ILandmarkPicker? landmarkPicker = null)
    {
        var tile = base.GetNextWorldTile(world, landmarkPicker);
        Log.Info(tile is not null
            ? "FallbackWorldTileProvider was used to get the next WorldTile"
            : "FallbackWorldTileProvider was unable to generate a world tile the LandmarkPicker could pick from, "
                + "falling back to a random tile.");
        return tile;
    }
}
