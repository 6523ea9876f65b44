using System.Numerics;

namespace Keel;

/// <summary>One of the sea's four waves: lengths in metres, steepness 0 to 1, direction on the plane (x, z).</summary>
public readonly record struct Wave(float Length, float Amplitude, float Speed, float Steepness, Vector2 Direction);

/// <summary>
/// The moving surface of the sea, the sum of four waves. Shaders read the same numbers by their global names and use the same
/// formula (shaders/waves.glsl), so that boats float where the water is seen.
/// </summary>
public static class Waves
{
    public const int Count = 4;

    const string Prefix = "_GLOBAL_GERSTNER_";

    sealed class State
    {
        // Replaced, never edited: a worker reads it.
        public Wave[] Waves = new Wave[Count];
        public float Time;
        public Vector4 ShownAhead;
    }

    static readonly PerProcess<State> Current = new(() => new());

    /// <summary>A friendly sea on which a small town lies still enough to walk about.</summary>
    public static readonly Wave[] Calm =
    [
        new(17.95f, 0.06f, 0.93f, 0.08f, new(0.8f, 0.6f)),
        new(10.13f, 0.035f, 1.23f, 0.08f, new(-0.5f, 0.87f)),
        new(5.71f, 0.018f, 1.64f, 0.06f, new(0.95f, -0.3f)),
        new(3.31f, 0.009f, 2.16f, 0.06f, new(0.2f, -0.98f)),
    ];

    public static ReadOnlySpan<Wave> All => Current.Value.Waves;

    /// <summary>In seconds; whoever owns the sea turns this clock.</summary>
    public static float Time
    {
        get => Current.Value.Time;
        set
        {
            Current.Value.Time = value;
            ShaderGlobals.Values.Set(Prefix + "Time", value);
        }
    }

    /// <summary>The angle by which each wave is drawn further on than it is: pictures may move while time stands.</summary>
    public static Vector4 ShownAhead
    {
        get => Current.Value.ShownAhead;
        set
        {
            Current.Value.ShownAhead = value;
            PublishPhase();
        }
    }

    public static void Set(ReadOnlySpan<Wave> waves)
    {
        var state = Current.Value;
        state.Waves = [.. waves[..Count].ToArray().Select(wave => wave with { Direction = wave.Direction.Direction() })];
        Publish("Wavelength", wave => wave.Length);
        Publish("Amplitude", wave => wave.Amplitude);
        Publish("Speed", wave => wave.Speed);
        Publish("Steepness", wave => wave.Steepness);
        PublishPhase();
        for (var i = 0; i < Count; i++)
            ShaderGlobals.Values.Set($"{Prefix}Direction{i}", new Vector4(state.Waves[i].Direction, 0, 0));
    }

    /// <summary>Of the water above the still level, at a point of the plane (x, z).</summary>
    public static float HeightAt(float x, float z)
    {
        var state = Current.Value;
        var height = 0f;
        foreach (var wave in state.Waves)
            if (wave.Length > 0) height += wave.Amplitude * MathF.Sin(AngleAt(wave, x, z, state.Time));
        return height;
    }

    /// <summary>As <see cref="HeightAt"/>, but of the water that is drawn.</summary>
    public static float ShownHeightAt(float x, float z) => HeightAt(x, z) + LiftAt(x, z);

    /// <summary>By how much the water is drawn higher than it is.</summary>
    public static float LiftAt(float x, float z)
    {
        var state = Current.Value;
        var lift = 0f;
        if (state.ShownAhead == default) return lift;
        for (var i = 0; i < Count; i++)
        {
            if (state.Waves[i] is not { Length: > 0 } wave) continue;
            var angle = AngleAt(wave, x, z, state.Time);
            lift += wave.Amplitude * (MathF.Sin(angle + state.ShownAhead[i]) - MathF.Sin(angle));
        }
        return lift;
    }

    public static float PhaseOf(Wave wave) => wave.Speed * wave.Length / MathF.Tau;

    static float AngleAt(Wave wave, float x, float z, float time) =>
        PhaseOf(wave) + wave.Speed * time + MathF.Tau / wave.Length * (wave.Direction.X * x + wave.Direction.Y * z);

    static void PublishPhase()
    {
        var (waves, ahead) = (Current.Value.Waves, Current.Value.ShownAhead);
        ShaderGlobals.Values.Set(Prefix + "Phase",
            new Vector4(PhaseOf(waves[0]), PhaseOf(waves[1]), PhaseOf(waves[2]), PhaseOf(waves[3])) + ahead);
    }

    static void Publish(string name, Func<Wave, float> part)
    {
        var waves = Current.Value.Waves;
        ShaderGlobals.Values.Set(Prefix + name, new Vector4(part(waves[0]), part(waves[1]), part(waves[2]), part(waves[3])));
    }
}
