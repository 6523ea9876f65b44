using System.Numerics;

namespace Keel;

/// <summary>Brightening adds its colour times what lies behind it, as light on a surface does.</summary>
public enum Blending { Opaque, Transparent, Additive, Brightening }

/// <summary>How a surface is painted: a shader by name and the values it reads.</summary>
public sealed class Material : Asset
{
    [Authored] string _shader = "surface";
    [Authored] Blending _blending;
    [Authored] int _order;
    [Authored] bool _hidesInside;

    /// <summary>The values that its shader reads, by their names. What nobody names is 0.</summary>
    [Authored] Dictionary<string, float> _numbers = [];
    [Authored] Dictionary<string, Vector4> _vectors = [];
    [Authored] Dictionary<string, Color> _colors = [];

    public Material() { }

    public Material(string shader, Blending blending = Blending.Opaque, int order = 0, bool hidesInside = false) =>
        (_shader, _blending, _order, _hidesInside) = (shader, blending, order, hidesInside);

    /// <summary>The town's painted wood, cloth and metal: vertex colours in the light of the day.</summary>
    public static Material Surface => Known.Value.Surface;

    /// <summary>The look of a building that is still only a plan; its colour says whether it may stand there.</summary>
    public static Material Preview => Known.Value.Preview;

    /// <summary>Vertex colours as they are, see-through by their alpha, without light and fog.</summary>
    public static Material Plain => Known.Value.Plain;

    /// <summary>A radius on the water, for <see cref="MeshShapes.Plane"/>. Each ring has a copy with its own values.</summary>
    public static Material Ring => Known.Value.Ring;

    /// <summary>The mist that a lamp lights up. Each lamp has a copy with its own values.</summary>
    public static Material Halo => Known.Value.Halo;

    /// <summary>Foam and dust: see-through by their alpha, and as bright as the hour.</summary>
    public static Material Spray => Known.Value.Spray;

    static readonly PerProcess<KnownMaterials> Known = new(() => new());

    sealed class KnownMaterials
    {
        public readonly Material Surface = new("surface"), Preview = new("preview", Blending.Transparent, hidesInside: true),
            Plain = new("plain", Blending.Transparent), Ring = new("ring", Blending.Transparent, order: -1),
            Halo = new("halo", Blending.Additive), Spray = new("spray", Blending.Transparent);
    }

    public string Shader => _shader;

    public Blending Blending => _blending;

    /// <summary>Higher is drawn later, whatever the distance.</summary>
    public int Order => _order;

    /// <summary>Of a see-through thing only what faces the camera shows, not its far sides.</summary>
    public bool HidesInside => _hidesInside;

    public ShaderValues Values { get; private set; } = new();

    protected internal override void OnLoaded()
    {
        foreach (var (name, number) in _numbers) Values.Set(name, number);
        foreach (var (name, vector) in _vectors) Values.Set(name, vector);
        foreach (var (name, color) in _colors) Values.Set(name, color);
    }

    /// <summary>A material of its own for one object: what changes there changes nowhere else.</summary>
    public Material Copy()
    {
        var copy = new Material(_shader, _blending, _order, _hidesInside) { Name = Name, Guid = Guid };
        copy.Values.CopyFrom(Values);
        return copy;
    }

    public void Blend(Material from, Material to, float t) => Values.Blend(from.Values, to.Values, t);
}
