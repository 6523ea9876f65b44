using System.Numerics;

namespace Keel;

/// <summary>
/// Recolours the light of any hour, as a region or a weather does. Each colour is named as it shall look at noon and darkens
/// with the hour; its alpha says how much of it is taken.
/// </summary>
public sealed record LightFilter
{
    /// <summary>How much less is taken for each unit of lamplight: dusk stays orange and night blue.</summary>
    const float KeptOfTheHour = 0.4f;

    [field: Authored] public Color Sun { get; init; }
    [field: Authored] public Color AmbientAbove { get; init; }
    [field: Authored] public Color AmbientBelow { get; init; }
    [field: Authored] public Color SkyTop { get; init; }
    [field: Authored] public Color Horizon { get; init; }
    [field: Authored] public Color WaterDeep { get; init; }
    [field: Authored] public Color WaterShallow { get; init; }

    /// <summary>Multiplies the density of the haze.</summary>
    [field: Authored] public float Haze { get; init; } = 1;

    /// <summary>Windows glow at least so brightly, even at noon.</summary>
    [field: Authored] public float Lamps { get; init; }

    public LightPreset Apply(LightPreset light)
    {
        var (noon, share) = (LightPreset.Noon, 1 - KeptOfTheHour * light.Lamps);
        return light with
        {
            Sun = Recolor(light.Sun, noon.Sun, Sun, strength: 2.65f, share),
            AmbientAbove = Recolor(light.AmbientAbove, noon.AmbientAbove, AmbientAbove, strength: 0.95f, share),
            AmbientBelow = Recolor(light.AmbientBelow, noon.AmbientBelow, AmbientBelow, strength: 0.5f, share),
            SkyTop = Recolor(light.SkyTop, noon.SkyTop, SkyTop, strength: 1.5f, share),
            Horizon = Recolor(light.Horizon, noon.Horizon, Horizon, strength: 1.7f, share),
            WaterDeep = Recolor(light.WaterDeep, noon.WaterDeep, WaterDeep, strength: 1, share),
            WaterShallow = Recolor(light.WaterShallow, noon.WaterShallow, WaterShallow, strength: 1, share),
            FogDensity = light.FogDensity * Haze,
            Lamps = Math.Max(light.Lamps, Lamps),
        };
    }

    static Vector3 Recolor(Vector3 now, Vector3 atNoon, Color color, float strength, float share)
    {
        var wanted = color.ToLinear().AsVector3() * strength * Luminance(now) / Luminance(atNoon);
        return now + (wanted - now) * color.A * share;
    }

    static float Luminance(Vector3 light) => Vector3.Dot(light, new(0.2126f, 0.7152f, 0.0722f));
}
