using System.Numerics;

namespace Keel;

/// <summary>A line through points, as wide on all sides as a rope seen from anywhere.</summary>
public sealed class LineRenderer : Renderer
{
    [Authored] Vector3[] _points = [];
    [Authored] float _width = 0.1f;
    [Authored] bool _isLoop;
    [Authored] bool _isLocal = true;
    [Authored] bool _liesFlat;
    [Authored] Material? _material;

    // Of the points that were set; the array may be longer.
    int? _count;

    public ReadOnlySpan<Vector3> Points => _points.AsSpan(0, PointCount);

    public int PointCount => _count ?? _points.Length;

    public float Width { get => _width; set => _width = value; }

    /// <summary>The last point is joined to the first.</summary>
    public bool IsLoop { get => _isLoop; set => _isLoop = value; }

    /// <summary>The points move with the object; otherwise they are places in the world.</summary>
    public bool IsLocal { get => _isLocal; set => _isLocal = value; }

    /// <summary>A band on the water or ground instead of one that faces the camera.</summary>
    public bool LiesFlat { get => _liesFlat; set => _liesFlat = value; }

    public Material Material { get => _material ?? Material.Plain; set => _material = value; }

    /// <summary>Shader values of this line alone.</summary>
    public ShaderValues Values { get; } = new();

    public override Bounds Bounds
    {
        get
        {
            var bounds = Bounds.Of(Points);
            return _isLocal ? bounds.Transform(Transform.ToWorldMatrix) : bounds;
        }
    }

    public void SetPoints(ReadOnlySpan<Vector3> points)
    {
        if (_points.Length < points.Length) _points = new Vector3[points.Length];
        points.CopyTo(_points);
        _count = points.Length;
    }

    protected internal override void OnEnabled() => Renderers<LineRenderer>.Add(this);

    protected internal override void OnDisabled() => Renderers<LineRenderer>.Remove(this);
}
