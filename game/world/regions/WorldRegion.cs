/*
 * Keeps a region's landmarks, flags and tile, and translates between the world's frame and the
 * tile's. Public questions about position come in world coordinates, have the tile's offset taken
 * off, and go on to ReturnContainsTilePosition, which the derived shape answers. SetWorldTile
 * should precede adding landmarks, since without a tile the offset counts as zero and places are
 * tested in the wrong frame.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// What all regions of the world share, whatever their shape: their landmarks, and what the town knows of them.
/// </summary>
public abstract class WorldRegion(WorldRegionType type) : IWorldRegion
{
    protected readonly List<LandmarkSpawner> _landmarks = [];

    public WorldRegionType Type => type;
    public WorldTile WorldTile { get; private set; } = null!;
    public WorldRegionFlags Flags { get; protected set; }
    public IReadOnlyList<LandmarkSpawner> Landmarks => _landmarks;
    public Rect Bounds => TileBounds.Move(TileOffset);

    public virtual PollutionLevels PollutionLevel => PollutionLevels.None;
    public virtual WorldRegionTypeFlags TypeFlags => WorldRegionTypeFlags.None;
    public virtual IReadOnlyList<IWorldRegion> Neighbors => [];
    public virtual IReadOnlyList<WorldRegionBorderSegment> Border => [];
    public virtual IRegion? DataRegion => null;

    protected abstract Rect TileBounds { get; }

    Vector2 TileOffset => WorldTile?.Offset ?? Vector2.Zero;

    public virtual void SetWorldTile(WorldTile tile) => WorldTile = tile;

    /// <summary>
    /// Overwrites all flags at once and raises no event, unlike Enter and Scout.
    /// </summary>
    public void Restore(WorldRegionFlags flags) => Flags = flags;

    /// <summary>
    /// Nothing here checks for an earlier visit, so the event and OnEntered come with every call.
    /// </summary>
    public void Enter()
    {
        MapEvent.DispatchRegionEntered(this);
        OnEntered();
        Flags |= WorldRegionFlags.Visited;
    }

    public abstract void Scout(Agent? agent, bool scoutNeighbors);

    public virtual bool StartQuest(Agent? interactor) => false;

    /// <summary>
    /// The spawner's world position decides; when it lies elsewhere the spawner is left untouched,
    /// so a caller can offer it to one region after another.
    /// </summary>
    public bool TryAddLandmarkSpawner(LandmarkSpawner spawner)
    {
        if (!ReturnContainsPosition3D(spawner.WorldPosition)) return false;
        spawner.SetRegion(this);
        _landmarks.Add(spawner);
        return true;
    }

    public virtual bool RemoveLandmarkSpawner(LandmarkSpawner spawner) => _landmarks.Remove(spawner);

    public void PopulateDisabledLandmarkSpawners(List<LandmarkSpawner> list, ScoutingState maximumScoutingState) =>
        list.AddRangeWhere(_landmarks, place => !place.Enabled && place.ScoutingState <= maximumScoutingState);

    /// <summary>
    /// Stricter than the list above: only a place with no scouting state at all counts, not one
    /// that is merely rumoured.
    /// </summary>
    public bool HasUnscoutedDisabledLandmarks() =>
        _landmarks.Exists(place => place is { Enabled: false, ScoutingState: ScoutingState.None });

    public abstract bool TryReturnScoutingLandmark([NotNullWhen(true)] out LandmarkSpawner? spawner);

    public abstract IEnumerable<LandmarkSpawner> GetScoutingLandmarks();

    /// <summary>
    /// The region's own flags play no part, so the answer is the same before and after it gets
    /// them. The tile has to be set.
    /// </summary>
    public bool IsFirstWithFlags(WorldRegionFlags flags) =>
        WorldTile.Index <= 0
        && !WorldTile.Regions.Any(other => other != this && other.Flags.HasFlag(flags) && other.TryReturnScoutingLandmark(out _));

    /// <summary>
    /// Compares references, so a region without a data region answers false for any real one.
    /// </summary>
    public bool IsGeneratedFromDataRegion(IRegion region) => region == DataRegion;

    public abstract float ReturnSurface();

    public abstract float ReturnOverlap(Polygon2DBase polygon);

    public abstract bool ReturnContainsTilePosition(Vector2 position);

    /// <summary>
    /// With a tile offset of (1000, 0), the world position (1200, 50) is tested as (200, 50).
    /// </summary>
    public bool ReturnContainsPosition(Vector2 position) => ReturnContainsTilePosition(position - TileOffset);

    public bool ReturnContainsPosition3D(Vector3 position) => ReturnContainsPosition(position.Vector2TopDown());

    public Vector2 ReturnPositionInRegion() => Bounds.Center;

    /// <summary>
    /// The position is in the tile's frame here, so callers with a world position have to take off
    /// the offset themselves.
    /// </summary>
    public abstract bool TryReturnDistanceToBorder(out float distance, Vector2 position, float margin);

    public override string ToString() => $"{Type} at {Bounds.Center}";

    /// <summary>Everybody has heard of it, but the region doesn't count as visited yet.</summary>
    protected virtual void OnEntered() { }
}
