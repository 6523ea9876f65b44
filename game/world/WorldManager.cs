/*
 * Holds the running World and passes the game's questions and events on to it. A world comes in
 * through SetWorld, which GenerateCommunitiesAndPopulateWorld calls for a new game with the tile
 * properties chosen beforehand. The static queries reach it through CurrentWorld and, without one,
 * fall back to values such as false or zero. Each late frame follows the town on the open map,
 * then lets the tiles spawn distant patches, then updates the spawning blockers.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Owns the world that the town sails through. Its static queries answer neutrally in a scene without one.</summary>
public sealed partial class WorldManager : SceneBehaviour
{
    const float FogClearRadius = 200, FogScoutRadius = 300;

    static readonly PerProcess<TileProperties?> NextWorld = new(() => null);
    static readonly PerScene<List<WorldTileSpawningBlocker>> Blockers = new(() => []);

    /// <summary>What the next new world is made from.</summary>
    public static TileProperties? TileProperties => NextWorld.Value;

    /// <summary>In the order in which they became active.</summary>
    public static List<WorldTileSpawningBlocker> SpawningBlockers => Blockers.Value;

    /// <summary>
    /// The running world decides first, then the choice for the next one, so the mode of a chosen
    /// world is known before that world is made.
    /// </summary>
    public static GameMode GameMode => (CurrentWorld?.TileProperties ?? TileProperties)?.GameMode ?? GameMode.Classic;
    public static bool IsProcedural => CurrentWorld?.ReturnIsProcedural() ?? false;
    public static bool HasEndTile => CurrentWorld?.HasEndTile ?? false;
    public static Vector3 TownheartWorldPosition => CurrentWorld?.TownheartWorldPosition ?? Vector3.Zero;

    public World? World { get; private set; }

    public bool Initialized { get; private set; }

    static World? CurrentWorld => GameManager.WorldManager?.World;

    public void Initialize()
    {
        GameEventDispatcher.AddListener(GameEventType.ItemSalvaged, OnItemSalvaged);
        // Heard from the start, but it changes nothing until CurrentRegion has been asked for once
        // and has set _followsRegion.
        GameEventDispatcher.AddListener(GameEventType.TownheartMoved, OnTownheartMoved);
        Initialized = true;
    }

    protected override void OnLateFrame()
    {
        FollowMapTownheart();
        // Without a world the count is null and the comparison false, so the loop does not run.
        for (var i = 0; i < World?.Tiles.Count; i++) World.Tiles[i].SpawnSomeDistantPatches();

        // From the last, since a blocker may remove itself.
        for (var i = SpawningBlockers.Count - 1; i >= 0; i--) SpawningBlockers.GetValueOrNull(i)?.LateUpdate();
    }

    protected override void OnDestroyed()
    {
        Community.DestroyAll();
        World?.OnDestroy();
    }

    public static void SetTileProperties(TileProperties? tileProperties) => NextWorld.Value = tileProperties;

    /// <summary>
    /// Forgets the region too, so that the next look at CurrentRegion searches the new world and
    /// enters what it finds there. Setting the same world again does not destroy it, but still
    /// clears the region.
    /// </summary>
    public void SetWorld(World world)
    {
        if (World != world) World?.OnDestroy();
        (World, _region) = (world, null);
    }

    /// <summary>
    /// A new game's world, with the town's heart at its start. In one call: over frames the player would wait longer.
    /// </summary>
    public void GenerateCommunitiesAndPopulateWorld()
    {
        Community.CreateAll();
        // The default is stored back, so TileProperties afterwards names what this world was made
        // from.
        var world = new World(NextWorld.Value ??= GameSettings.Instance!.WorldSettings.DefaultTileProperties);
        // Set before Spawn, so that static queries made while the tiles spawn are already answered
        // from this world.
        SetWorld(world);
        world.Spawn();
        Log.Info("Wrackle: First world tile ready");
        if (NewGamePanel.IsNeeded) return;
        Townheart.SetUpChosen();
    }

    public static bool TryReturnInstance([NotNullWhen(true)] out WorldManager? instance) =>
        (instance = GameManager.WorldManager).Exists();

    public static bool TryReturnWorld([NotNullWhen(true)] out World? world) => (world = CurrentWorld) is not null;

    /// <summary>Each tile is generated from a seed of its own, so no two games have the same debris.</summary>
    public static int ReturnTileGenerationSeed() => unchecked((int)Clock.WallTime.Ticks);

    public static float ReturnTownheartMaxX() => CurrentWorld?.TownheartMaxX ?? 0;

    public static int ReturnSalvagedItemCount() => CurrentWorld?.SalvagedItemCount ?? 0;

    public static float ReturnFirstTileOffsetX() => CurrentWorld?.FirstTileOffsetX ?? 0;

    /// <summary>
    /// Zero also comes back without a world or without tiles, so it does not prove that a tile
    /// exists.
    /// </summary>
    public static int ReturnLastTileIndex() => CurrentWorld?.Tiles.LastOrDefault()?.Index ?? 0;

    /// <summary>From the scene to the map.</summary>
    public static Vector3 ReturnLocalToWorldPosition(Vector3 localPosition) =>
        CurrentWorld is { } world
            ? Vector3.Transform(localPosition, world.TownheartRotation) + world.TownheartWorldPosition
            : localPosition;

    /// <summary>
    /// The union starts from the first tile's bounds, since a default Rect would pull in the
    /// origin: tiles over x 100 to 200 and 200 to 300 give 100 to 300, not 0 to 300.
    /// </summary>
    public static Rect ReturnWorldBounds() =>
        CurrentWorld?.Tiles is { Count: > 0 } tiles
            ? tiles.Aggregate(tiles[0].WorldBounds, (bounds, tile) => bounds.Include(tile.WorldBounds))
            : default;

    /// <summary>
    /// The link is followed backwards: the next tile is the one whose Antecede is this tile. For
    /// the last tile nothing is found and the answer is false.
    /// </summary>
    public static bool TryReturnNextTile(WorldTile currentTile, [NotNullWhen(true)] out WorldTile? nextTile) =>
        (nextTile = CurrentWorld?.Tiles.Find(tile => tile.Antecede == currentTile)) is not null;

    public static bool CanAddNextTile() => CurrentWorld?.CanAddNextTile() ?? false;

    /// <summary>
    /// A single blocker is enough to keep the tile; with no blockers it may go.
    /// </summary>
    public static bool CanPruneWorldTile(WorldTile tile) => !SpawningBlockers.Exists(blocker => blocker.BlocksPruning(tile));

    public static bool TryReturnWorldTileSpawningBlocker([NotNullWhen(true)] out WorldTileSpawningBlocker? blocker)
    {
        // Assigned first, because without a world the call that would fill it is skipped.
        blocker = null;
        return CurrentWorld is { } world && world.TryReturnWorldTileSpawningBlocker(out blocker);
    }

    public static bool TryReturnLandmarkSpawner([NotNullWhen(true)] out LandmarkSpawner? spawner, int tileIndex, int spawnerIndex)
    {
        spawner = null;
        return CurrentWorld is { } world && world.TryReturnLandmarkSpawner(out spawner, tileIndex, spawnerIndex);
    }

    public static bool TryReturnClosestUnscoutedLandmarkInRange([NotNullWhen(true)] out LandmarkSpawner? spawner, float range,
        float offsetMinimumX, WorldMapScoutingId filter)
    {
        spawner = null;
        return CurrentWorld is { } world
            && world.TryReturnClosestUnscoutedLandmarkInRange(out spawner, range, offsetMinimumX, filter);
    }

    public static bool TryReturnClosestSpawnerWithLandmarkAction<T>([NotNullWhen(true)] out LandmarkSpawner? spawner, float range,
        ScoutingState maximumScouting) where T : LandmarkAction
    {
        spawner = null;
        return CurrentWorld?.TryReturnClosestSpawnerWithLandmarkAction<T>(out spawner, range, maximumScouting) ?? false;
    }

    public static void ClearFogOfWar(ISpawner spawner) => CurrentWorld?.ClearFogOfWar(spawner, FogClearRadius, FogScoutRadius);

    void OnItemSalvaged(GameEvent? gameEvent)
    {
        // An event that carries no item is passed over, as is one that comes while there is no
        // world.
        if (gameEvent is ItemEvent salvaged) World?.OnItemSalvaged(salvaged.Item);
    }
}
