using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Draws the lines around what the player points at or has chosen.</summary>
sealed class Outlines(Toolbox tools) : IDisposable
{
    /// <summary>In pixels of a window 720 high.</summary>
    const float Width = 3;

    /// <summary>The side of a cell, in widths of the line.</summary>
    const int CellReaches = 4;

    readonly PaintTarget _mask = new(tools.Gl, InternalFormat.Rgba8, hasDepth: false);
    readonly PaintTarget _cells = new(tools.Gl, InternalFormat.Rgba8, hasDepth: false);
    readonly Batches _batches = new(tools.Gl, tools.SlotColors);
    readonly EmptyVertexArray _screen = new(tools.Gl);
    OutlineGlows? _glows;

    // Where lines may run, in pixels, and its cells: their lower left corner and side, and how many lie in a row.
    Rect _area;
    Vector4 _grid;

    /// <summary>
    /// Finds where the lines run. Before the world is painted, a software renderer has these small images ready at once;
    /// afterwards it would first finish the world.
    /// </summary>
    public void Prepare(Camera camera)
    {
        _area = default;
        if (OutlineMark.All.Length == 0) return;
        var gl = tools.Gl;
        _mask.Resize((int)Screen.Size.X, (int)Screen.Size.Y);
        _mask.Bind();
        gl.Disable(EnableCap.DepthTest);
        gl.ClearColor(0, 0, 0, 0);
        if (camera.OutlineGlow is not null)
        {
            gl.Clear(ClearBufferMask.ColorBufferBit);
            FillMask(camera);
            return;
        }
        // Only where the marked things are: most of the image needs no look.
        var area = AreaOf(camera);
        var line = Width * Screen.Size.Y / 720 + 1;
        // Each point of a line looks as far around: beyond this the mask still holds what was marked before.
        if (!TryStayWithin(area, 2 * line)) return;
        gl.Enable(EnableCap.ScissorTest);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        FillMask(camera);
        gl.Disable(EnableCap.ScissorTest);
        FindEdges(area.Grow(line), 2 * (int)MathF.Ceiling(line / 2));
    }

    public void Paint(Camera camera)
    {
        if (OutlineMark.All.Length == 0) return;
        tools.Gl.Disable(EnableCap.DepthTest);
        if (camera.OutlineGlow is { } glow) (_glows ??= new(tools, _screen)).Paint(_mask, glow);
        else if (_area.Width > 0) DrawLines();
    }

    void FillMask(Camera camera)
    {
        var view = View.Of(camera);
        var data = SceneBuffer.Describe(camera, Screen.Size);
        view.Fill(ref data);
        tools.Scene.Send(data);
        var mask = tools.Shaders.Get("mask");
        // The cheap world shows no back faces either.
        if (tools.Level.IsCheap) tools.Gl.Enable(EnableCap.CullFace);
        tools.Gl.FrontFace(FrontFaceDirection.CW);
        foreach (var mark in OutlineMark.All)
        {
            _batches.Collect(mark.Members, tools.Level.Detail, view);
            mask.Use();
            // Marks of one order make one shape: a house with its people and goods.
            mask.Set("line", camera.OutlineGlow is { } glow
                ? (mark.Order > 0 ? glow.Highlighted : glow.Plain).ToVector()
                : mark.Color.ToVector() with { W = 0.52f + 0.04f * mark.Order });
            tools.Materials.PaintOpaque(_batches, mask);
        }
        tools.Gl.Disable(EnableCap.CullFace);
    }

    /// <summary>Looking around every pixel of a house takes long: the lines are drawn only in cells with an edge.</summary>
    /// <param name="reach">An even number of pixels, no less than the line is wide.</param>
    void FindEdges(Rect area, int reach)
    {
        var gl = tools.Gl;
        var side = CellReaches * reach;
        var lowest = Vector2.Truncate(Vector2.Max(area.Min, Vector2.Zero));
        var size = Vector2.Truncate(Vector2.Min(area.Max, Screen.Size) - lowest);
        if (size.X <= 0 || size.Y <= 0) return;
        var (across, up) = ((int)size.X / side + 1, (int)size.Y / side + 1);
        (_area, _grid) = (new(lowest, size), new(lowest, side, across));

        _cells.Resize(_mask.Width / side + 1, _mask.Height / side + 1);
        _cells.Bind();
        gl.Viewport(0, 0, (uint)across, (uint)up);
        var edges = tools.Shaders.Get("screen", "outlinecells");
        edges.Use();
        edges.SetTexture("mask", _mask.Color);
        edges.Set("grid", _grid);
        edges.Set("reach", (float)reach);
        _screen.Draw();
    }

    void DrawLines()
    {
        var gl = tools.Gl;
        gl.BindWindow();
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor((int)_area.X, (int)_area.Y, (uint)_area.Width, (uint)_area.Height);
        gl.BlendOver();
        var outline = tools.Shaders.Get("outline");
        outline.Use();
        outline.SetTexture("mask", _mask.Color);
        outline.SetTexture("cells", _cells.Color);
        outline.Set("grid", _grid);
        outline.Set("width", new Vector2(Width * Screen.Size.Y / 720) / Screen.Size);
        _screen.DrawTriangles(2 * (int)_grid.W * ((int)(_area.Height / _grid.Z) + 1));
        gl.Disable(EnableCap.Blend);
        gl.Disable(EnableCap.ScissorTest);
    }

    static Rect AreaOf(Camera camera)
    {
        var (lowest, highest) = (Screen.Size, Vector2.Zero);
        foreach (var mark in OutlineMark.All)
            foreach (var member in mark.Members)
            {
                if (!member.Exists() || !member.IsActiveAndEnabled) continue;
                var bounds = member.Bounds;
                for (var corner = 0; corner < 8; corner++)
                {
                    var at = camera.WorldToScreen(new((corner & 1) == 0 ? bounds.Min.X : bounds.Max.X,
                        (corner & 2) == 0 ? bounds.Min.Y : bounds.Max.Y, (corner & 4) == 0 ? bounds.Min.Z : bounds.Max.Z));
                    // What reaches behind the camera has no edge on the screen.
                    if (at.Z < camera.Near) return new(Vector2.Zero, Screen.Size);
                    (lowest, highest) = (Vector2.Min(lowest, new(at.X, at.Y)), Vector2.Max(highest, new(at.X, at.Y)));
                }
            }
        return new(lowest, highest - lowest);
    }

    /// <summary>Paints only in the area and so many pixels around it; false where that lies outside the image.</summary>
    bool TryStayWithin(Rect area, float around)
    {
        var lowest = Vector2.Max(area.Min - new Vector2(around), Vector2.Zero);
        var size = Vector2.Min(area.Max + new Vector2(around), Screen.Size) - lowest;
        if (size.X <= 0 || size.Y <= 0) return false;
        tools.Gl.Scissor((int)lowest.X, (int)lowest.Y, (uint)size.X, (uint)size.Y);
        return true;
    }

    public void Dispose()
    {
        _glows?.Dispose();
        _mask.Dispose();
        _cells.Dispose();
        _batches.Dispose();
        _screen.Dispose();
    }
}
