/*
 * Hands out landmark behaviours from authored lists, for a place, a weather or a region type. A
 * position is first turned into its weather; ReturnNext(weather) then draws from the list of that
 * weather, else from the default weather list, else from the ordinary members. Draws go through
 * bags that remember what is still to come, so they change this asset's state.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Landmarks that are handed out in random order, each once before any comes again.</summary>
public sealed class LandmarkBehaviourCollection : Asset, ILandmarkBehaviourProvider
{
    public sealed class WeatherLandmarkBehaviours
    {
        [Authored] public Weather Weather = null!;
        [Authored] public LandmarkBehaviour[] LandmarkBehaviours = [];

        /// <summary>
        /// What is still to come in this weather. Each entry has its own bag, so a draw in one
        /// weather uses up nothing in another.
        /// </summary>
        public List<LandmarkBehaviour> BehavioursToDistribute { get; } = [];
    }

    [Authored] LandmarkBehaviour[] _landmarkBehaviours = [];
    /// <summary>For a place whose weather has no list of its own; when empty, the ordinary members.</summary>
    [Authored] LandmarkBehaviour[] _defaultWeatherLandmarkBehaviours = [];
    [Authored] WeatherLandmarkBehaviours[] _weatherLandmarkBehaviours = [];
    [Authored] bool _spawnsEnabled = true;

    readonly List<LandmarkBehaviour> _behavioursToDistribute = [];
    /// <summary>
    /// Worked out when Radius is first read and then kept, so later changes to the lists don't
    /// show. With no members at all it is 0.
    /// </summary>
    float? _radius;

    public bool SpawnsEnabled => _spawnsEnabled;
    public IReadOnlyList<LandmarkBehaviour> LandmarkBehaviours => _landmarkBehaviours;
    public IReadOnlyList<LandmarkBehaviour> DefaultWeatherLandmarkBehaviours => _defaultWeatherLandmarkBehaviours;

    /// <summary>To the farthest corner of any of them.</summary>
    public float Radius => _radius ??= _landmarkBehaviours
        .Concat(_weatherLandmarkBehaviours.SelectMany(entry => entry.LandmarkBehaviours))
        .Select(member => member.LandmarkPrefab.ReturnClearanceRadius())
        .DefaultIfEmpty().Max();

    /// <summary>
    /// Leaves the bag alone, so it can repeat a landmark at once and doesn't affect what ReturnNext
    /// gives.
    /// </summary>
    public LandmarkBehaviour ReturnRandom() => _landmarkBehaviours.GetRandom();

    public LandmarkBehaviour ReturnNext() => _behavioursToDistribute.DrawFromBag(_landmarkBehaviours);

    public LandmarkBehaviour? ReturnLandmarkBehaviour(Vector3 worldPosition)
    {
        // Stays null when there is no WeatherManager, and the choice then falls to the lists
        // without a weather.
        Weather? weather = null;
        WeatherManager.Instance?.TryGetWeather(worldPosition.Vector2TopDown(), out weather);
        return ReturnNext(weather);
    }

    public LandmarkBehaviour ReturnNext(Weather? weather)
    {
        if (FindEntry(weather) is { } entry) return entry.BehavioursToDistribute.DrawFromBag(entry.LandmarkBehaviours);
        return _defaultWeatherLandmarkBehaviours.Length > 0
            ? _behavioursToDistribute.DrawFromBag(_defaultWeatherLandmarkBehaviours)
            : ReturnNext();
    }

    /// <summary>
    /// The region type plays no part in the choice.
    /// </summary>
    public LandmarkBehaviour? ReturnLandmarkBehaviour(WorldRegionType regionType) => ReturnNext();

    public bool TryGetLandmarkBehavioursByWeather(Weather weather, [NotNullWhen(true)] out LandmarkBehaviour[]? members) =>
        (members = FindEntry(weather)?.LandmarkBehaviours) is not null;

    /// <summary>
    /// This and the two questions below look at the ordinary members only, not at the weather
    /// lists.
    /// </summary>
    public bool ReturnIsInteractable() => Array.Exists(_landmarkBehaviours, member => member.ReturnIsInteractable());

    public bool ReturnHasLandmarkActionReference<T>() where T : LandmarkAction =>
        Array.Exists(_landmarkBehaviours, member => member.ReturnHasLandmarkActionReference<T>());

    public bool ReturnIsLandmarkBehaviour(LandmarkBehaviour? behaviour) =>
        Array.Exists(_landmarkBehaviours, member => member.ReturnIsLandmarkBehaviour(behaviour));

    /// <summary>
    /// When two entries name the same weather, the first one wins.
    /// </summary>
    WeatherLandmarkBehaviours? FindEntry(Weather? weather) =>
        Array.Find(_weatherLandmarkBehaviours, entry => entry.Weather == weather);
}
