namespace WrackleGame;

/// <summary>The sky of one hour, with the light that it sheds.</summary>
public sealed class Skybox : Asset
{
    public enum Hour { Noon, Dusk, Twilight, Night }

    [Authored] Hour _hour;
    [Authored] LightFilter? _filter;

    public LightPreset Light => field ??= _filter?.Apply(Unfiltered) ?? Unfiltered;

    LightPreset Unfiltered => _hour switch
    {
        Hour.Dusk => LightPreset.Dusk,
        Hour.Twilight => LightPreset.Twilight,
        Hour.Night => LightPreset.Night,
        _ => LightPreset.Noon,
    };
}

/// <summary>The skies of a whole day, which regions share.</summary>
public sealed class SkyCycle : Asset
{
    [Authored] public SkyBoxBlender Blender = null!;

    public LightPreset LightAt(float dayNightBlend)
    {
        var (from, to, progress) = Blender.Find(dayNightBlend);
        return LightPreset.Blend(from.Light, to.Light, progress);
    }
}

/// <summary>Gives a scene one sky at all hours. The colours are laid over its light as far as their alpha says.</summary>
public sealed class SkyboxSetter : Component
{
    [Authored] Skybox? _skybox;
    [Authored] Color _skyColor, _equatorColor, _groundColor;

    protected override void OnCreated()
    {
        if (_skybox is null) Log.Warning($"[SkyboxSetter] No skybox material assigned on {SceneObject.Name}.", this);
        var colors = new LightFilter { AmbientAbove = _skyColor, Horizon = _equatorColor, AmbientBelow = _groundColor };
        Daylight.Now = colors.Apply(_skybox?.Light ?? LightPreset.Noon);
    }
}
