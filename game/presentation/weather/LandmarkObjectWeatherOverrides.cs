namespace WrackleGame;

/// <summary>
/// Changes a part of a landmark by the weather in which the landmark stands: an island lies under snow in frost.
/// </summary>
public sealed class LandmarkObjectWeatherOverrides : Component
{
    public sealed class OverrideEntry
    {
        [Authored] public IWeatherContainer WeatherContainer = null!;
        [Authored] public bool SetDisabled;
        [Authored] public SceneObject? SwapPrefab;
        [Authored] public MaterialSwapEntry[] MaterialSwapEntries = [];
        /// <summary>Of the object's model, by their groups.</summary>
        [Authored] public Dictionary<string, string> Variants = [];
    }

    /// <summary>Without a renderer it is for the object's own.</summary>
    public readonly record struct MaterialSwapEntry([field: Authored] Material Material,
        [field: Authored] MeshRenderer? Renderer);

    [Authored] OverrideEntry[] _overrideEntries = [];

    protected override void OnCreated()
    {
        if (GetInParents<Landmark>() is not { } landmark || WeatherManager.Instance is not { } manager) return;
        if (!WorldManager.TryReturnWorld(out var world)) return;
        // The scene turns with the town.
        var position = world.TownheartWorldPosition + Vector3.Transform(landmark.Transform.Position, world.TownheartRotation);
        if (!manager.TryGetWeather(position.Vector2TopDown(), out var weather)) weather = manager.Settings.NoTerraformerWeather;
        foreach (var entry in _overrideEntries)
            if (entry.WeatherContainer.ContainsWeather(weather)) Apply(entry);
    }

    void Apply(OverrideEntry entry)
    {
        if (entry.SetDisabled) SceneObject.SetActive(false);
        else if (entry.SwapPrefab.Exists())
        {
            entry.SwapPrefab.Instantiate(Transform.Parent!).Transform.SetLocalPose(Transform.LocalPosition,
                Transform.LocalRotation);
            SceneObject.SetActive(false);
        }
        else
        {
            SwapMaterials(entry.MaterialSwapEntries);
            foreach (var (group, variant) in entry.Variants) Get<ModelView>()!.SetVariant(group, variant);
        }
    }

    void SwapMaterials(MaterialSwapEntry[] swaps)
    {
        foreach (var swap in swaps)
        {
            if ((swap.Renderer.OrNull() ?? Get<MeshRenderer>()) is { } renderer) renderer.Material = swap.Material;
            else Log.Warning("No Renderer was set or found on " + SceneObject.Name, this);
        }
    }
}
