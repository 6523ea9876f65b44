/*
 * Rasterises triangles on the processor, with four by four samples to a pixel. Draw shades the
 * vertices of a mesh and fills its triangles against depths that all calls share, so meshes can
 * cover each other in any order; Finish then averages the samples into a bitmap. Nothing clears
 * the buffers in between, so another picture needs another painter.
 */
using System.Numerics;
using SkiaSharp;

namespace Keel;

/// <summary>Paints models without a graphics card: for icons, which are made once and then kept.</summary>
sealed class ModelPainter
{
    const int Samples = 4;

    readonly int _width, _height;
    readonly IconLight _light;
    readonly Vector3[] _colours;
    readonly float[] _depths;

    public ModelPainter(int width, int height, IconLight light)
    {
        (_width, _height, _light) = (width * Samples, height * Samples, light);
        _colours = new Vector3[_width * _height];
        _depths = new float[_width * _height];
        // The largest value also marks a sample that no triangle has reached, which Finish leaves
        // transparent.
        Array.Fill(_depths, float.MaxValue);
    }

    /// <param name="view">To a picture from -1 to 1, +y up, depth growing away from the eye.</param>
    public void Draw(Mesh mesh, in Matrix4x4 world, in Matrix4x4 view)
    {
        var points = new Vector3[mesh.Vertices.Length];
        var colours = new Vector3[mesh.Vertices.Length];
        var whole = world * view;
        for (var i = 0; i < points.Length; i++)
        {
            var vertex = mesh.Vertices[i];
            var at = Vector4.Transform(new Vector4(vertex.Position, 1), whole);
            // One such corner drops its whole triangle, as nothing is clipped at the eye.
            points[i] = at.W < 0.05f
                ? new(float.NaN)
                : new((at.X / at.W + 1) / 2 * _width, (1 - at.Y / at.W) / 2 * _height, at.Z / at.W);
            // Only the world matrix turns the normal, so the light stays put when the view
            // changes.
            colours[i] = _light.Shade(vertex, Vector3.TransformNormal(vertex.Normal, world).Direction());
        }
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            var (a, b, c) = (mesh.Indices[i], mesh.Indices[i + 1], mesh.Indices[i + 2]);
            Fill(points[a], points[b], points[c], colours[a], colours[b], colours[c]);
        }
    }

    void Fill(Vector3 a, Vector3 b, Vector3 c, Vector3 colourA, Vector3 colourB, Vector3 colourC)
    {
        // Twice the signed area: corners 0,0 then 4,0 then 0,4 give 16. Zero is turned away too,
        // as the weights are divided by it.
        var area = (b.X - a.X) * (c.Y - a.Y) - (c.X - a.X) * (b.Y - a.Y);
        // Clockwise on the screen, whose y points down, is the outside; a point behind the eye is not a number.
        if (!(area > 0)) return;
        var (min, max) = (Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
        var (left, right) = ((int)MathF.Max(0, min.X), (int)MathF.Min(_width - 1, max.X));
        var (top, bottom) = ((int)MathF.Max(0, min.Y), (int)MathF.Min(_height - 1, max.Y));
        for (var y = top; y <= bottom; y++)
            for (var x = left; x <= right; x++)
            {
                var (px, py) = (x + 0.5f, y + 0.5f);
                // Weights of a, b and c at the sample's centre. In that triangle the sample 0,0
                // gets 0.75, 0.125 and 0.125; a negative weight means outside.
                var u = ((b.X - px) * (c.Y - py) - (c.X - px) * (b.Y - py)) / area;
                var v = ((c.X - px) * (a.Y - py) - (a.X - px) * (c.Y - py)) / area;
                var w = 1 - u - v;
                if (u < 0 || v < 0 || w < 0) continue;
                var depth = a.Z * u + b.Z * v + c.Z * w;
                var at = y * _width + x;
                // At equal depth the triangle drawn first stays.
                if (depth >= _depths[at]) continue;
                _depths[at] = depth;
                _colours[at] = colourA * u + colourB * v + colourC * w;
            }
    }

    /// <summary>The picture at its real size, premultiplied.</summary>
    public SKBitmap Finish()
    {
        var texture = new SKBitmap(_width / Samples, _height / Samples, SKColorType.Rgba8888, SKAlphaType.Premul);
        unsafe
        {
            var bytes = (byte*)texture.GetPixels();
            for (var y = 0; y < texture.Height; y++)
                for (var x = 0; x < texture.Width; x++)
                {
                    var sum = Vector4.Zero;
                    for (var k = 0; k < Samples * Samples; k++)
                    {
                        // k counts row by row: 6 is the second row, third column.
                        var at = (y * Samples + k / Samples) * _width + x * Samples + k % Samples;
                        // Empty samples add neither colour nor alpha, which premultiplies the
                        // average: with 8 of 16 covered, alpha is 127 and the colour is halved.
                        if (_depths[at] < float.MaxValue) sum += new Vector4(_colours[at], 1);
                    }
                    sum *= 255f / (Samples * Samples);
                    var pixel = bytes + (y * texture.Width + x) * 4;
                    (pixel[0], pixel[1], pixel[2], pixel[3]) = ((byte)sum.X, (byte)sum.Y, (byte)sum.Z, (byte)sum.W);
                }
        }
        return texture;
    }
}
