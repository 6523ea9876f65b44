/*
 * Draws debug outlines with a pool of line renderers that only grows. Each shape is turned into
 * corner points and ends in Draw, which takes the next renderer of the pool or makes one. Clear
 * switches the used ones off and frees them for reuse, so a caller clears first and then draws the
 * new set.
 */
namespace WrackleGame;

/// <summary>Coloured lines in the world for debug views. They stay until the next <see cref="Clear"/>.</summary>
public sealed class DebugShapes : Component
{
    public static readonly Color Red = new(1, 0, 0), Green = new(0, 1, 0), Yellow = new(1, 0.92156863f, 0.015686275f);

    const int CircleCorners = 16;

    [Authored] float _width = 0.12f;

    readonly List<LineRenderer> _lines = [];
    /// <summary>
    /// The first _used entries of _lines are on show; those behind them wait for reuse.
    /// </summary>
    int _used;

    public IEnumerable<LineRenderer> Lines => _lines.Take(_used);

    public void Clear()
    {
        for (; _used > 0; _used--) _lines[_used - 1].Enabled = false;
    }

    public void Line(Color color, params ReadOnlySpan<Vector3> points) => Draw(color, points, isLoop: false);

    /// <summary>A polygon of the ground plane.</summary>
    public void Outline(Color color, float height, params Vector2[] corners) =>
        Draw(color, Array.ConvertAll(corners, corner => corner.Vector3TopDown(height)), isLoop: true);

    public void Circle(Color color, Vector3 center, float radius) => Circle(color, center, radius, Vector3.UnitX, Vector3.UnitZ);

    public void Sphere(Color color, Vector3 center, float radius)
    {
        Circle(color, center, radius);
        Circle(color, center, radius, Vector3.UnitX, Vector3.UnitY);
        Circle(color, center, radius, Vector3.UnitZ, Vector3.UnitY);
    }

    void Circle(Color color, Vector3 center, float radius, Vector3 across, Vector3 along)
    {
        Span<Vector3> corners = stackalloc Vector3[CircleCorners];
        for (var i = 0; i < CircleCorners; i++)
        {
            // Corner i lies at i/16 of a full turn: 0 gives across, 4 gives along. The first
            // corner isn't repeated, as the loop closes the ring.
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / CircleCorners);
            corners[i] = center + (across * cos + along * sin) * radius;
        }
        Draw(color, corners, isLoop: true);
    }

    void Draw(Color color, ReadOnlySpan<Vector3> points, bool isLoop)
    {
        if (_used == _lines.Count) _lines.Add(new SceneObject("Line", Transform).Add<LineRenderer>());
        // A reused renderer still has the look of its last shape, so each property is set anew.
        var line = _lines[_used++];
        (line.Tint, line.Width, line.IsLoop, line.IsLocal, line.Enabled) = (color, _width, isLoop, false, true);
        line.SetPoints(points);
    }
}
