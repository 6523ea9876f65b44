using System.Numerics;

namespace Keel;

/// <summary>
/// The light of one hour: amounts of light, ready for shaders, so that blending two presets is plain arithmetic.
/// </summary>
public sealed record LightPreset
{
    /// <summary>Towards the sun or moon.</summary>
    public Vector3 SunDirection { get; init; }
    public Vector3 Sun { get; init; }
    public Vector3 AmbientAbove { get; init; }
    public Vector3 AmbientBelow { get; init; }
    public Vector3 SkyTop { get; init; }

    /// <summary>Also the colour of the fog.</summary>
    public Vector3 Horizon { get; init; }
    public Vector3 WaterDeep { get; init; }
    public Vector3 WaterShallow { get; init; }

    /// <summary>How much of the horizon's light small waves throw up, so that the sea glows from above too.</summary>
    public float SeaGlow { get; init; }
    public float Exposure { get; init; } = 1;

    /// <summary>How brightly lamps and windows shine.</summary>
    public float Lamps { get; init; }

    /// <summary>One part of fog after a distance of 1 / FogDensity metres.</summary>
    public float FogDensity { get; init; } = 0.0026f;

    /// <summary>Azimuth and elevation in degrees; azimuth 0 is +z, negative to the left.</summary>
    public static Vector3 Towards(float azimuth, float elevation)
    {
        var (sinA, cosA) = MathF.SinCos(azimuth * Angles.ToRadians);
        var (sinE, cosE) = MathF.SinCos(elevation * Angles.ToRadians);
        return new(sinA * cosE, sinE, cosA * cosE);
    }

    public static LightPreset Blend(LightPreset a, LightPreset b, float t) => new()
    {
        // The stronger light decides where shadows fall, or the setting sun would cross the sky to where the moon stands.
        SunDirection = Numbers.Lerp(a.SunDirection * a.Sun.Length(), b.SunDirection * b.Sun.Length(), t).Direction(),
        Sun = Numbers.Lerp(a.Sun, b.Sun, t),
        AmbientAbove = Numbers.Lerp(a.AmbientAbove, b.AmbientAbove, t),
        AmbientBelow = Numbers.Lerp(a.AmbientBelow, b.AmbientBelow, t),
        SkyTop = Numbers.Lerp(a.SkyTop, b.SkyTop, t),
        Horizon = Numbers.Lerp(a.Horizon, b.Horizon, t),
        WaterDeep = Numbers.Lerp(a.WaterDeep, b.WaterDeep, t),
        WaterShallow = Numbers.Lerp(a.WaterShallow, b.WaterShallow, t),
        SeaGlow = Numbers.Lerp(a.SeaGlow, b.SeaGlow, t),
        Exposure = Numbers.Lerp(a.Exposure, b.Exposure, t),
        Lamps = Numbers.Lerp(a.Lamps, b.Lamps, t),
        FogDensity = Numbers.Lerp(a.FogDensity, b.FogDensity, t),
    };

    public static readonly LightPreset Noon = new()
    {
        SunDirection = Towards(-48, 48),
        Sun = Light("ffe9c6", 2.65f),
        AmbientAbove = Light("afcfe8", 0.95f),
        AmbientBelow = Light("a0b8a0", 0.5f),
        SkyTop = Light("4e9bdb", 1.5f),
        Horizon = Light("d4eef2", 1.7f),
        WaterDeep = Light("0c8098"),
        WaterShallow = Light("50d0c2"),
        Exposure = 1.08f,
    };

    public static readonly LightPreset Dusk = new()
    {
        SunDirection = Towards(-68, 15),
        // Any redder, and a town of planks turns orange all over.
        Sun = Light("ffb478", 3.5f),
        AmbientAbove = Light("a098c8", 0.95f),
        AmbientBelow = Light("b87a68", 0.5f),
        SkyTop = Light("5f80c4", 1.25f),
        Horizon = Light("ffb488", 1.75f),
        WaterDeep = Light("2a5f7c"),
        WaterShallow = Light("5a9ca0"),
        SeaGlow = 1,
        Exposure = 1.05f,
        Lamps = 0.8f,
    };

    /// <summary>After the sun has gone, and before it comes: an afterglow without shadows.</summary>
    public static readonly LightPreset Twilight = new()
    {
        SunDirection = Towards(-68, 15),
        Sun = Light("ff9e88", 0.03f),
        AmbientAbove = Light("9496c8", 1.15f),
        AmbientBelow = Light("7a6488", 0.6f),
        SkyTop = Light("3a5c98", 1.1f),
        Horizon = Light("c88a9c", 1f),
        WaterDeep = Light("1c4a70"),
        WaterShallow = Light("44789a"),
        SeaGlow = 0.85f,
        Exposure = 1.12f,
        Lamps = 1.3f,
    };

    public static readonly LightPreset Night = new()
    {
        SunDirection = Towards(40, 48),
        Sun = Light("8fb4e8", 0.55f),
        AmbientAbove = Light("34507e", 0.66f),
        AmbientBelow = Light("1e3350", 0.5f),
        SkyTop = Light("0e1b38"),
        Horizon = Light("2c4870"),
        WaterDeep = Light("0c2a42"),
        WaterShallow = Light("1c5468"),
        Exposure = 1.2f,
        Lamps = 1.6f,
    };

    static Vector3 Light(string color, float strength = 1)
    {
        var light = Color.Parse(color).ToLinear() * strength;
        return new(light.X, light.Y, light.Z);
    }
}

/// <summary>The light that lies on everything now.</summary>
public static class Daylight
{
    // The next scene may have no light of its own.
    static readonly PerScene<LightPreset> Current = new(() => LightPreset.Noon);
    static readonly PerProcess<LightPreset?> HeldLight = new(() => null);
    static readonly PerProcess<LightFilter?> Weather = new(() => null);

    /// <summary>What is set is the light of the hour; what is read has passed the <see cref="Filter"/>.</summary>
    public static LightPreset Now { get => Filter?.Apply(Unfiltered) ?? Unfiltered; set => Current.Value = value; }

    public static LightPreset Unfiltered => Held ?? Current.Value;

    /// <summary>Shown in place of the hour's.</summary>
    public static LightPreset? Held => HeldLight.Value;

    /// <summary>The weather's.</summary>
    public static LightFilter? Filter { get => Weather.Value; set => Weather.Value = value; }

    /// <summary>From now on always this light, whatever the hour: pictures can then be compared.</summary>
    public static void Hold(LightPreset light) => HeldLight.Value = light;
}
