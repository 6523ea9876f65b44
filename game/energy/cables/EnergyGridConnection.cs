/*
 * Draws one cable between two connectors, as a tube mesh or as a line of points. Initialize must
 * run before the first late frame, because it stores the ends and the length from which the mesh
 * and the line are built. After that OnLateFrame only moves, turns and stretches the object to
 * follow the ends, and picks which of the two is shown. Both shapes take their curve from PointAt,
 * so they hang alike.
 */
namespace WrackleGame;

/// <summary>One cable in the world. Its mesh is made once and only stretches while its ends ride the waves.</summary>
public sealed class EnergyGridConnection : Component
{
    /// <summary>
    /// At 200 units from the camera this gives a width of 0.7; close up, four cable radii are the
    /// floor.
    /// </summary>
    const float WidthPerDistance = 0.0035f;
    const int HighlightPoints = 9;

    [Authored] MeshRenderer _meshRenderer = null!;
    /// <summary>Drawn in its place while the player looks at the grid or lays a cable.</summary>
    [Authored] LineRenderer _highlight = null!;
    [Authored] Color _color = Color.Black;
    /// <summary>How far its middle hangs down for each metre of its length.</summary>
    [Authored] float _sag = 0.035f;

    EnergyGridConnector _parent = null!, _other = null!;
    float _generatedLength;

    Vector3 From => _parent.ConnectionTransform.Position;
    Vector3 To => _other.ConnectionTransform.Position;

    static bool IsGridOfInterest => Overlays.OverlayType is Overlays.Type.Energy or Overlays.Type.Architect
        || GameManager.CursorManager?.Properties is EnergyGridConnectCursorProperties;

    /// <summary>Of a line that is to be as plain from afar as from near.</summary>
    public static float ReturnHighlightWidth(Vector3 position) => CameraController.MainCamera is { } camera
        ? Math.Max(4 * BuildableSettings.Current.CableRadius,
            WidthPerDistance * Vector3.Distance(camera.Transform.Position, position))
        : 0;

    protected override void OnLateFrame()
    {
        Transform.SetLocalPose((From + To) / 2, WrackleGame.PointsToRotation(From, To));
        // Only z is stretched, so the sag keeps its depth: a cable made at length 10 whose ends
        // are now 11 apart is scaled by 1.1.
        Transform.LocalScale = new(1, 1, Vector3.Distance(From, To) / _generatedLength);
        _highlight.Enabled = IsGridOfInterest;
        _meshRenderer.Enabled = !_highlight.Enabled;
        if (_highlight.Enabled) _highlight.Width = ReturnHighlightWidth(Transform.Position);
    }

    public void Initialize(EnergyGridConnector parent, EnergyGridConnector other)
    {
        (_parent, _other) = (parent, other);
        // The lower limit keeps OnLateFrame from dividing by zero when both ends coincide.
        _generatedLength = Math.Max(Vector3.Distance(From, To), 0.01f);
        _meshRenderer.Mesh = GenerateCable(_generatedLength, _sag * _generatedLength, _color);
        Span<Vector3> points = stackalloc Vector3[HighlightPoints];
        for (var i = 0; i < points.Length; i++)
            points[i] = PointAt(i / (points.Length - 1f), _generatedLength, _sag * _generatedLength);
        _highlight.SetPoints(points);
    }

    public bool HasConnection(EnergyGridConnector a, EnergyGridConnector b) =>
        (_parent, _other) == (a, b) || (_parent, _other) == (b, a);

    /// <summary>
    /// A parabola, zero at both ends and lowest at share 0.5: with length 10 and sag 0.35, share
    /// 0.25 gives y -0.2625 and z -2.5.
    /// </summary>
    static Vector3 PointAt(float share, float length, float sag) =>
        new(0, -sag * 4 * share * (1 - share), (share - 0.5f) * length);

    /// <summary>A tube along z around the origin.</summary>
    static Mesh GenerateCable(float length, float sag, Color color)
    {
        var settings = BuildableSettings.Current;
        // At least one segment, as the share of a ring is divided by this count.
        var (sides, segments) = (settings.CableSideAmount, Math.Max(1, (int)(length / settings.CableSegmentLength)));
        List<MeshVertex> vertices = [];
        List<uint> indices = [];
        for (var ring = 0; ring <= segments; ring++)
        {
            var middle = PointAt((float)ring / segments, length, sag);
            for (var side = 0; side < sides; side++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * side / sides);
                var normal = new Vector3(sin, cos, 0);
                vertices.Add(new()
                {
                    Position = middle + normal * settings.CableRadius, Normal = normal, Openness = byte.MaxValue,
                    Red = ToByte(color.R), Green = ToByte(color.G), Blue = ToByte(color.B),
                });
                // The modulo closes the tube: with 6 sides, side 5 of ring 2 is vertex 17 and its
                // neighbour is 12.
                var (vertex, next, step) = ((uint)(ring * sides + side), (uint)(ring * sides + (side + 1) % sides), (uint)sides);
                if (ring < segments) indices.AddRange([vertex, vertex + step, next + step, vertex, next + step, next]);
            }
        }
        return new([.. vertices], [.. indices]);

        static byte ToByte(float channel) => (byte)(channel * byte.MaxValue);
    }
}
