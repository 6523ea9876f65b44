namespace WrackleGame;

/// <summary>A weather zone on the chart, in the look that its weather names.</summary>
public sealed class WorldMapTerraformer : Component
{
    public WeatherManager.Terraformer? Terraformer { get; private set; }

    public void Initialize(WeatherManager.Terraformer terraformer)
    {
        Terraformer = terraformer;
        Transform.SetLocalPose(terraformer.WorldPosition.Vector3TopDown(0), Quaternion.Identity);
        if (terraformer.Weather.WorldMapWeatherZonePrefab is not { } prefab) return;
        var zone = prefab.InstantiateOnMap(Transform);
        zone.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        zone.Initialize(terraformer);
    }
}
