using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Paints the world with all that a graphics card affords: shadows, the town mirrored in a clear sea, bloom.</summary>
sealed class FullWorld : IWorldPainter
{
    readonly Toolbox _tools;
    readonly PaintTarget _world, _seen, _shown;
    readonly Batches _batches;
    readonly ShadowMap? _shadows;
    readonly SeaMirror? _mirror;
    readonly VertexGrid _sea;
    readonly EmptyVertexArray _fullScreen;
    readonly Bloom _bloom;

    public FullWorld(Toolbox tools)
    {
        _tools = tools;
        var gl = tools.Gl;
        _world = new(gl, InternalFormat.Rgba16f, tools.Level.Samples);
        _seen = new(gl, InternalFormat.Rgba16f);
        _shown = new(gl, InternalFormat.Rgba8, hasDepth: false);
        _batches = new(gl, tools.SlotColors);
        if (tools.Level.Shadows > 0) _shadows = new(tools);
        if (tools.Level.Reflects) _mirror = new(tools);
        _sea = new(gl, 192, 128);
        _fullScreen = new(gl);
        _bloom = new(tools, _fullScreen);
    }

    public uint Depth => _seen.Depth;

    public void Paint(Camera camera)
    {
        var gl = _tools.Gl;
        var (width, height) = (QualityLevel.Scaled(Screen.Size.X), QualityLevel.Scaled(Screen.Size.Y));
        _world.Resize(width, height);
        _seen.Resize(width, height);

        var view = View.Of(camera);
        var data = SceneBuffer.Describe(camera, new(width, height));
        NearLamps.Fill(ref data, view.Focus, view.Frustum, _tools.Level.Lamps);
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        _shadows?.Paint(view, ref data);
        if (camera.HasSea) _mirror?.Paint(view, data, width / 2, height / 2);

        view.Fill(ref data);
        _tools.Scene.Send(data);
        _batches.Collect(view, _tools.Level.Detail);
        _world.Bind();
        Clearing.Clear(gl, camera, camera.Background.ToLinear());
        _tools.Materials.CullBacks(view);
        _tools.Materials.PaintOpaque(_batches);
        gl.Disable(EnableCap.CullFace);
        if (camera is { Clear: ClearMode.Sky, HasSea: true }) PaintSea();
        if (camera.Clear == ClearMode.Sky) PaintSky();
        if (camera.Fog is { } fog) PaintFog(fog);
        _tools.Materials.PaintSeeThrough(_batches);
    }

    void PaintSea()
    {
        // The sea shows what lies under it: it reads a copy of the image so far.
        _world.CopyTo(_seen, ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        _world.Bind();
        var sea = _tools.Shaders.Get("sea");
        _tools.Materials.Use(sea);
        sea.SetTexture("seen", _seen.Color);
        sea.SetTexture("seenDepth", _seen.Depth);
        sea.Set("hasMirror", _mirror is null ? 0f : 1f);
        sea.Set("reach", SceneBuffer.SeaReach);
        _sea.Draw(sea);
    }

    void PaintFog(Material fog)
    {
        _world.CopyTo(_seen, ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        _world.Bind();
        var program = _tools.Shaders.Get("screen", fog.Shader);
        program.Use();
        program.SetTexture("seen", _seen.Color);
        program.SetTexture("seenDepth", _seen.Depth);
        _tools.Materials.PaintScreen(program, fog, _fullScreen);
        _tools.Gl.Enable(EnableCap.DepthTest);
    }

    void PaintSky()
    {
        _tools.Shaders.Get("screen", "sky").Use();
        _fullScreen.Draw();
    }

    public void Show(uint canvases)
    {
        var gl = _tools.Gl;
        _world.CopyTo(_seen, ClearBufferMask.ColorBufferBit);
        gl.Disable(EnableCap.DepthTest);
        var bloom = _bloom.Paint(_seen);
        var smooths = _tools.Level.Samples == 1;
        if (smooths) _shown.Resize(_seen.Width, _seen.Height);
        Bind(smooths ? _shown : null);
        var show = _tools.Shaders.Get("screen", "show");
        show.Use();
        show.SetTexture("world", _seen.Color);
        show.SetTexture("bloom", bloom);
        _fullScreen.Draw();
        if (!smooths) return;
        Bind(null);
        var smooth = _tools.Shaders.Get("screen", "smooth");
        smooth.Use();
        smooth.SetTexture("world", _shown.Color);
        _fullScreen.Draw();
    }

    void Bind(PaintTarget? target)
    {
        if (target is null) _tools.Gl.BindWindow();
        else target.Bind();
    }

    public void Dispose()
    {
        foreach (var part in new IDisposable?[] { _world, _seen, _shown, _batches, _shadows, _mirror, _sea, _fullScreen, _bloom })
            part?.Dispose();
    }
}
