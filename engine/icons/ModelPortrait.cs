/*
 * Turns and tilts a model's meshes, measures the box they fill as seen from there, and scales that
 * box into the square less its margin. Paint goes over the pieces twice, first to measure and then
 * to draw, because the scale depends on all of them.
 */
using System.Numerics;
using SkiaSharp;

namespace Keel;

/// <summary>Paints a model so that it fills a square: from above, a little from the side, without perspective.</summary>
static class ModelPortrait
{
    const float Round = 152;
    const float Down = 24;

    static readonly IconLight Light = IconLight.Noon(azimuth: -20, elevation: 46);

    public static void Paint(SKCanvas canvas, Model model, int pixels, float margin, float turn)
    {
        var pieces = Pieces(model).ToArray();
        var view = Matrix4x4.CreateRotationY(-(Round + turn) * Angles.ToRadians)
            * Matrix4x4.CreateRotationX(-Down * Angles.ToRadians);
        var seen = Bounds.Empty;
        foreach (var (mesh, place) in pieces)
            foreach (var vertex in mesh.Vertices) seen = seen.Include(Vector3.Transform(vertex.Position, place * view));

        // The view is 2 units wide: with 100 pixels and a margin of 10, the longer side becomes
        // 1.6, which leaves 10 pixels at either end.
        var scale = (1 - 2 * margin / pixels) * 2 / MathF.Max(seen.Size.X, seen.Size.Y);
        // Centred before it is scaled, since the centre was measured in unscaled units.
        view *= Matrix4x4.CreateTranslation(-seen.Center) * Matrix4x4.CreateScale(scale);
        var painter = new ModelPainter(pixels, pixels, Light);
        foreach (var (mesh, place) in pieces) painter.Draw(mesh, place, view);
        using var texture = painter.Finish();
        canvas.DrawBitmap(texture, 0, 0, new SKSamplingOptions());
    }

    /// <summary>All meshes with their places, the moving parts at rest.</summary>
    static IEnumerable<(Mesh Mesh, Matrix4x4 Place)> Pieces(Model model)
    {
        for (var part = ModelLayout.Body; part < model.Layout.Parts.Length; part++)
            yield return (model.FormsOf(part).Full, Matrix4x4.CreateTranslation(model.Layout.PositionOf(part)));
    }
}
