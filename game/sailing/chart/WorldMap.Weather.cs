namespace WrackleGame;

// One visual for each weather zone.
public sealed partial class WorldMap
{
    [Authored] WorldMapTerraformer _worldMapTerraformerPrefab = null!;

    readonly List<WorldMapTerraformer> _allTerraformers = [];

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
