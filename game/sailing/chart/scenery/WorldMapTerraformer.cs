/*
 * Places a zone at its terraformer's position and hands the drawing to a prefab chosen by the
 * weather.
 */
namespace WrackleGame;

/// <summary>A weather zone on the chart, in the look that its weather names.</summary>
public sealed class WorldMapTerraformer : Component
{
    /// <summary>
    /// Stays null for weather without a prefab; the zone then shows nothing.
    /// </summary>
    WorldMapWeatherZone? _look;

    public WeatherManager.Terraformer? Terraformer { get; private set; }

    public void Initialize(WeatherManager.Terraformer terraformer)
    {
        Terraformer = terraformer;
        Transform.SetLocalPose(terraformer.WorldPosition.Vector3TopDown(0), Quaternion.Identity);
        if (terraformer.Weather.WorldMapWeatherZonePrefab is not { } prefab) return;
        _look = prefab.InstantiateOnMap(Transform);
        _look.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        _look.Initialize(terraformer);
    }

    /// <summary>
    /// Does nothing without a look, so callers needn't check for one.
    /// </summary>
    public void ShowSignsWithin(Rect sheet) => _look.OrNull()?.ShowSignsWithin(sheet);
}
