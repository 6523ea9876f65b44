using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Fills a tile. Every tile works on a copy of its own.</summary>
public abstract class TileGeneratorBase : PersistentProperties
{
    public override Types Type => Types.TileGeneratorBase;

    /// <summary>Of the town, in the tile's frame.</summary>
    public Vector2 StartPosition { get; protected set; }
    public abstract Rect MinimumBounds { get; }
    public virtual float Scale => 1;
    public virtual bool IsEndTile => false;

    public virtual void Initialize(bool isStartingTile) { }

    public IEnumerator Generate(IWorldTile worldTile, int seed)
    {
        Log.Info($"TileGenerator seed: {seed}");
        Dice.Shared.Seed = seed;
        yield return Generate(worldTile);
    }

    public abstract IEnumerator Generate(IWorldTile worldTile);

    /// <summary>Makes again, at once, what saves don't hold.</summary>
    public virtual void Restore(IWorldTile worldTile) { }

    public abstract bool TryReturnTownheartStartPosition(out Vector3 position);

    public virtual bool TryReturnWorldMapRegionMeshAndBounds([NotNullWhen(true)] out Mesh? mesh, out Rect bounds)
    {
        (mesh, bounds) = (null, default);
        return false;
    }

    public virtual bool HasRegionOfType(params WorldRegionType[] regionTypes) => true;
}

/// <summary>What a generator writes into.</summary>
public interface IWorldTile
{
    void AddRegion(IWorldRegion worldRegion);

    void AddRoadSpawner(RoadSpawner roadSpawner);

    void AddLandmarkSpawner(LandmarkSpawner landmarkSpawner);

    void AddPointOfInterestSpawner(PointOfInterestSpawner pointOfInterestSpawner);

    /// <summary>All regions have been added.</summary>
    void PopulateRegionNeighbors() { }
}
