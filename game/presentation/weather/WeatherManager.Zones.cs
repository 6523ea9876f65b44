/*
 * Keeps the zones in one list, in the order they were added, and reckons both the place and the
 * weather of the next one from its last entry. TrySpawnTerraformer picks a weather through
 * ChooseWeather and sets the zone east of that entry, so it does nothing until BeginAnew or
 * Restore has put a zone in the list. As tiles come and go, the tile handlers tie zones to
 * landmarks and untie them again.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// The row of weather zones, laid out ahead of the town as it sails east.
public sealed partial class WeatherManager
{
    /// <summary>A round zone of one weather.</summary>
    public sealed class Terraformer(Weather weather, float range, Vector2 worldPosition)
    {
        public Weather Weather => weather;
        public float Range => range;
        public Vector2 WorldPosition => worldPosition;

        /// <summary>Where its weather mast stands. Not saved: the mast itself is, with its tile.</summary>
        public LandmarkSpawner? LandmarkSpawner { get; set; }

        public bool Contains(Vector2 position) => Vector2.DistanceSquared(position, worldPosition) < range * range;
    }

    readonly List<Terraformer> _terraformers = [];

    /// <summary>The oldest first.</summary>
    public IReadOnlyList<Terraformer> Terraformers => _terraformers;

    /// <summary>For what the weather changes in the world; it answers only in a run whose weather is more than a look.</summary>
    public bool TryGetWeather(Vector2 worldPosition2D, [NotNullWhen(true)] out Weather? weather)
    {
        // Without run settings the comparison is false, so there is no answer then either. Where
        // zones overlap, the one added last wins.
        var counts = _runSettings?.WeatherMode == WeatherMode.VisualsAndGameplay;
        weather = counts ? _terraformers.FindLast(zone => zone.Contains(worldPosition2D))?.Weather : null;
        return weather is not null;
    }

    /// <summary>Lays out the next zone once the town has passed the near edge of the last.</summary>
    public bool TrySpawnTerraformer([NotNullWhen(true)] out Terraformer? terraformer, Vector2 townheartPosition)
    {
        var last = _terraformers.LastOrDefault();
        // With the last zone centred at x 10000 and a range of 2000, the next falls due once the
        // town is past 8000. One call adds one zone at most.
        var isDue = last is not null && townheartPosition.X > last.WorldPosition.X - last.Range;
        terraformer = isDue ? SpawnTerraformer(ChooseWeather(), last!.WorldPosition.X + last.Range) : null;
        return isDue;
    }

    public Terraformer SpawnTerraformer(Weather weather, float range, Vector2 worldPosition)
    {
        var zone = new Terraformer(weather, range, worldPosition);
        // Added before the event goes out, so a listener that reads Terraformers finds the zone
        // there.
        _terraformers.Add(zone);
        MapEvent.DispatchTerraformerSpawned(zone);
        return zone;
    }

    public void RemoveTerraformer(Terraformer terraformer)
    {
        _terraformers.Remove(terraformer);
        MapEvent.DispatchTerraformerRemoved(terraformer);
    }

    /// <summary>Lays out the first zone of a sea in place of all that there are.</summary>
    public void BeginAnew()
    {
        // Goes over a copy, since RemoveTerraformer changes the list itself.
        foreach (var zone in _terraformers.ToList()) RemoveTerraformer(zone);
        if (Settings.FirstWeather is { } first) SpawnTerraformer(first, Settings.FirstWeatherOffset);
    }

    /// <summary>
    /// Appends the zones in their saved order. It has to come before OnStarted, which lays out a
    /// first zone if it finds the list empty.
    /// </summary>
    public void Restore(WeatherManagerPersistentData? persistentData)
    {
        foreach (var saved in persistentData?.Terraformers ?? [])
        {
            // Takes off the offset that was added on saving, but with its present value: a zone
            // saved at 52000 stands at 12000 if the first tile's offset is now 40000.
            var position = saved.WorldPosition - Vector2.UnitX * GameManager.WorldManager!.World!.FirstTileOffsetX;
            if (PersistenceManager.TryReturnPropertiesReference(saved.WeatherIndex, out Weather? weather))
                SpawnTerraformer(weather, saved.Range, position);
            else Log.Error("Unable to restore terraformer!", this);
        }
    }

    Terraformer SpawnTerraformer(Weather weather, float lastX)
    {
        // The interval lies between edges, not centres: from a far edge at 12000, a gap of 1000
        // and a range of 2000 put the new centre at 15000.
        var x = lastX + Settings.GetTerraformerInterval() + weather.Range;
        return SpawnTerraformer(weather, weather.Range, new(x, WeatherSettings.GetTerraformerPositionY()));
    }

    Weather ChooseWeather()
    {
        var (options, last) = (Settings.TerraformWeatherOptions, _terraformers[^1].Weather);
        var candidates = options.Where(option => FitsWindow(option) && (option != last || MayRepeat())).ToList();
        // The fallback drops the window rule but still bars the last weather. It finds nothing if
        // the options hold no other, and only then is a repeat let through.
        if (candidates.Count == 0)
        {
            Log.Warning("Weather spawn rules too strict, selecting a NON REPEATING weather at RANDOM.", this);
            candidates.AddRange(options.Where(option => option != last));
        }
        if (candidates.Count > 0) return candidates.GetRandom();
        return options.Count > 0 ? Settings.GetRandomTerraformerWeather() : Settings.NoTerraformerWeather;
    }

    /// <summary>
    /// The new zone counts as part of the window: with a window of 5 and a maximum of 2, the last 4
    /// zones may hold one of this weather, not two.
    /// </summary>
    bool FitsWindow(Weather weather) =>
        _terraformers.TakeLast(weather.SpawnWindow - 1).Count(zone => zone.Weather == weather) < weather.MaxSpawnedInWindow;

    bool MayRepeat()
    {
        if (_terraformers.Count <= Settings.InitialDuplicateSpawnCooldown) return false;
        // Looks for the newest pair of equal neighbours and counts the zones after it. Among 12
        // zones with a cooldown of 8, a pair at indices 1 and 2 has 9 after it and allows a
        // repeat; one at 2 and 3 has 8 and doesn't.
        for (var i = _terraformers.Count - 1; i > 0; i--)
            if (_terraformers[i].Weather == _terraformers[i - 1].Weather)
                return _terraformers.Count - 1 - i > Settings.DuplicateSpawnCooldown;
        return true;
    }

    void OnWorldTileAdded(GameEvent? gameEvent)
    {
        if (gameEvent is not MapEvent { WorldTile: { } tile }) return;
        for (var i = _terraformers.Count - 1; i >= 0; i--)
            if (_terraformers[i].LandmarkSpawner is null) PlaceLandmark(_terraformers[i], tile);
    }

    // Zones are kept for ever; through their landmarks they would keep their tiles too.
    void OnWorldTileRemoved(GameEvent? gameEvent)
    {
        foreach (var zone in _terraformers)
            if (zone.LandmarkSpawner is { WorldTile.IsActive: false }) zone.LandmarkSpawner = null;
    }

    void PlaceLandmark(Terraformer zone, WorldTile tile)
    {
        // Only a tile that holds the zone's centre will do, though the landmark may stand in any
        // of its regions. If no place is free, the zone stays without one and is tried again when
        // a tile is added.
        if (tile.IsEndTile || !tile.TryReturnRegionContainingPosition(out _, zone.WorldPosition)) return;
        var freePlaces = new List<LandmarkSpawner>();
        foreach (var region in tile.Regions) region.PopulateDisabledLandmarkSpawners(freePlaces, ScoutingState.None);
        if (freePlaces.MinBy(free => free.WorldPosition2D.DistanceToSquared(zone.WorldPosition)) is not { } place) return;

        place.SetLandmarkBehaviour(Settings.TerraformBehaviour, null);
        zone.LandmarkSpawner = place;
        if (!Settings.DebugTerraformerBearings) return;
        place.SetBearingFeatures(BearingFeatures.Compass | BearingFeatures.Marker);
        Log.Info("Terraformer landmark spawned!");
    }
}
