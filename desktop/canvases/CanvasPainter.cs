/*
 * Keeps one StoredCanvas for each canvas and paints in two steps a frame. Prepare sorts what Ui
 * has drawn into canvases in the world and on the screen and, if there is a layer, repaints its
 * invalid tiles. Paint then binds the window, draws the world's canvases with the camera's matrix,
 * and puts those on the screen above them, straight from their quads or as the layer's image. It
 * relies on the lists that Prepare filled.
 */
using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Paints the canvases over the world, in the window's full sharpness.</summary>
sealed class CanvasPainter : IDisposable
{
    /// <summary>Metres. What a canvas is painted on may billow so far without covering it.</summary>
    const float CoverMargin = 0.5f;

    readonly GL _gl;
    readonly ShaderLibrary _shaders;
    readonly TextureStore _textures;
    readonly CanvasLayer? _layer;
    readonly GlyphAtlas _letters;
    readonly Dictionary<Canvas, StoredCanvas> _stored = [];
    readonly List<Canvas> _inWorld = [];
    /// <summary>
    /// Swapped each frame rather than made anew, so that FindChanges can compare this frame's lists
    /// with the last frame's.
    /// </summary>
    List<Canvas> _onScreen = [], _onScreenBefore = [];
    List<StoredCanvas> _shown = [], _shownBefore = [];

    public CanvasPainter(Toolbox tools)
    {
        (_gl, _shaders, _textures) = (tools.Gl, tools.Shaders, tools.Textures);
        _letters = new(_gl);
        if (tools.Level.IsCheap) _layer = new(_gl, _shaders);
    }

    /// <summary>Of all canvases on the screen; 0 where they are painted anew in every frame.</summary>
    public uint Image => _layer?.Image ?? 0;

    /// <summary>Comes before <see cref="Paint(Camera, uint)"/>, and leaves the window alone.</summary>
    public void Prepare()
    {
        // A destroyed canvas loses its buffers here, but its StoredCanvas stays in the list of the
        // last frame: FindChanges still reads its Area to clear the place it covered.
        RemoveDestroyed();
        Sort();
        if (_layer is null) return;
        FindChanges(_layer);
        if (!_layer.HasInvalidTiles) return;
        BeginBlending();
        _layer.Begin();
        PaintAll(_onScreen, FromPixels());
        _layer.End();
        _gl.Disable(EnableCap.Blend);
        // Begin wiped the marks of all tiles, so canvases that did not change must mark theirs
        // again too.
        foreach (var stored in _shown) stored.MarkIn(_layer);
    }

    public void Paint(Camera? camera, uint worldDepth)
    {
        BeginBlending();
        _gl.BindWindow();
        if (camera.Exists())
            foreach (var canvas in _inWorld)
                if (camera.SeesLayer(canvas.SceneObject.Layer))
                    Paint(canvas, StartInWorld(canvas, camera, worldDepth), isOnScreen: false);
        if (_layer is null) PaintAll(_onScreen, FromPixels());
        else if (_onScreen.Count > 0) _layer.Show();
        _gl.Disable(EnableCap.Blend);
    }

    void BeginBlending()
    {
        _gl.Disable(EnableCap.DepthTest);
        _gl.BlendOver();
    }

    void PaintAll(List<Canvas> canvases, in Matrix4x4 toClip)
    {
        if (canvases.Count == 0) return;
        var program = Start(toClip);
        foreach (var canvas in canvases) Paint(canvas, program, isOnScreen: true);
    }

    ShaderProgram StartInWorld(Canvas canvas, Camera camera, uint worldDepth)
    {
        var toClip = canvas.DrawingToWorld * camera.ToClipMatrix;
        if (!canvas.CanBeCovered) return Start(toClip);
        var program = Start(toClip, "coveredcanvas");
        program.SetTexture("worldDepth", worldDepth);
        // The w of 0 makes this a direction: half a metre towards the camera becomes an offset in
        // clip space, untouched by where the camera stands.
        program.Set("nearer", Vector4.Transform(new Vector4(-camera.Transform.Forward * CoverMargin, 0), camera.ToClipMatrix));
        return program;
    }

    ShaderProgram Start(in Matrix4x4 toClip, string fragment = "canvas")
    {
        var program = _shaders.Get("canvas", fragment);
        program.Use();
        program.SetTexture("letters", _letters.Texture);
        program.Set("toClip", toClip);
        return program;
    }

    void Paint(Canvas canvas, ShaderProgram program, bool isOnScreen)
    {
        var stored = StoredOf(canvas);
        stored.Refresh(canvas.Drawing, _letters, isOnScreen);
        foreach (var run in stored.Runs)
        {
            // An inner canvas is painted here, between the quads before and after it, with the
            // same program and matrix.
            if (run.Inner.Exists()) Paint(run.Inner, program, isOnScreen);
            if (run.Count == 0) continue;
            if (run.Texture is { } texture)
            {
                var handle = _textures.Get(texture);
                // A picture that is sent only now has taken the place of the letters.
                program.SetTexture("letters", _letters.Texture);
                program.SetTexture("image", handle);
            }
            stored.Draw(run);
        }
    }

    StoredCanvas StoredOf(Canvas canvas)
    {
        if (!_stored.TryGetValue(canvas, out var stored)) _stored.Add(canvas, stored = new(_gl));
        return stored;
    }

    void RemoveDestroyed()
    {
        // Removing entries during the loop is allowed for a Dictionary; adding some would break
        // it.
        foreach (var (canvas, stored) in _stored)
        {
            if (canvas.Exists()) continue;
            stored.Dispose();
            _stored.Remove(canvas);
        }
    }

    /// <summary>Tells the layer where canvases changed, came or went since the last frame.</summary>
    void FindChanges(CanvasLayer layer)
    {
        // Comes first, because Invalidate cuts areas to the number of tiles that Fit works out.
        layer.Fit(Screen.Size);
        (_shown, _shownBefore) = (_shownBefore, _shown);
        _shown.Clear();
        foreach (var canvas in _onScreen) Visit(canvas, layer);
        foreach (var gone in _shownBefore)
            if (gone.ShownIn != Frame.Number) layer.Invalidate(gone.Area);
        // Order alone can change the image: when [A, B] becomes [B, A], no quad differs but
        // another canvas lies on top.
        if (!_onScreen.SequenceEqual(_onScreenBefore)) layer.InvalidateAll();
    }

    void Visit(Canvas canvas, CanvasLayer layer)
    {
        var stored = StoredOf(canvas);
        stored.Refresh(canvas.Drawing, _letters, isOnScreen: true, layer);
        // Refresh tells only of quads that differ. A canvas last shown in frame 10 and again in 12
        // has 10 where 11 is wanted, so its whole area is painted.
        if (stored.ShownIn != Frame.Number - 1) layer.Invalidate(stored.Area);
        stored.ShownIn = Frame.Number;
        _shown.Add(stored);
        foreach (var run in stored.Runs)
            if (run.Inner.Exists()) Visit(run.Inner, layer);
    }

    void Sort()
    {
        (_onScreen, _onScreenBefore) = (_onScreenBefore, _onScreen);
        _onScreen.Clear();
        _inWorld.Clear();
        for (var i = 0; i < Ui.Drawn.Count; i++)
            (Ui.Drawn[i].Root.OrNull() is { Space: CanvasSpace.World } ? _inWorld : _onScreen).Add(Ui.Drawn[i]);
    }

    /// <summary>
    /// At a width of 1920, x = 0 becomes -1, 960 becomes 0 and 1920 becomes 1.
    /// </summary>
    static Matrix4x4 FromPixels() =>
        Matrix4x4.CreateScale(2 / Screen.Size.X, 2 / Screen.Size.Y, 1) * Matrix4x4.CreateTranslation(-1, -1, 0);

    public void Dispose()
    {
        foreach (var (_, stored) in _stored) stored.Dispose();
        _letters.Dispose();
        _layer?.Dispose();
    }
}
