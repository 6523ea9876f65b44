using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public interface IWorldTileProvider
{
    /// <summary>A tile that is still to be generated; with a picker, one that suits it. None when it has no such tile.</summary>
    WorldTile? GetNextWorldTile(World world, ILandmarkPicker? landmarkPicker = null);
}

/// <summary>An authored source of tiles.</summary>
public abstract class WorldTileProviderBase : Asset, IWorldTileProvider
{
    public abstract WorldTile? GetNextWorldTile(World world, ILandmarkPicker? landmarkPicker = null);

    public abstract bool Contains(TileGeneratorBase? tile);

    public bool Contains(WorldTile worldTile) => Contains(worldTile.SubTileGeneratorPrefab);

    public bool TryGetNextWorldTile([NotNullWhen(true)] out WorldTile? worldTile, World world,
        ILandmarkPicker? landmarkPicker = null) => (worldTile = GetNextWorldTile(world, landmarkPicker)) is not null;
}
