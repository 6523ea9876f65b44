using System.Numerics;

namespace Keel;

/// <summary>
/// Shows a mesh, or the form of a baked model that fits the distance. All that share mesh and material are painted in one go,
/// so thousands of them are cheap; values of its own take an object out of that.
/// </summary>
public sealed class MeshRenderer : Renderer
{
    [Authored] Material? _material;
    [Authored] bool _castsShadow = true;

    ModelForms? _forms;
    MeshGroup? _group;
    Bounds _bounds;
    float _size;
    int _boundsVersion = -1, _meshVersion;
    ShaderValues? _values;

    internal int PlaceInGroup;

    /// <summary>One mesh for all distances.</summary>
    public Mesh? Mesh
    {
        get => _forms?.Low;
        set => Forms = value?.AsForms;
    }

    public ModelForms? Forms
    {
        get => _forms;
        set
        {
            if (ReferenceEquals(_forms, value)) return;
            Leave();
            _forms = value;
            _boundsVersion = -1;
            Join();
        }
    }

    /// <summary>Shared with others; to change one object alone give it a copy.</summary>
    public Material Material
    {
        get => _material ?? Material.Surface;
        set
        {
            Leave();
            _material = value;
            Join();
        }
    }

    public bool CastsShadow { get => _castsShadow; set => _castsShadow = value; }

    /// <summary>How strongly windows and lamps glow; 0 when a place has no power.</summary>
    public float Glow { get; set; } = 1;

    /// <summary>Shared by the parts of a figure; without it the model keeps its own.</summary>
    public SlotColors? Colors { get; set; }

    /// <summary>For a part of a figure: it is drawn as long as the figure is, however small it is itself.</summary>
    public float SizeOfWhole { get; set; }

    /// <summary>Shader values of this object alone.</summary>
    public ShaderValues Values => _values ??= new();

    public bool HasOwnValues => _values is { IsEmpty: false };

    public override Bounds Bounds
    {
        get
        {
            Measure();
            return _bounds;
        }
    }

    /// <summary>Metres from corner to corner of its own box, however it is turned.</summary>
    public float Size
    {
        get
        {
            Measure();
            return _size;
        }
    }

    /// <summary>The form that the view last chose; none if it was too small to be seen.</summary>
    public Detail? ShownDetail { get; set; }

    /// <summary>How far along the ray its coarse form is met; infinite for a miss.</summary>
    public float DistanceAlong(Ray ray)
    {
        var nearest = float.PositiveInfinity;
        if (_forms?.Far is not { } mesh || !ray.Hits(Bounds, out _)) return nearest;
        var origin = Transform.ToLocal(ray.Origin);
        var local = new Ray(origin, Transform.ToLocal(ray.At(1)) - origin);
        var (vertices, indices) = (mesh.Vertices, mesh.Indices);
        for (var i = 0; i < indices.Length; i += 3)
            if (local.Hits(Corner(i), Corner(i + 1), Corner(i + 2), out var distance)) nearest = MathF.Min(nearest, distance);
        return nearest;

        Vector3 Corner(int index) => vertices[indices[index]].Position;
    }

    void Measure()
    {
        if (_forms is null)
        {
            (_bounds, _size) = (Bounds.Around(Transform.Position, Vector3.Zero), 0);
            return;
        }
        if (_boundsVersion == Transform.Version && _meshVersion == _forms.Low.Version) return;
        var box = _forms.Low.Bounds;
        var matrix = Transform.ToWorldMatrix;
        _bounds = box.Transform(matrix);
        _size = Vector3.TransformNormal(Vector3.UnitX * box.Size.X, matrix).LengthSquared();
        _size += Vector3.TransformNormal(Vector3.UnitY * box.Size.Y, matrix).LengthSquared();
        _size += Vector3.TransformNormal(Vector3.UnitZ * box.Size.Z, matrix).LengthSquared();
        _size = MathF.Sqrt(_size);
        (_boundsVersion, _meshVersion) = (Transform.Version, _forms.Low.Version);
    }

    protected internal override void OnEnabled() => Join();

    protected internal override void OnDisabled() => Leave();

    void Join()
    {
        if (_forms is null || _group is not null || !IsActiveAndEnabled || !SceneObject.IsInPlay) return;
        _group = MeshGroup.Of(_forms, Material);
        _group.Add(this);
    }

    void Leave()
    {
        _group?.Remove(this);
        _group = null;
    }
}
