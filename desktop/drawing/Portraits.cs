/*
 * Renders a camera's view into a multisampled target, then resolves it into the texture of the
 * RenderTexture, and for still targets also copies the pixels back to memory. One painted target
 * and one framebuffer serve all portraits in turn: the first is resized and the second gets
 * another texture attached at each Paint.
 */
using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Draws portraits and previews into textures. They are small, so the cheap shaders serve at every quality.</summary>
sealed class Portraits : IDisposable
{
    readonly Toolbox _tools;

    /// <summary>None where the world is painted with the same ones.</summary>
    readonly ShaderLibrary? _ownShaders;
    readonly CheapScene _scene;
    readonly PaintTarget _painted;
    readonly uint _frame;

    public Portraits(Toolbox tools)
    {
        _tools = tools;
        // Where the level is cheap already, the toolbox's shaders are borrowed. Dispose therefore
        // frees just a library made here.
        _ownShaders = tools.Level.IsCheap ? null : new(tools.Gl, isCheap: true);
        var shaders = _ownShaders ?? tools.Shaders;
        _scene = new(tools.Gl, new(tools.Gl, shaders, tools.Meshes, tools.Textures, tools.SlotColors),
            tools.Scene, tools.SlotColors);
        _painted = new(tools.Gl, InternalFormat.Rgba8, samples: 4);
        _frame = tools.Gl.GenFramebuffer();
    }

    public void Paint(Camera camera, RenderTexture target)
    {
        if (target.IsReleased) return;
        var gl = _tools.Gl;
        _painted.Resize(target.Width, target.Height);
        _painted.Bind();

        var data = SceneBuffer.Describe(camera, new(target.Width, target.Height));
        // Textures begin with their upper row, OpenGL with the lower one.
        var view = View.Of(camera);
        // Mirroring the image also reverses the winding of its triangles; IsFlipped tells
        // MaterialPainter.CullBacks to swap the front side, or it would drop the wrong half.
        view = view with { ToClip = view.ToClip * Matrix4x4.CreateScale(1, -1, 1), IsFlipped = true };
        _scene.Paint(camera, view, data, 0, new(1000, 1000, 0, 0), null);

        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _painted.Frame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, _frame);
        gl.FramebufferTexture2D(FramebufferTarget.DrawFramebuffer, FramebufferAttachment.ColorAttachment0,
            TextureTarget.Texture2D, _tools.Textures.Get(target), 0);
        // Merges the four samples of each pixel into one. Source and destination have the same
        // size, as OpenGL demands when it resolves samples.
        gl.BlitFramebuffer(0, 0, target.Width, target.Height, 0, 0, target.Width, target.Height,
            ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        if (target.IsStill) ReadBack(target);
    }

    /// <summary>
    /// Must follow the blit, while the target's texture is still attached to _frame: the
    /// multisampled image can't be read directly. Four bytes a pixel make 16384 for 64 by 64, and
    /// the call waits until the card has finished.
    /// </summary>
    void ReadBack(RenderTexture target)
    {
        _tools.Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _frame);
        var pixels = new byte[target.Width * target.Height * 4];
        _tools.Gl.ReadPixels(0, 0, (uint)target.Width, (uint)target.Height, PixelFormat.Rgba, PixelType.UnsignedByte,
            pixels.AsSpan());
        target.Keep(pixels);
    }

    public void Dispose()
    {
        _scene.Dispose();
        _ownShaders?.Dispose();
        _painted.Dispose();
        _tools.Gl.DeleteFramebuffer(_frame);
    }
}
