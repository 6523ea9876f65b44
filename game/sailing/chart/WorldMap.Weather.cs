namespace WrackleGame;

// One visual for each weather zone.
public sealed partial class WorldMap
{
    [Authored] WorldMapTerraformer _worldMapTerraformerPrefab = null!;

    readonly List<WorldMapTerraformer> _allTerraformers = [];
    Rect _sheet;

    /// <summary>Weather is drawn on the paper, not on the table beside it.</summary>
    public void ShowZonesWithin(Rect sheet)
    {
        _sheet = sheet;
        foreach (var zone in _allTerraformers) zone.ShowSignsWithin(sheet);
    }

    void InitializeTerraformers()
    {
        foreach (var zone in WeatherManager.Instance?.Terraformers ?? []) AddTerraformer(zone);
        GameEventDispatcher.AddListener(GameEventType.TerraformerSpawned, OnTerraformerSpawned);
        GameEventDispatcher.AddListener(GameEventType.TerraformerRemoved, OnTerraformerRemoved);
    }

    void AddTerraformer(WeatherManager.Terraformer zone)
    {
        var visual = _worldMapTerraformerPrefab.InstantiateOnMap(Transform);
        visual.Initialize(zone);
        visual.ShowSignsWithin(_sheet);
        _allTerraformers.Add(visual);
    }

    void OnTerraformerSpawned(GameEvent? gameEvent)
    {
        if (gameEvent is MapEvent { Terraformer: { } zone }) AddTerraformer(zone);
    }

    void OnTerraformerRemoved(GameEvent? gameEvent)
    {
        var zone = (gameEvent as MapEvent)?.Terraformer;
        if (_allTerraformers.Find(candidate => candidate.Terraformer == zone) is not { } visual) return;
        _allTerraformers.Remove(visual);
        visual.SceneObject.Destroy();
    }
}
