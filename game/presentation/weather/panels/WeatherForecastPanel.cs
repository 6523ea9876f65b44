namespace WrackleGame;

/// <summary>On the chart: the weather zones ahead, the weather where the town lies, and the zones that it has passed.</summary>
public sealed class WeatherForecastPanel : SceneBehaviour
{
    static readonly GameEventType[] Changes =
        [GameEventType.TerraformerSpawned, GameEventType.TerraformerRemoved, GameEventType.WeatherSampleUpdate];

    [Authored] WeatherTerraformerComponent _currentTerraformerUI = null!;
    [Authored] ChildBehaviourCache<WeatherTerraformerComponent> _upcomingTerraformersUI = new(), _passedTerraformersUI = new();
    /// <summary>A long voyage leaves more zones behind than the screen has room for.</summary>
    [Authored] int _mostPassedRows = 2;

    (int Around, int Passed) _shownZones;

    // Under sail only the town's piece moves; the town itself follows later.
    static Vector2 TownPosition => (WorldManager.MapTownheart?.Position ?? WorldManager.TownheartWorldPosition).Vector2TopDown();

    protected override void OnEnabled()
    {
        Initialize();
        foreach (var change in Changes) GameEventDispatcher.AddListener(change, OnWeatherChanged);
    }

    protected override void OnFrame()
    {
        if (CountZones() != _shownZones) Initialize();
    }

    protected override void OnDisabled()
    {
        foreach (var change in Changes) GameEventDispatcher.RemoveListener(change, OnWeatherChanged);
    }

    public void Initialize()
    {
        if (WeatherManager.Instance is not { } manager) return;
        _shownZones = CountZones();
        var town = TownPosition;
        var current = manager.Terraformers.LastOrDefault(zone => zone.Contains(town));
        var isPassed = manager.Terraformers.Where(zone => !zone.Contains(town)).ToLookup(zone => zone.WorldPosition.X < town.X);

        _currentTerraformerUI.Initialize(current?.Weather ?? manager.Settings.NoTerraformerWeather);
        // The rows read like the way itself: the nearest zones stand next to the town's own.
        Fill(_upcomingTerraformersUI, isPassed[false].Reverse());
        Fill(_passedTerraformersUI, isPassed[true].Reverse().Take(_mostPassedRows));
    }

    static (int Around, int Passed) CountZones()
    {
        if (WeatherManager.Instance?.Terraformers is not { } zones) return default;
        var (town, around, passed) = (TownPosition, 0, 0);
        for (var i = 0; i < zones.Count; i++)
        {
            if (zones[i].Contains(town)) around++;
            else if (zones[i].WorldPosition.X < town.X) passed++;
        }
        return (around, passed);
    }

    static void Fill(ChildBehaviourCache<WeatherTerraformerComponent> rows, IEnumerable<WeatherManager.Terraformer> zones)
    {
        rows.Reset(activateParent: true);
        foreach (var zone in zones) rows.Get(active: true).Initialize(zone);
        if (rows.Count == 0) rows.DeactivateParent();
        rows.Trim();
    }

    void OnWeatherChanged(GameEvent? gameEvent) => Initialize();
}
