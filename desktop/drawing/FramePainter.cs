using System.Diagnostics;
using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Paints a frame: the world through its cameras, then the canvases.</summary>
sealed class FramePainter : IDisposable
{
    static readonly string[] SoftwareNames =
    [
        "llvmpipe", "softpipe", "swrast", "swiftshader", "software", "gdi generic", "basic render",
    ];

    /// <summary>Seconds between the frames of a loading bar.</summary>
    const double CoveredInterval = 1 / 30.0;

    readonly GL _gl;
    long _painted;
    Quality _quality;
    bool _isFirst;
    Toolbox? _tools;
    IWorldPainter? _world;
    Portraits? _portraits;
    Outlines? _outlines;
    EmptyVertexArray? _screen;
    CanvasPainter? _canvases;

    public FramePainter(GL gl)
    {
        _gl = gl;
        var card = gl.GetStringS(StringName.Renderer);
        IsSoftware = SoftwareNames.Any(name => card.Contains(name, StringComparison.OrdinalIgnoreCase));
        Log.Info($"Painting with {card}, OpenGL {gl.GetStringS(StringName.Version)}");
    }

    /// <summary>The processor does the work of a graphics card.</summary>
    public bool IsSoftware { get; }

    /// <summary>Without a graphics card only the lowest level is playable.</summary>
    public Quality SuitedQuality => IsSoftware ? Quality.Low : Quality.High;

    /// <summary>
    /// False for most frames behind a cover: each step of a load takes one,
    /// so they follow each other faster than anybody could see.
    /// </summary>
    public bool HasPainted { get; private set; }

    /// <summary>How long the last frame took to describe; the card may still be at work on it.</summary>
    public double SubmissionSeconds { get; private set; }

    public void Paint()
    {
        HasPainted = !Screen.IsCovered || Stopwatch.GetElapsedTime(_painted).TotalSeconds > CoveredInterval;
        if (!HasPainted) return;
        var start = _painted = Stopwatch.GetTimestamp();
        while (!TryPaintFrame()) Display.Quality = _quality - 1;
        SubmissionSeconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <summary>False when the card refuses what this quality needs: a plainer town is better than none.</summary>
    bool TryPaintFrame()
    {
        if (_tools is null || _quality != Display.Quality) Prepare();
        try
        {
            PaintFrame();
            return true;
        }
        catch (CardException refusal) when (_quality > Quality.Low)
        {
            Log.Exception(refusal);
            return false;
        }
    }

    void PaintFrame()
    {
        var main = Screen.IsCovered ? null : Camera.Main;
        // Behind a cover there is time to send the icons, and the load then frees their pixels.
        if (Screen.IsCovered) _tools!.Textures.Get(Icons.Texture);
        else
        {
            if (main.Exists()) _outlines!.Prepare(main);
            PaintCameras();
        }
        _canvases!.Prepare();
        if (main.Exists())
        {
            _world!.Show(_canvases.Image);
            PaintScreenEffects(main);
            _outlines!.Paint(main);
        }
        else ClearWindow();
        _canvases.Paint(main, _world!.Depth);
        if (_isFirst && main.Exists()) ReportErrors();
    }

    void PaintCameras()
    {
        foreach (var camera in Camera.All)
        {
            camera.BeforeDrawing.Raise(camera);
            if (camera.Target is { } target) _portraits!.Paint(camera, target);
            else _world!.Paint(camera);
        }
    }

    /// <summary>A camera with a light of its own, as the chart's, is outside the weather.</summary>
    void PaintScreenEffects(Camera camera)
    {
        if (ScreenEffect.All.Count == 0 || camera.OwnLight is not null) return;
        _gl.BindWindow();
        _tools!.Scene.Send(SceneBuffer.Describe(camera, Screen.Size));
        foreach (var effect in ScreenEffect.All)
            _tools.Materials.PaintScreen(_tools.Shaders.Get(effect.Material.Shader), effect.Material, _screen ??= new(_gl));
    }

    /// <summary>For menus and showrooms without a world behind them.</summary>
    void ClearWindow()
    {
        _gl.BindWindow();
        _gl.ClearColor(0.16f, 0.42f, 0.47f, 1);
        _gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    /// <summary>Compiles what every frame needs.</summary>
    public void Prepare()
    {
        Release();
        (_quality, _isFirst) = (Display.Quality, true);
        _tools = new(_gl, QualityLevel.Of(_quality));
        _world = _tools.Level.IsCheap ? new CheapWorld(_tools, IsSoftware) : new FullWorld(_tools);
        _portraits = new(_tools);
        _outlines = new(_tools);
        _canvases = new(_tools);
    }

    /// <summary>
    /// What a card refuses it refuses at once: the log then says so, and asking in every frame would slow all down.
    /// </summary>
    void ReportErrors()
    {
        _isFirst = false;
        while (_gl.GetError() is var error && error != GLEnum.NoError)
            Log.Warning($"OpenGL reports {error} at quality {_quality}");
    }

    void Release()
    {
        _canvases?.Dispose();
        _outlines?.Dispose();
        _portraits?.Dispose();
        _world?.Dispose();
        _tools?.Dispose();
    }

    public void Dispose()
    {
        Release();
        _screen?.Dispose();
    }
}
