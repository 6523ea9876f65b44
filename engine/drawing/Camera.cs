using System.Numerics;
using System.Runtime.InteropServices;

namespace Keel;

/// <summary>
/// What a camera finds before it paints: the sky, one colour, the image below with a fresh depth, or all of it.
/// </summary>
public enum ClearMode { Sky, Color, Depth, Nothing }

/// <summary>
/// Looks along its object's +z. Cameras paint one over the other in their <see cref="Order"/>. Screen points are pixels from
/// the lower left corner; their z is the distance along the view. All of it also works without a window.
/// </summary>
public sealed class Camera : Component
{
    static readonly PerProcess<List<Camera>> Running = new(() => []);

    [Authored] float _order;
    [Authored] int _layers = -1;
    [Authored] float _fieldOfView = 40;
    [Authored] bool _isOrthographic;
    [Authored] float _height = 10;
    [Authored] float _near = 0.5f;
    [Authored] float _far = 2000;
    [Authored] ClearMode _clear;
    [Authored] Color _background = Color.Black;
    [Authored] bool _hasSea = true;
    [Authored] float? _fogDensity;

    (Vector3, Quaternion, Vector2, bool, float, float, float, float) _frustumView;

    /// <summary>The running cameras in the order in which they paint.</summary>
    public static ReadOnlySpan<Camera> All => CollectionsMarshal.AsSpan(Running.Value);

    /// <summary>The first running camera that paints the screen and not a texture.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in Running.Value)
                if (camera.Target is null) return camera;
            return null;
        }
    }

    /// <summary>Just before this camera paints.</summary>
    public Signal<Camera> BeforeDrawing { get; } = new();

    /// <summary>Where it paints instead of on the screen.</summary>
    public RenderTexture? Target { get; set; }

    public float Order
    {
        get => _order;
        set
        {
            _order = value;
            Sort();
        }
    }

    /// <summary>A bit for each layer it sees.</summary>
    public int Layers { get => _layers; set => _layers = value; }

    /// <summary>In degrees, from the lower to the upper edge.</summary>
    public float FieldOfView { get => _fieldOfView; set => _fieldOfView = value; }

    public bool IsOrthographic { get => _isOrthographic; set => _isOrthographic = value; }

    /// <summary>Of the space an orthographic camera sees, from the lower to the upper edge.</summary>
    public float Height { get => _height; set => _height = value; }

    public float Near { get => _near; set => _near = value; }
    public float Far { get => _far; set => _far = value; }
    public ClearMode Clear { get => _clear; set => _clear = value; }
    public Color Background { get => _background; set => _background = value; }

    /// <summary>Without it nothing is wet or foamy at height 0, and a sky has no water below it.</summary>
    public bool HasSea { get => _hasSea; set => _hasSea = value; }

    /// <summary>In place of the hour's light and weather, as for a chart that must be readable at night.</summary>
    public LightPreset? OwnLight { get; set; }

    /// <summary>In place of its light's; 0 is clear air.</summary>
    public float? FogDensity { get => _fogDensity; set => _fogDensity = value; }

    /// <summary>Painted over what it sees, by depth. The low quality level takes only its distance part.</summary>
    public Material? Fog { get; set; }

    /// <summary>With one, outlines are a soft glow instead of a line.</summary>
    public OutlineGlow? OutlineGlow { get; set; }

    /// <summary>Of what it paints, in pixels.</summary>
    public Vector2 PixelSize => Target is null ? Screen.Size : new(Target.Width, Target.Height);

    public Matrix4x4 ViewMatrix =>
        Matrix4x4.CreateTranslation(-Transform.Position)
            * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Transform.Rotation));

    /// <summary>Left-handed, depth from -1 at the near plane to 1 at the far one.</summary>
    public Matrix4x4 ProjectionMatrix
    {
        get
        {
            var size = PixelSize;
            var high = _isOrthographic ? 2 / _height : 1 / MathF.Tan(_fieldOfView * Angles.ToRadians / 2);
            var depth = _far - _near;
            var matrix = new Matrix4x4 { M11 = high * size.Y / size.X, M22 = high };
            if (_isOrthographic) (matrix.M33, matrix.M43, matrix.M44) = (2 / depth, -(_far + _near) / depth, 1);
            else (matrix.M33, matrix.M34, matrix.M43) = ((_far + _near) / depth, 1, -2 * _far * _near / depth);
            return matrix;
        }
    }

    public Matrix4x4 ToClipMatrix => ViewMatrix * ProjectionMatrix;

    /// <summary>Kept while nothing changes: every piece of debris asks for it in every frame.</summary>
    public Frustum Frustum
    {
        get
        {
            var view = (Transform.Position, Transform.Rotation, PixelSize, _isOrthographic, _height, _fieldOfView, _near, _far);
            if (view != _frustumView) (field, _frustumView) = (new(ToClipMatrix), view);
            return field;
        }
    }

    public Vector3 WorldToScreen(Vector3 point)
    {
        var at = WorldToViewport(point);
        return new(at.X * PixelSize.X, at.Y * PixelSize.Y, at.Z);
    }

    /// <summary>x and y run from 0 to 1 across the image; behind the camera z is negative.</summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var clip = Vector4.Transform(new Vector4(point, 1), ToClipMatrix);
        var distance = Vector3.Dot(point - Transform.Position, Transform.Forward);
        // Mirrored for a point behind the camera: arrows at the screen's edge then still point the right way.
        var w = clip.W == 0 ? 1e-6f : MathF.Abs(clip.W);
        return new(clip.X / w / 2 + 0.5f, clip.Y / w / 2 + 0.5f, distance);
    }

    public Ray ScreenToRay(Vector2 point)
    {
        var size = PixelSize;
        var x = (point.X / size.X * 2 - 1) * size.X / size.Y;
        var y = point.Y / size.Y * 2 - 1;
        if (_isOrthographic)
        {
            var offset = Vector3.Transform(new Vector3(x, y, 0) * (_height / 2), Transform.Rotation);
            return new(Transform.Position + offset, Transform.Forward);
        }
        var slope = MathF.Tan(_fieldOfView * Angles.ToRadians / 2);
        return new(Transform.Position, Vector3.Transform(new Vector3(x * slope, y * slope, 1).Direction(), Transform.Rotation));
    }

    /// <summary>The point below a pixel, z units along the view.</summary>
    public Vector3 ScreenToWorld(Vector3 point)
    {
        var ray = ScreenToRay(new(point.X, point.Y));
        return ray.At(point.Z / Vector3.Dot(ray.Direction, Transform.Forward));
    }

    public bool Sees(Bounds box) => Frustum.Touches(box);

    public bool Sees(Vector3 point) => Frustum.Touches(point, 0);

    public bool SeesLayer(int layer) => (_layers & 1 << layer) != 0;

    protected internal override void OnEnabled()
    {
        Running.Value.Add(this);
        Sort();
    }

    protected internal override void OnDisabled() => Running.Value.Remove(this);

    static void Sort()
    {
        var cameras = Running.Value;
        // By insertion, since equal orders must keep their places.
        for (var i = 1; i < cameras.Count; i++)
            for (var at = i; at > 0 && cameras[at - 1]._order > cameras[at]._order; at--)
                (cameras[at - 1], cameras[at]) = (cameras[at], cameras[at - 1]);
    }
}
