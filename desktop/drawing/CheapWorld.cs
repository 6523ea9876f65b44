using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Paints the world for machines without a graphics card: one pass, straight to the colours that are shown.</summary>
sealed class CheapWorld : IWorldPainter
{
    readonly Toolbox _tools;
    readonly PaintTarget _screen;
    readonly Batches _batches;
    readonly Net _sea, _sky;
    readonly uint _ripples;

    public CheapWorld(Toolbox tools)
    {
        _tools = tools;
        _screen = new(tools.Gl, InternalFormat.Rgba8);
        _batches = new(tools.Gl, tools.Clothes);
        _sea = new(tools.Gl, 64, 40);
        _sky = new(tools.Gl, 8, 12);
        _ripples = Ripples.Make(tools.Gl);
    }

    public void Paint(Camera camera)
    {
        var gl = _tools.Gl;
        _screen.Resize(Scaled(Screen.Size.X), Scaled(Screen.Size.Y));
        _screen.Bind();

        var view = View.Of(camera);
        var data = SceneBuffer.Describe(Daylight.Now, new(_screen.Width, _screen.Height));
        view.Fill(ref data);
        NearLamps.Fill(ref data, view.Focus, view.Frustum, _tools.Level.Lamps);
        _tools.Scene.Send(data);

        _batches.Collect(view.Frustum, view.Layers, view.Eye, _tools.Level.Detail);

        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.Clear(ClearBufferMask.DepthBufferBit);
        _tools.Materials.PaintOpaque(_batches);
        PaintSeaAndSky();
        _tools.Materials.PaintSeeThrough(_batches);
    }

    /// <summary>After all that stands in the way, so that hidden water costs nothing.</summary>
    void PaintSeaAndSky()
    {
        var sea = _tools.Shaders.Get("sea");
        sea.Use();
        sea.Set("reach", 480f);
        sea.SetPicture("ripples", _ripples);
        _sea.Draw(sea);
        var sky = _tools.Shaders.Get("sky");
        sky.Use();
        _sky.Draw(sky);
    }

    public void Show()
    {
        var gl = _tools.Gl;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _screen.Frame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        gl.BlitFramebuffer(0, 0, _screen.Width, _screen.Height, 0, 0, (int)Screen.Size.X, (int)Screen.Size.Y,
            ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
    }

    int Scaled(float pixels) => Math.Max(1, (int)(pixels * _tools.Level.Scale * Display.RenderScale));

    public void Dispose()
    {
        _screen.Dispose();
        _batches.Dispose();
        _sea.Dispose();
        _sky.Dispose();
        _tools.Gl.DeleteTexture(_ripples);
    }
}
