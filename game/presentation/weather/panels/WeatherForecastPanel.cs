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

    protected override void OnEnabled()
    {
        Initialize();
        foreach (var change in Changes) GameEventDispatcher.AddListener(change, OnWeatherChanged);
    }

    protected override void OnDisabled()
    {
        foreach (var change in Changes) GameEventDispatcher.RemoveListener(change, OnWeatherChanged);
    }

    public void Initialize()
    {
        if (WeatherManager.Instance is not { } manager) return;
        var town = WorldManager.TownheartWorldPosition.Vector2TopDown();
        var current = manager.Terraformers.LastOrDefault(zone => zone.Contains(town));
        var isPassed = manager.Terraformers.Where(zone => !zone.Contains(town)).ToLookup(zone => zone.WorldPosition.X < town.X);

        _currentTerraformerUI.Initialize(current?.Weather ?? manager.Settings.NoTerraformerWeather);
        // The rows read like the way itself: the nearest zones stand next to the town's own.
        Fill(_upcomingTerraformersUI, isPassed[false].Reverse());
        Fill(_passedTerraformersUI, isPassed[true].Reverse().Take(_mostPassedRows));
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
