using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Draws the lines around what the player points at or has chosen.</summary>
sealed class Outlines(Toolbox tools) : IDisposable
{
    const float Width = 3;

    readonly PaintTarget _mask = new(tools.Gl, InternalFormat.Rgba8, hasDepth: false);
    readonly Batches _batches = new(tools.Gl, tools.Clothes);
    readonly Dataless _screen = new(tools.Gl);

    public void Paint(Camera camera)
    {
        if (OutlineMark.All.Length == 0) return;
        var gl = tools.Gl;
        _mask.Resize((int)Screen.Size.X, (int)Screen.Size.Y);
        _mask.Bind();
        gl.Disable(EnableCap.DepthTest);
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit);

        var data = SceneBuffer.Describe(Daylight.Now, Screen.Size);
        var view = View.Of(camera);
        view.Fill(ref data);
        tools.Scene.Send(data);
        var mask = tools.Shaders.Get("mask");
        foreach (var mark in OutlineMark.All)
        {
            _batches.Collect(mark.Members, tools.Level.Detail, view.Eye);
            mask.Use();
            mask.Set("line", mark.Color.ToVector());
            tools.Materials.PaintOpaque(_batches, mask);
        }
        DrawLines();
    }

    void DrawLines()
    {
        var gl = tools.Gl;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        var outline = tools.Shaders.Get("screen", "outline");
        outline.Use();
        outline.SetPicture("mask", _mask.Color);
        outline.Set("width", new Vector2(Width * Screen.Size.Y / 720) / Screen.Size);
        _screen.Draw();
        gl.Disable(EnableCap.Blend);
    }

    public void Dispose()
    {
        _mask.Dispose();
        _batches.Dispose();
        _screen.Dispose();
    }
}
