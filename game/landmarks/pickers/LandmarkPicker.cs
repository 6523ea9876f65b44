/*
 * Settings hold the authored distances and start a search: TryPick makes a fresh picker, hands it
 * to the world and returns its BestPick if the world reports success. The picker fixes its
 * reference point, wanted x and minimum x when it is made, so a town that moves on doesn't shift
 * the goal during a search. BestPick and its distance change together in SetBestPick, which holds
 * the best place offered so far.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Picks the place that lies most nearly at a wanted distance east, and has the world grow until there is one.</summary>
public sealed class LandmarkPicker : ILandmarkPicker
{
    public enum ReferencePoint { TownheartX = 0, TownheartMaxX = 1, LandmarkVariableX = 2 }

    public sealed class Settings : ILandmarkPickerSettings
    {
        [Authored] ReferencePoint _referencePoint;
        [Authored] int _landmarkVariable;
        [Authored] float _desiredDistanceX = 2000, _minimumDistanceX = 1000;
        /// <summary>Empty accepts all. Only a story's world heeds it.</summary>
        [Authored] WorldRegionType[] _acceptedRegions = [];
        [Authored] bool _onlyRegionsWithScoutingLandmark;
        /// <summary>Keeps to its tiles, and adds new ones from it.</summary>
        [Authored] WorldTileProviderBase? _worldTileProvider;

        /// <summary>
        /// Needed for LandmarkVariableX alone, and has to be set before Spawn, since the reference
        /// is read when the picker is made.
        /// </summary>
        Quest? _owningQuest;

        public float DesiredDistanceX => _desiredDistanceX;
        public float MinimumDistanceX => _minimumDistanceX;
        public WorldRegionType[] AcceptedRegions => _acceptedRegions;
        public bool OnlyRegionsWithScoutingLandmark => _onlyRegionsWithScoutingLandmark;

        /// <summary>Measured from the town.</summary>
        public static Settings Get(float desiredDistanceX, float minimumDistanceX, params WorldRegionType[] acceptedRegions) =>
            new()
            {
                _desiredDistanceX = desiredDistanceX,
                _minimumDistanceX = minimumDistanceX,
                _acceptedRegions = acceptedRegions,
            };

        /// <summary>Near enough to reach in a day or two, and beyond what the town can see.</summary>
        public static Settings ForCastaways() => Get(1200, 500);

        public void SetOwningQuest(Quest? quest) => _owningQuest = quest;

        public bool Spawn([NotNullWhen(true)] out LandmarkSpawner? spawner, ILandmarkBehaviourProvider provider) =>
            TryPick(out spawner, (world, picker) => world.SpawnLandmark(picker, provider));

        public bool SpawnDrifter([NotNullWhen(true)] out LandmarkSpawner? spawner, ActorDescriptor descriptor,
            QuestProperties? questToAssign, ILandmarkBehaviourProvider? provider) =>
            TryPick(out spawner, (world, picker) => world.SpawnDrifter(picker, descriptor, questToAssign, provider));

        /// <summary>
        /// The picker uses just the X of this, so the farthest town position can come back with
        /// zeros for the rest.
        /// </summary>
        public Vector3 ReturnReferencePosition(World world)
        {
            // Regions are entered while the town sails on the chart, long before the scene follows.
            if (_referencePoint == ReferencePoint.TownheartX) return world.ShownTownheartPosition;
            if (_referencePoint == ReferencePoint.LandmarkVariableX)
            {
                // Fails without a quest, or when its variable holds no landmark; the error is
                // logged and the search goes on from the farthest x of the town.
                if (_owningQuest is { } quest && quest.TryGetVariableValue<LandmarkSpawner>(_landmarkVariable, out var landmark))
                    return landmark.WorldPosition;
                Log.Error("Unable to return landmark variable world position X, falling back on townheart max X");
            }
            return new(world.TownheartMaxX, 0, 0);
        }

        /// <summary>
        /// Without a provider the comparison is null == false, which is false, so no region is
        /// skipped.
        /// </summary>
        public bool SkipRegion(IWorldRegion region) => _worldTileProvider?.Contains(region.WorldTile) == false;

        public WorldTile? GetNextWorldTile(World world)
        {
            // No provider is a normal case and stays silent; a provider that has no tile to give
            // is logged as an error.
            if (_worldTileProvider is null) return null;
            var tile = _worldTileProvider.GetNextWorldTile(world);
            if (tile is null)
                Log.Error($"LandmarkPicker could ne GetNextWorldTile from WorldTileProvider '{_worldTileProvider}'");
            return tile;
        }

        bool TryPick([NotNullWhen(true)] out LandmarkSpawner? spawner, Func<World, LandmarkPicker, bool> spawn)
        {
            spawner = null;
            if (!WorldManager.TryReturnWorld(out var world)) return false;
            // A new picker for each search, so that no best pick or distance is carried over from
            // the last one.
            var picker = new LandmarkPicker(world, this);
            return spawn(world, picker) && (spawner = picker.BestPick) is not null;
        }
    }

    /// <summary>Between the town's waters and the middle of a new landmark.</summary>
    const float Berth = 50;

    readonly Settings _settings;
    readonly Vector3 _town, _townsDestination;
    readonly WorldRegionType[] _acceptedRegions;
    readonly float _desiredX;
    /// <summary>
    /// Starts at the largest value, so that the first acceptable place beats it.
    /// </summary>
    float _bestPickDistanceX = float.MaxValue;
    /// <summary>
    /// The place that last passed IsBetterPick; ConfirmBestPick takes no other.
    /// </summary>
    LandmarkSpawner? _bestPickPendingConfirmation;

    /// <param name="settings">None measures the usual distances from the farthest that the town has come.</param>
    public LandmarkPicker(World world, Settings? settings)
    {
        _settings = settings ?? new();
        // Outside the narrative mode the list is empty, which accepts all regions.
        _acceptedRegions = world.TileProperties.GameMode == GameMode.Narrative ? _settings.AcceptedRegions : [];
        _town = world.ShownTownheartPosition;
        // Without a map or a destination this is the town itself, and both checks in IsInTownsWay
        // then cover the same circle.
        _townsDestination = WorldMapManager.WorldMap.OrNull()?.BoundFor ?? _town;
        // Asks the parameter, not _settings: default settings would measure from the town's shown
        // position, while none measures from its farthest x. With that at 3000 and the usual
        // distances, the wanted x is 5000 and the minimum 4000.
        var referenceX = settings?.ReturnReferencePosition(world).X ?? world.TownheartMaxX;
        (_desiredX, MinimumX) = (referenceX + _settings.DesiredDistanceX, referenceX + _settings.MinimumDistanceX);
    }

    public LandmarkSpawner? BestPick { get; private set; }

    public float MinimumX { get; }

    /// <summary>
    /// A tile needs just one accepted region to be worth a look; SkipRegion sorts out the others.
    /// </summary>
    public bool CanPickFrom(TileGeneratorBase tileGenerator) =>
        _acceptedRegions.Length == 0 || tileGenerator.HasRegionOfType(_acceptedRegions);

    public bool SkipRegion(IWorldRegion region) =>
        !Accepts(region.Type)
        || (_settings.OnlyRegionsWithScoutingLandmark && !region.TryReturnScoutingLandmark(out _))
        || _settings.SkipRegion(region);

    public bool SkipLandmark(LandmarkSpawner spawner) => spawner.WorldPosition.X < MinimumX;

    /// <summary>Of two that are equally near, the one that was offered first stays.</summary>
    public bool IsBestPick(LandmarkSpawner spawner, out float distance)
    {
        // Counts the same to either side. With 5000 wanted, a place at 4600 is 400 off and loses
        // to one at 5300, which is 300 off; 4700 is then refused, because it is no nearer.
        distance = MathF.Abs(spawner.WorldPosition.X - _desiredX);
        return Accepts(spawner.RegionType) && distance < _bestPickDistanceX && spawner.WorldPosition.X > MinimumX
            && !IsInTownsWay(spawner.WorldPosition);
    }

    public bool SetBestPick(LandmarkSpawner spawner)
    {
        // A refused place leaves the earlier pick and its distance untouched.
        if (!IsBestPick(spawner, out var distance)) return false;
        (BestPick, _bestPickDistanceX) = (spawner, distance);
        return true;
    }

    /// <summary>
    /// Notes the place without making it the best pick, so the caller can still drop it by not
    /// confirming.
    /// </summary>
    public bool IsBetterPick(LandmarkSpawner spawner)
    {
        if (!IsBestPick(spawner, out _)) return false;
        _bestPickPendingConfirmation = spawner;
        return true;
    }

    /// <summary>
    /// Judges the place again, since a nearer one may have been set after it was noted.
    /// </summary>
    public bool ConfirmBestPick(LandmarkSpawner spawner) => spawner == _bestPickPendingConfirmation && SetBestPick(spawner);

    public bool TryGetNextWorldTile([NotNullWhen(true)] out WorldTile? tile, World world) =>
        (tile = _settings.GetNextWorldTile(world)) is not null;

    /// <summary>A course keeps clear only of the landmarks that were there when it was planned.</summary>
    bool IsInTownsWay(Vector3 place)
    {
        // The building radius plus 50, measured flat round the town and round where it is bound; a
        // place within either circle is refused.
        var room = GameplaySettings.ReturnConstructionRadius() + Berth;
        return place.IsInRangeXZ(_town, room) || place.IsInRangeXZ(_townsDestination, room);
    }

    bool Accepts(WorldRegionType type) => _acceptedRegions.Length == 0 || _acceptedRegions.Contains(type);
}
