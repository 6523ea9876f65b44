namespace WrackleGame;

/// <summary>In fog, light hangs around every lamp. Low quality goes without.</summary>
public sealed class LampHalos : Component
{
    /// <summary>Of the lamp's own.</summary>
    [Authored] float _intensity = 2.5f;
    [Authored] float _exponent = 1.6f;

    readonly List<FoggyLight> _halos = [];

    protected override void OnLateFrame()
    {
        var lamps = Display.Quality == Quality.Low ? [] : Light.All;
        while (_halos.Count < lamps.Length) _halos.Add(new SceneObject("Halo", Transform).Add<FoggyLight>());
        for (var i = 0; i < _halos.Count; i++)
        {
            _halos[i].Enabled = i < lamps.Length;
            if (i < lamps.Length) Surround(lamps[i], _halos[i]);
        }
    }

    void Surround(Light lamp, FoggyLight halo)
    {
        halo.Transform.Position = lamp.Transform.Position;
        (halo.PointLightColor, halo.PointLightExponent) = (lamp.Color, _exponent);
        halo.PointLightIntensity = lamp.Intensity * _intensity * Daylight.Now.Lamps;
    }
}
