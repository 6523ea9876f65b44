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
    public Vector4 Grading, Weather, Ground, Viewport;
    public PerLamp LampPlaces, LampColors;
}

/// <summary>Keeps the scene's values where all shaders read them.</summary>
sealed class SceneBuffer : IDisposable
{
    public const uint Binding = 0;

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
    public static SceneData Describe(LightPreset light, Vector2 size)
    {
        var (globals, grading) = (ShaderGlobals.Values, Grading.Now);
        var data = new SceneData
        {
            SunDirection = new(light.SunDirection, 0),
            Sun = new(light.Sun, light.Exposure * grading.Exposure),
            AmbientAbove = new(light.AmbientAbove, light.Lamps),
            AmbientBelow = new(light.AmbientBelow, light.FogDensity),
            SkyTop = new(light.SkyTop, 0),
            Horizon = new(light.Horizon, 0),
            WaterDeep = new(light.WaterDeep, 1),
            WaterShallow = new(light.WaterShallow, 0),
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
        return data;
    }

    public void Dispose() => _gl.DeleteBuffer(_buffer);
}
