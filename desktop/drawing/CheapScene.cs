using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>
/// Paints what a camera sees in one pass, straight to the colours that are shown, into whatever framebuffer is bound.
/// </summary>
sealed class CheapScene(
    GL gl, MaterialPainter materials, SceneBuffer scene, SlotColorTexture slotColors, SoftwareSurfaces? surfaces = null)
    : IDisposable
{
    readonly Batches _batches = new(gl, slotColors);

    /// <summary>How many triangles the last frame had.</summary>
    public int Triangles => _batches.Triangles;

    /// <param name="background">Called between what is opaque and what is see-through.</param>
    public void Paint(Camera camera, View view, SceneData data, int lamps, LevelOfDetail detail, Action<Camera>? background)
    {
        view.Fill(ref data);
        NearLamps.Fill(ref data, view.Focus, view.Frustum, lamps);
        scene.Send(data);
        _batches.Collect(view, detail);

        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        Clearing.Clear(gl, camera, camera.Background.ToVector());
        materials.CullBacks(view);
        surfaces?.Paint(_batches, data);
        materials.PaintOpaque(_batches);
        gl.Disable(EnableCap.CullFace);
        background?.Invoke(camera);
        materials.PaintSeeThrough(_batches);
    }

    public void Dispose() => _batches.Dispose();
}
