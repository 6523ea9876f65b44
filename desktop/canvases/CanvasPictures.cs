/*
 * Paints straight to the window in a single call, without a cached image. The public Paint sorts
 * the canvases from back to front, since the depth test is off and later quads cover earlier ones,
 * then gives each its own matrix. The private Paint refreshes the stored quads and draws them run
 * by run, calling itself for nested canvases.
 */
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Paints the canvases over the world, in the window's full sharpness.</summary>
sealed class CanvasPictures(GL gl, ShaderLibrary shaders, PictureStore pictures) : IDisposable
{
    readonly ConditionalWeakTable<Canvas, StoredCanvas> _stored = [];
    readonly GlyphAtlas _letters = new(gl);
    readonly List<Canvas> _sorted = [];

    public void Paint(Camera? camera)
    {
        Sort();
        if (_sorted.Count == 0) return;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Viewport(0, 0, (uint)Screen.Size.X, (uint)Screen.Size.Y);
        gl.Disable(EnableCap.DepthTest);
        gl.Enable(EnableCap.Blend);
        // Expects colours already multiplied by alpha: half-transparent white must come as 0.5 in
        // all four channels.
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);

        var program = shaders.Get("canvas");
        program.Use();
        program.SetPicture("letters", _letters.Texture);
        foreach (var canvas in _sorted)
        {
            var isOnScreen = canvas.Root.OrNull() is not { Space: CanvasSpace.World };
            if (isOnScreen) program.Set("toClip", FromPixels());
            else if (camera.Exists()) program.Set("toClip", canvas.DrawingToWorld * camera.ToClipMatrix);
            else continue;
            Paint(canvas, program, isOnScreen);
        }
        gl.Disable(EnableCap.Blend);
    }

    void Paint(Canvas canvas, ShaderProgram program, bool isOnScreen)
    {
        var stored = _stored.GetValue(canvas, _ => new(gl));
        stored.Refresh(canvas.Drawing, _letters, isOnScreen);
        foreach (var run in stored.Runs)
        {
            if (run.Inner.Exists())
            {
                Paint(run.Inner, program, isOnScreen);
                continue;
            }
            if (run.Count == 0) continue;
            if (run.Picture is { } picture) program.SetPicture("picture", pictures.Get(picture));
            stored.Draw(run);
        }
    }

    /// <summary>Those in the world lie behind those on the screen; then the order counts, then who came first.</summary>
    void Sort()
    {
        _sorted.Clear();
        for (var i = 0; i < Ui.Canvases.Count; i++)
        {
            var canvas = Ui.Canvases[i];
            // Other nested canvases are left out, as the private Paint reaches them through the
            // runs of the canvas around them.
            if (!canvas.IsRoot && !canvas.HasOwnOrder) continue;
            // Walks back past those the new one lies behind and stops at an equal: orders 0, 5, 0
            // end as 0, 0, 5, with the later 0 second.
            var at = _sorted.Count;
            while (at > 0 && IsBehind(canvas, _sorted[at - 1])) at--;
            _sorted.Insert(at, canvas);
        }
    }

    /// <summary>
    /// Order counts only within one space: a canvas in the world with order 10 still lies behind
    /// one on the screen with 0.
    /// </summary>
    static bool IsBehind(Canvas canvas, Canvas other) =>
        canvas.Space != other.Space ? canvas.Space == CanvasSpace.World : canvas.SortingOrder < other.SortingOrder;

    static Matrix4x4 FromPixels() =>
        Matrix4x4.CreateScale(2 / Screen.Size.X, 2 / Screen.Size.Y, 1) * Matrix4x4.CreateTranslation(-1, -1, 0);

    public void Dispose()
    {
        foreach (var (_, stored) in _stored) stored.Dispose();
        _letters.Dispose();
    }
}
