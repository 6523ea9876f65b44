using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>The values of shaders/scene.glsl, in its order.</summary>
[StructLayout(LayoutKind.Sequential)]
struct SceneData
{
    public const int MostLamps = 12;

    [InlineArray(4)]
    public struct Four { Vector4 _first; }

    [InlineArray(MostLamps)]
    public struct PerLamp { Vector4 _first; }

    public Matrix4x4 ToClip, FromClip, ToShadow;
    public Vector4 Camera, SunDirection, Sun, AmbientAbove, AmbientBelow, SkyTop, Horizon, WaterDeep, WaterShallow;
    public Vector4 WaveLength, WaveAmplitude, WaveSpeed, WavePhase, WaveSteepness;
    public Four WaveDirections;
    public Vector4 Grading, Weather, Ground, Mist, Town, Viewport;
    public PerLamp LampPlaces, LampColors;
}

/// <summary>Keeps the scene's values where all shaders read them.</summary>
sealed class SceneBuffer : IDisposable
{
    public const uint Binding = 0;

    /// <summary>How far from the camera the sea is drawn, in metres.</summary>
    public const float SeaReach = 1700;

    /// <summary>Just enough to hide the sea's rim.</summary>
    const float LeastFog = 2.1f / SeaReach;

    /// <summary>A gale in dirty air adds up to more, but the far end of a large town must keep half of its colour.</summary>
    const float MostFog = 1 / 130f;

    const float HazyUpTo = 30;

    static readonly string[] DirectionNames = [.. Enumerable.Range(0, 4).Select(i => $"_GLOBAL_GERSTNER_Direction{i}")];

    readonly GL _gl;
    readonly uint _buffer;

    public SceneBuffer(GL gl)
    {
        _gl = gl;
        _buffer = gl.GenBuffer();
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, Binding, _buffer);
    }

    public void Send(in SceneData data)
    {
        _gl.BindBuffer(BufferTargetARB.UniformBuffer, _buffer);
        _gl.BufferData(BufferTargetARB.UniformBuffer, new ReadOnlySpan<SceneData>(in data), BufferUsageARB.StreamDraw);
    }

    /// <summary>Everything but the camera's matrices.</summary>
    public static SceneData Describe(Camera camera, Vector2 size)
    {
        // Portraits stand in the same good light at every hour, out of the water.
        var isPortrait = camera.Target is not null;
        var ownLight = camera.OwnLight ?? (isPortrait ? LightPreset.Noon : null);
        var light = ownLight ?? Daylight.Now;
        var fog = camera.FogDensity ?? (isPortrait ? 0 : FogAt(camera.Transform.Position.Y, light));
        var (globals, grading) = (ShaderGlobals.Values, ownLight is null ? GradingVolume.ApplyAll(Grading.Now) : Grading.Plain);
        var seaTint = globals.GetColor("_SeaTint").ToLinear();
        var data = new SceneData
        {
            SunDirection = new(light.SunDirection, 0),
            Sun = new(light.Sun, light.Exposure * grading.Exposure),
            AmbientAbove = new(light.AmbientAbove, light.Lamps),
            AmbientBelow = new(light.AmbientBelow, fog),
            SkyTop = new(light.SkyTop, 0),
            Horizon = new(light.Horizon, 0),
            WaterDeep = new(Tinted(light.WaterDeep, seaTint), camera.HasSea && !isPortrait ? 1 : 0),
            WaterShallow = new(Tinted(light.WaterShallow, seaTint), light.SeaGlow),
            // A sea whose waves nobody has set yet is flat, not broken.
            WaveLength = Vector4.Max(globals.GetVector("_GLOBAL_GERSTNER_Wavelength"), new(0.01f)),
            WaveAmplitude = globals.GetVector("_GLOBAL_GERSTNER_Amplitude"),
            WaveSpeed = globals.GetVector("_GLOBAL_GERSTNER_Speed"),
            WavePhase = globals.GetVector("_GLOBAL_GERSTNER_Phase"),
            WaveSteepness = globals.GetVector("_GLOBAL_GERSTNER_Steepness"),
            Grading = new(grading.Tint.R, grading.Tint.G, grading.Tint.B, grading.Saturation),
            Weather = globals.GetColor("_GlobalWeatherOverlayColor").ToLinear() with
            {
                W = globals.GetFloat("_GlobalWeatherOverlayExposure"),
            },
            Ground = new(globals.GetFloat("_GlobalWeatherSnow"), globals.GetFloat("_GlobalWeatherSpecularValue"),
                grading.Vignette, 0),
            Viewport = new(size, globals.GetFloat("_GLOBAL_GERSTNER_Time"), 0),
        };
        for (var i = 0; i < 4; i++) data.WaveDirections[i] = globals.GetVector(DirectionNames[i]);
        if (ownLight is not null) (data.Weather.W, data.Ground.X, data.Ground.Y) = (0, 0, 0);
        return data;
    }

    /// <summary>The cheap form of a camera's fog: a straight rise with the distance, computed for vertices.</summary>
    public static void DescribeMist(Camera camera, ref SceneData data)
    {
        if (camera.Fog?.Values is not { } fog) return;
        var (mode, terms, general) =
            (fog.GetVector("_SceneFogMode"), fog.GetVector("_SceneFogParams"), fog.GetVector("_GeneralFogParams"));
        var globals = ShaderGlobals.Values;
        var middle = mode.Y < 2 ? camera.Transform.Position : globals.GetVector("_PlayerPosition").AsVector3();
        // The exponential modes are all but closed after twice their characteristic length.
        var (slope, offset) = mode.X == 0 ? (-terms.Z, 1 - terms.W) : (terms.Y / 3, 0);
        data.Mist = new(middle.X, middle.Z, slope, offset + slope * general.X);
        data.Town = mode.Y < 2 ? default : globals.GetVector("_Town");
        data.Ground.W = Math.Min(fog.GetFloat("_DistanceFogParams"), general.W);
    }

    static Vector3 Tinted(Vector3 water, Vector4 tint) => Vector3.Lerp(water, tint.AsVector3(), tint.W);

    /// <summary>From higher up the air clears, or it would hide the town from whoever wants to see all of it.</summary>
    static float FogAt(float height, LightPreset light) =>
        Math.Clamp(light.FogDensity * HazyUpTo / MathF.Max(HazyUpTo, MathF.Abs(height)), LeastFog, MostFog);

    public void Dispose() => _gl.DeleteBuffer(_buffer);
}
