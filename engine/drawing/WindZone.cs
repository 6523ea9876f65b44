using System.Numerics;

namespace Keel;

/// <summary>Blows along its object's +z, in gusts. Smoke and all other particles drift with it.</summary>
public sealed class WindZone : Component
{
    Vector3 _before;

    /// <summary>Metres a second.</summary>
    public float Main { get; set; }

    /// <summary>How far it veers to both sides, as a share of its strength.</summary>
    public float Turbulence { get; set; }

    /// <summary>How much a gust adds, as a share of its strength.</summary>
    public float PulseMagnitude { get; set; }

    /// <summary>Gusts a second.</summary>
    public float PulseFrequency { get; set; }

    protected internal override void OnEnabled() => _before = Particles.Wind.Value;

    protected internal override void OnFrame()
    {
        var phase = MathF.Tau * PulseFrequency * Clock.Now;
        var gust = 1 + PulseMagnitude * MathF.Sin(phase);
        Particles.Wind.Value = Main * (Transform.Forward * gust + Transform.Right * Turbulence * MathF.Sin(phase * 1.7f));
        // Without the gusts: shaders multiply it by the time.
        ShaderGlobals.Values.Set("_Wind", new Vector4(Transform.Forward, Main));
    }

    protected internal override void OnDisabled() => Particles.Wind.Value = _before;
}
