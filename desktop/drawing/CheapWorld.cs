using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Paints the world for machines without a graphics card.</summary>
sealed class CheapWorld : IWorldPainter
{
    /// <summary>Metres. From lower down a wave may pull the edge of the sea's grid into the image.</summary>
    const float LeastHeightOverWaves = 10;

    readonly Toolbox _tools;
    readonly PaintTarget _screen;
    readonly bool _isSoftware;
    readonly SoftwareSurfaces? _surfaces;
    readonly CheapScene _scene;
    readonly VertexGrid _sea, _sky;
    readonly EmptyVertexArray _emptyArray;
    readonly uint _ripples;
    readonly FlatShadows _shadows;
    readonly Action<Camera> _paintSeaAndSky;
    readonly MachinePace _pace = new();
    readonly DynamicResolution _resolution = new();

    /// <summary>None where a graphics card draws.</summary>
    readonly DynamicDetail? _detail;

    public CheapWorld(Toolbox tools, bool isSoftware)
    {
        (_tools, _isSoftware) = (tools, isSoftware);
        _screen = new(tools.Gl, InternalFormat.Rgba8, hasStencil: true);
        if (isSoftware) (_surfaces, _detail) = (new(tools), new());
        _scene = new(tools.Gl, tools.Materials, tools.Scene, tools.SlotColors, _surfaces);
        _sea = new(tools.Gl, 64, 40);
        _sky = new(tools.Gl, 8, 12);
        _emptyArray = new(tools.Gl);
        _ripples = Ripples.Make(tools.Gl);
        _shadows = new(tools);
        _paintSeaAndSky = PaintSeaAndSky;
    }

    public uint Depth => _screen.Depth;

    public void Paint(Camera camera)
    {
        _screen.Resize(QualityLevel.Scaled(Screen.Size.X * _resolution.Scale),
            QualityLevel.Scaled(Screen.Size.Y * _resolution.Scale));
        _screen.Bind();
        var data = SceneBuffer.Describe(camera, new(_screen.Width, _screen.Height));
        SceneBuffer.DescribeMist(camera, ref data);
        var background = camera.Clear == ClearMode.Sky ? _paintSeaAndSky : null;
        var view = View.Of(camera);
        var detail = _tools.Level.Detail;
        _scene.Paint(camera, view, data, _tools.Level.Lamps, _detail?.Of(detail) ?? detail, background);
        if (camera != Camera.Main) return;
        if (_pace.Count(Clock.UnscaledDelta)) FollowPace();
        _detail?.Fit(view, _scene.Triangles);
    }

    /// <summary>
    /// Small boards are missed less than sharp edges: they go first, and come back last, when that costs no smoothness.
    /// </summary>
    void FollowPace()
    {
        if (_pace.Share < 1)
        {
            if (_detail?.TryKeep(_pace.Share) != true) _resolution.GiveUp();
        }
        else if (_pace.HasTimeToSpare && !_resolution.TryTakeBack() && _pace.IsSmooth) _detail?.TakeBack();
    }

    /// <summary>After all that stands in the way, so that hidden water costs nothing.</summary>
    void PaintSeaAndSky(Camera camera)
    {
        BeginPainting();
        if (camera.HasSea) PaintSea();
        if (!camera.HasSea || !SeesOnlySea(camera)) PaintSky();
        BeginPainting();
        if (camera.HasSea) _shadows.Paint(View.Of(camera), camera.OwnLight ?? Daylight.Now);
    }

    /// <summary>A software renderer's other threads fill what was drawn so far while this one goes on.</summary>
    void BeginPainting()
    {
        if (_isSoftware) _tools.Gl.Flush();
    }

    /// <summary>The upper corners of the image, and so all below them, meet the water well within its reach.</summary>
    static bool SeesOnlySea(Camera camera)
    {
        var reach = Math.Min(SceneBuffer.SeaReach, camera.Far) / 2;
        return camera.Transform.Position.Y > LeastHeightOverWaves && MeetsWater(0) && MeetsWater(Screen.Size.X);

        bool MeetsWater(float x) => camera.ScreenToRay(new(x, Screen.Size.Y)).At(reach).Y < 0;
    }

    void PaintSky()
    {
        var sky = _tools.Shaders.Get("sky");
        sky.Use();
        _sky.Draw(sky);
    }

    void PaintSea()
    {
        var sea = _tools.Shaders.Get("sea");
        sea.Use();
        sea.Set("reach", SceneBuffer.SeaReach);
        sea.SetTexture("ripples", _ripples);
        _sea.Draw(sea);
    }

    public void Show(uint canvases)
    {
        var gl = _tools.Gl;
        if (_isSoftware) ReadFirst(canvases);
        if (_resolution.Smooths)
        {
            gl.BindWindow();
            gl.Disable(EnableCap.DepthTest);
            var isStretched = (_screen.Width, _screen.Height) != ((int)Screen.Size.X, (int)Screen.Size.Y);
            var smooth = _tools.Shaders.Get("screen", isStretched ? "stretched" : "smooth");
            smooth.Use();
            smooth.SetTexture("world", _screen.Color);
            _emptyArray.Draw();
            return;
        }
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _screen.Frame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        gl.BlitFramebuffer(0, 0, _screen.Width, _screen.Height, 0, 0, (int)Screen.Size.X, (int)Screen.Size.Y,
            ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
    }

    /// <summary>
    /// Where a software renderer first reads an image, it halts the game's thread until all that was begun is painted. Read
    /// together before the window is filled, the images spare the game from waiting for that too.
    /// </summary>
    void ReadFirst(uint canvases)
    {
        _tools.Gl.BindWindow();
        _tools.Gl.Disable(EnableCap.DepthTest);
        var program = _tools.Shaders.Get("layer", "firstread");
        program.Use();
        program.SetTexture("world", _screen.Color);
        program.SetTexture("worldDepth", _screen.Depth);
        program.SetTexture("layer", canvases);
        program.Set("part", Vector4.Zero);
        _emptyArray.Draw(1);
    }

    public void Dispose()
    {
        _screen.Dispose();
        _scene.Dispose();
        _surfaces?.Dispose();
        _shadows.Dispose();
        _sea.Dispose();
        _sky.Dispose();
        _emptyArray.Dispose();
        _tools.Gl.DeleteTexture(_ripples);
    }
}
