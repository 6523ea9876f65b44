using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>The town upside down, as the water shows it.</summary>
sealed class SeaMirror(Toolbox tools) : IDisposable
{
    readonly PaintTarget _texture = new(tools.Gl, InternalFormat.Rgba16f);
    readonly Batches _batches = new(tools.Gl, tools.SlotColors);

    public void Paint(View view, SceneData data, int width, int height)
    {
        var gl = tools.Gl;
        var mirrored = view with
        {
            ToClip = Matrix4x4.CreateScale(1, -1, 1) * view.ToClip,
            Eye = view.Eye with { Y = -view.Eye.Y },
            IsFlipped = true,
        };
        mirrored.Fill(ref data);
        tools.Scene.Send(data);
        _batches.Collect(mirrored, new(0, 60, TinyBelow: 110, SkippedBelow: 6));

        _texture.Resize(width, height);
        _texture.Bind();
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        // What is under water has no mirror image above it.
        gl.Enable(EnableCap.ClipDistance0);
        tools.Materials.CullBacks(mirrored);
        tools.Materials.PaintOpaque(_batches);
        gl.Disable(EnableCap.CullFace);
        gl.Disable(EnableCap.ClipDistance0);
        tools.Materials.SharedTextures["mirrored"] = _texture.Color;
    }

    public void Dispose()
    {
        _texture.Dispose();
        _batches.Dispose();
    }
}
