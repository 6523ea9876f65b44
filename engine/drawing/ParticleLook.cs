using System.Numerics;

namespace Keel;

/// <summary>How particles are born, move and fade: smoke, splashes, rain.</summary>
public sealed class ParticleLook : Asset, IChecked
{
    [Authored] public float Rate = 10;

    /// <summary>Born for every metre that the emitter moves.</summary>
    [Authored] public float RatePerMetre;

    /// <summary>Born at once when it starts.</summary>
    [Authored] public int Burst;

    /// <summary>Seconds of emission; 0 goes on until it is stopped.</summary>
    [Authored] public float Duration;

    /// <summary>Seconds that lie behind it when it starts: a chimney that has smoked all morning.</summary>
    [Authored] public float Before;

    [Authored] public int Most = 100;
    [Authored] public Vector2 Life = new(1, 2);
    [Authored] public Vector2 Speed = new(1, 1);

    /// <summary>In degrees about the object's +y.</summary>
    [Authored] public float Spread = 10;

    /// <summary>Of the disc where they are born.</summary>
    [Authored] public float Radius;

    /// <summary>Each second added to the speed.</summary>
    [Authored] public Vector3 Pull;

    /// <summary>Part of the speed lost in a second.</summary>
    [Authored] public float Drag;

    /// <summary>How strongly the wind takes them along, 0 to 1.</summary>
    [Authored] public float Wind;

    [Authored] public Vector2 Size = new(0.2f, 0.3f);

    /// <summary>Over the particle's life, 0 to 1.</summary>
    [Authored] public Curve SizeOverLife = Curve.Straight(new Vector2(0, 1), new Vector2(1, 0));

    [Authored] public ColorGradient ColorOverLife = new(new ColorStop(0, Color.White));

    /// <summary>Long drops point along their way.</summary>
    [Authored] public float Stretch;

    /// <summary>They lie flat on the waves, wherever they were born: ripples and foam.</summary>
    [Authored] public bool LiesFlat;

    /// <summary>The alpha of their colour lets them fade. It costs more than shrinking them.</summary>
    [Authored] public bool IsTransparent;

    /// <summary>Paints them instead of the usual ones, which are lit: for what shines by itself.</summary>
    [Authored] public Material? Material;

    /// <summary>They go on while the game's time stands still, and don't hurry with it.</summary>
    [Authored] public bool UsesUnscaledTime;

    /// <summary>The model that each one shows; none is a small rough ball.</summary>
    [Authored] string _model = "";

    Mesh? _mesh;

    /// <summary>None without a model, or without a window.</summary>
    public Mesh? Mesh => _mesh ??= _model.Length > 0 && Models.IsOpen ? Models.Get(_model).Low : null;

    public IEnumerable<string> FindFaults() => _model.Length == 0 ? [] : Models.FindFaults(_model);
}
