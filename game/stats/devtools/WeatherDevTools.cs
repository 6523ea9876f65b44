/*
 * Forces a weather on the town by spawning a terraformer beside it, and lays out a collection's
 * landmarks in a grid. OnStarted builds the toggles of two groups, whose ids come back to
 * ForceWeather or LayOutLandmarks, while the dropdown picks the collection and resets the landmark
 * toggles. The tool keeps at most one terraformer, in _spawnedTerraformer. After a change of
 * weather, the world's landmarks and the grid are spawned again.
 */
using System.Globalization;

namespace WrackleGame;

/// <summary>
/// Puts the town into any weather on the spot, and lays out a collection's landmarks to see their weather versions.
/// </summary>
public sealed class WeatherDevTools : UiElement
{
    /// <summary>A slider for one property of the weather.</summary>
    public readonly record struct WeatherComponent(
        [field: Authored] WeatherProperty Property, [field: Authored] Slider Slider, [field: Authored] Label Figure);

    /// <summary>
    /// Toggles carry either these ids or a weather's AssetName through the same lookups, so no
    /// weather may bear one of these names.
    /// </summary>
    public const string IdWeatherNone = "IdWeatherNone", IdWeatherDefault = "IdWeatherDefault";

    /// <summary>How far inside a forced zone the town lies.</summary>
    const float DepthInZone = 100;

    const float GridSpacing = 120;

    /// <summary>While it is on, the sliders don't follow the weather.</summary>
    [Authored] Toggle _debugToggle = null!;
    [Authored] WeatherComponent[] _weatherComponent = [];
    [Authored] WeatherToggleButton _toggleWeatherType = null!;
    [Authored] ToggleGroup _toggleGroupWeathers = null!, _toggleGroupLandmarks = null!;
    [Authored] Dropdown _dropdownLandmarkBehaviourCollections = null!;
    [Authored] LandmarkBehaviourCollection[] _landmarkBehaviourCollections = [];
    [Authored] Sprite _noWeatherIcon = null!;

    /// <summary>
    /// Holds the toggles of the landmark group only, whose counts change with the collection.
    /// </summary>
    readonly List<WeatherToggleButton> _landmarkToggles = [];
    /// <summary>
    /// The instances now in the grid, kept so that they can be destroyed or spawned again.
    /// </summary>
    readonly List<LandmarkBehaviour> _laidOut = [];
    WeatherManager.Terraformer? _spawnedTerraformer;
    LandmarkBehaviourCollection? _collection;

    static WeatherManager Manager => WeatherManager.Instance!;

    protected override void OnStarted()
    {
        foreach (var (_, slider, figure) in _weatherComponent)
            slider.ValueChanged.Add(value => figure.Text = value.ToString("0.##", CultureInfo.InvariantCulture));
        // Follows the wiring above, so that slider changes made here reach the figures too.
        ShowSample(null);
        GameEventDispatcher.AddListener(GameEventType.WeatherSampleUpdate, ShowSample);

        var settings = Manager.Settings;
        AddToggle(_toggleGroupWeathers, IdWeatherNone, _noWeatherIcon, ForceWeather);
        _landmarkToggles.Add(AddToggle(_toggleGroupLandmarks, IdWeatherNone, _noWeatherIcon, LayOutLandmarks));
        _landmarkToggles.Add(
            AddToggle(_toggleGroupLandmarks, IdWeatherDefault, settings.NoTerraformerWeather.Icon, LayOutLandmarks));
        foreach (var weather in settings.TerraformWeatherOptions)
        {
            AddToggle(_toggleGroupWeathers, weather.AssetName, weather.Icon, ForceWeather);
            _landmarkToggles.Add(AddToggle(_toggleGroupLandmarks, weather.AssetName, weather.Icon, LayOutLandmarks));
        }

        _dropdownLandmarkBehaviourCollections.ClearOptions();
        _dropdownLandmarkBehaviourCollections.AddOptions(["None", .. _landmarkBehaviourCollections.Select(each => each.Name)]);
        _dropdownLandmarkBehaviourCollections.ValueChanged.Add(OnLandmarkCollectionValueChanged);
        // Starts at "None", which blanks the counts and disables the landmark toggles until a
        // collection is chosen.
        OnLandmarkCollectionValueChanged(0);
    }

    public static Weather? GetWeatherByName(string name) =>
        Manager.Settings.TerraformWeatherOptions.FirstOrDefault(weather => weather.AssetName == name);

    public void LandmarkCollectionMoveIndex(int difference)
    {
        var (dropdown, count) = (_dropdownLandmarkBehaviourCollections, _landmarkBehaviourCollections.Length + 1);
        // Wraps at both ends, counting "None" as a place. With three collections count is 4, so a
        // step of -1 from 0 gives (0 - 1 + 4) % 4 = 3. Adding count keeps the remainder from going
        // negative for steps down to -count.
        dropdown.Value = (dropdown.Value + difference + count) % count;
    }

    WeatherToggleButton AddToggle(ToggleGroup group, string id, Sprite? icon, Action<string> chosen)
    {
        var button = _toggleWeatherType.Instantiate(group.Transform);
        button.Initialize(id, icon, group, chosen);
        return button;
    }

    void ShowSample(GameEvent? gameEvent)
    {
        if (_debugToggle.IsOn) return;
        foreach (var row in _weatherComponent) row.Slider.Value = Manager.GetProperty(row.Property);
    }

    void ForceWeather(string id)
    {
        var (weather, world) = (GetWeatherByName(id), GameManager.WorldManager!.World!);
        // Leaves when nothing would change: either no weather is wanted and none is forced, or the
        // wanted one already prevails.
        if (weather is null ? _spawnedTerraformer is null : weather == Manager.Weather) return;
        if (_spawnedTerraformer is not null) Manager.RemoveTerraformer(_spawnedTerraformer);
        _spawnedTerraformer = null;

        var (position, rotation) = (world.TownheartWorldPosition, world.TownheartRotation);
        if (weather is not null)
        {
            LetWeatherCount();
            // Moves the zone's middle along X so that the town lies just inside its edge: for a
            // Range of 500 the middle is 400 away.
            var middle = position.Vector2TopDown() + Vector2.UnitX * (weather.Range - DepthInZone);
            _spawnedTerraformer = Manager.SpawnTerraformer(weather, weather.Range, middle);
        }
        // A move to where the town already lies: the manager then chooses the weather anew.
        MovementEvent.DispatchTownheartMove(position, position, rotation, rotation, 0);
        // Comes after the move, so the landmarks return under the newly chosen weather.
        RespawnLandmarks(world);
    }

    /// <summary>
    /// Raises the run's weather mode if needed. Choosing no weather later does not bring the former
    /// mode back.
    /// </summary>
    static void LetWeatherCount()
    {
        var run = GameManager.Instance!.RunSettings;
        if (run.WeatherMode == WeatherMode.VisualsAndGameplay) return;
        Log.Warning($"Overriding existing WeatherMode to {WeatherMode.VisualsAndGameplay}");
        run.SetWeatherMode(WeatherMode.VisualsAndGameplay);
    }

    /// <summary>Landmarks dress for the weather only when they enter the scene.</summary>
    void RespawnLandmarks(World world)
    {
        foreach (var spawner in world.Tiles.SelectMany(tile => tile.Landmarks))
        {
            // Landmarks that are not in the scene are skipped. The parent is read before the
            // despawn, since the instance it is read from is destroyed there.
            if (spawner.LandmarkBehaviour?.Landmark.OrNull() is not { Transform.Parent: var parent }) continue;
            spawner.Despawn(destroyInstance: true);
            spawner.Spawn(parent);
        }
        SpawnGrid();
    }

    void OnLandmarkCollectionValueChanged(int index)
    {
        // "None" takes index 0 of the dropdown, so entry 1 is collection 0.
        _collection = index == 0 ? null : _landmarkBehaviourCollections[index - 1];
        foreach (var button in _landmarkToggles)
        {
            var count = FindLandmarkBehaviours(button.Id).Count;
            button.Label.Text = count == 0 ? "" : count.ToString(CultureInfo.InvariantCulture);
            button.Toggle.Interactable = count > 0;
            // Set without notice, because the layout follows once, after the loop.
            button.Toggle.SetIsOnWithoutNotify(count > 0 && button.Id == IdWeatherNone);
        }
        LayOutLandmarks(IdWeatherNone);
    }

    IReadOnlyList<LandmarkBehaviour> FindLandmarkBehaviours(string id)
    {
        if (_collection is null) return [];
        if (id == IdWeatherNone) return _collection.LandmarkBehaviours;
        if (id == IdWeatherDefault) return _collection.DefaultWeatherLandmarkBehaviours;
        return _collection.TryGetLandmarkBehavioursByWeather(GetWeatherByName(id)!, out var members) ? members : [];
    }

    void LayOutLandmarks(string id)
    {
        // Destroys the old landmarks before the list forgets them; afterwards nothing here could
        // reach them.
        _laidOut.ForEach(behaviour => behaviour.DestroyLandmark());
        _laidOut.Clear();
        _laidOut.AddRange(FindLandmarkBehaviours(id).Select(definition => definition.ReturnInstance()));
        _laidOut.ForEach(behaviour => behaviour.Initialize());
        SpawnGrid();
    }

    void SpawnGrid()
    {
        foreach (var (i, behaviour) in _laidOut.Index())
        {
            // After a change of weather the landmarks are still standing, so each is removed
            // before it is spawned anew.
            behaviour.DestroyLandmark();
            // Two columns, with a new row for every second index: 0 lands at (-60, -60) in X and
            // Z, 1 at (60, -60), 2 at (-60, 60).
            behaviour.SpawnLandmark(new Vector3(i % 2 - 0.5f, 0, i / 2 - 0.5f) * GridSpacing, Quaternion.Identity, null);
            foreach (var part in behaviour.Landmark!.GetAllInChildren<LandmarkInteractable>(includeInactive: true))
                part.IsInteractable = true;
        }
    }
}
