/*
 * Paints the marked things into a mask, one colour for each mark, then draws a screen-wide shader
 * over the window that reads the mask. Paint first finds the rectangle that holds the marked
 * things and confines both steps to it by the scissor test. FillMask must run before DrawLines,
 * and the scissor must stay on for both: outside the rectangle the mask isn't cleared and may hold
 * an older picture.
 */
using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Draws the lines around what the player points at or has chosen.</summary>
sealed class Outlines(Toolbox tools) : IDisposable
{
    /// <summary>In pixels of a window 720 high.</summary>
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
        // Only where the marked things are: most of the picture needs no look.
        var area = AreaOf(camera);
        // Empty when no marked thing is active or all lie off the window.
        if (area.Width <= 0 || area.Height <= 0) return;
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor((int)area.X, (int)area.Y, (uint)area.Width, (uint)area.Height);
        gl.Disable(EnableCap.DepthTest);
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        FillMask(View.Of(camera));
        DrawLines();
        gl.Disable(EnableCap.ScissorTest);
    }

    void FillMask(View view)
    {
        var data = SceneBuffer.Describe(Daylight.Now, Screen.Size);
        view.Fill(ref data);
        tools.Scene.Send(data);
        var mask = tools.Shaders.Get("mask");
        var depth = 0.5f;
        foreach (var mark in OutlineMark.All)
        {
            _batches.Collect(mark.Members, tools.Level.Detail, view.Eye);
            mask.Use();
            // The fourth part tells the marks apart: 0.52 for the first, 0.54 for the second.
            mask.Set("line", mark.Color.ToVector() with { W = depth += 0.02f });
            tools.Materials.PaintOpaque(_batches, mask);
        }
    }

    void DrawLines()
    {
        var gl = tools.Gl;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Enable(EnableCap.Blend);
        // Expects colours already multiplied by their alpha.
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        var outline = tools.Shaders.Get("screen", "outline");
        outline.Use();
        outline.SetPicture("mask", _mask.Color);
        // Scaled with the window's height, then turned into a share of its size: in a window of
        // 1920 by 1080 the 3 pixels become 4.5, or about 0.0023 across and 0.0042 up.
        outline.Set("width", new Vector2(Width * Screen.Size.Y / 720) / Screen.Size);
        _screen.Draw();
        gl.Disable(EnableCap.Blend);
    }

    static Rect AreaOf(Camera camera)
    {
        // Starts inside out, so that the first corner sets both ends. If no corner follows, the
        // width stays negative: 8 - 1272 in a window of 1280 by 720.
        var (lowest, highest) = (Screen.Size, Vector2.Zero);
        foreach (var mark in OutlineMark.All)
            foreach (var member in mark.Members)
            {
                if (!member.Exists() || !member.IsActiveAndEnabled) continue;
                var bounds = member.Bounds;
                // The three bits of the number choose between least and greatest X, Y and Z:
                // corner 5 is greatest X, least Y, greatest Z.
                for (var corner = 0; corner < 8; corner++)
                {
                    var at = camera.WorldToScreen(new((corner & 1) == 0 ? bounds.Min.X : bounds.Max.X,
                        (corner & 2) == 0 ? bounds.Min.Y : bounds.Max.Y, (corner & 4) == 0 ? bounds.Min.Z : bounds.Max.Z));
                    // What reaches behind the camera has no edge on the screen.
                    if (at.Z < camera.Near) return new(Vector2.Zero, Screen.Size);
                    (lowest, highest) = (Vector2.Min(lowest, new(at.X, at.Y)), Vector2.Max(highest, new(at.X, at.Y)));
                }
            }
        // Twice the line's width and 2 pixels more, so that the scissor doesn't cut the lines: 8
        // pixels at a height of 720.
        var line = new Vector2(Width * Screen.Size.Y / 360 + 2);
        (lowest, highest) = (Vector2.Max(lowest - line, Vector2.Zero), Vector2.Min(highest + line, Screen.Size));
        return new(lowest, highest - lowest);
    }

    public void Dispose()
    {
        _mask.Dispose();
        _batches.Dispose();
        _screen.Dispose();
    }
}
