using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>
/// Keeps what the canvases look like as an image, for machines on which painting wood and paper anew in every frame would cost
/// as much as the whole town. Only what has changed is painted again.
/// </summary>
sealed class CanvasLayer(GL gl, ShaderLibrary shaders) : IDisposable
{
    const int Tile = 64;

    readonly PaintTarget _texture = new(gl, InternalFormat.Rgba8, hasStencil: true);
    readonly EmptyVertexArray _squares = new(gl);
    bool[] _filled = [], _invalid = [];
    int _across, _up;

    public uint Image => _texture.Color;

    public bool HasInvalidTiles => _invalid.Contains(true);

    /// <summary>When the window has another size now, all of it must be painted.</summary>
    public void Fit(Vector2 size)
    {
        if (_texture.Width == (int)size.X && _texture.Height == (int)size.Y) return;
        _texture.Resize((int)size.X, (int)size.Y);
        (_across, _up) = ((_texture.Width + Tile - 1) / Tile, (_texture.Height + Tile - 1) / Tile);
        _filled = new bool[_across * _up];
        _invalid = new bool[_across * _up];
        InvalidateAll();
    }

    public void InvalidateAll() => Array.Fill(_invalid, true);

    public void Invalidate(Rect area)
    {
        // A quad without a size may have been painted anywhere.
        if (!float.IsFinite(area.Width + area.Height)) InvalidateAll();
        else if (area.Width > 0) SetTiles(_invalid, area.Grow(1));
    }

    /// <summary>Until <see cref="End"/> all painting goes to the invalid tiles, which are empty now.</summary>
    public void Begin()
    {
        _texture.Bind();
        gl.Clear(ClearBufferMask.StencilBufferBit | ClearBufferMask.DepthBufferBit);
        gl.ClearColor(0, 0, 0, 0);
        gl.ClearStencil(1);
        gl.Enable(EnableCap.ScissorTest);
        var whole = default(Rect);
        for (var next = 0; TryFindRow(_invalid, ref next, out var row); whole = whole.Width > 0 ? whole.Include(row) : row)
        {
            StayWithin(row);
            gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.StencilBufferBit | ClearBufferMask.DepthBufferBit);
        }
        StayWithin(whole);
        gl.ClearStencil(0);
        gl.Enable(EnableCap.StencilTest);
        gl.StencilFunc(StencilFunction.Equal, 1, 0xFF);
        gl.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Keep);
        Array.Clear(_invalid);
        Array.Clear(_filled);
    }

    public void End()
    {
        gl.Disable(EnableCap.ScissorTest);
        gl.Disable(EnableCap.StencilTest);
    }

    /// <summary>Something is painted there: the rest of the image needn't be shown.</summary>
    public void Mark(Rect area) => SetTiles(_filled, area);

    public void Show()
    {
        var program = shaders.Get("layer");
        program.Use();
        program.SetTexture("layer", _texture.Color);
        var size = new Vector4(_texture.Width, _texture.Height, _texture.Width, _texture.Height);
        for (var next = 0; TryFindRow(_filled, ref next, out var row);)
        {
            program.Set("part", 2 * new Vector4(row.Min, row.Max.X, row.Max.Y) / size - Vector4.One);
            _squares.Draw(1);
        }
    }

    void StayWithin(Rect area) => gl.Scissor((int)area.X, (int)area.Y, (uint)area.Width, (uint)area.Height);

    void SetTiles(bool[] tiles, Rect area)
    {
        var (left, right) = (Math.Max(0, (int)area.X / Tile), Math.Min(_across - 1, (int)area.Max.X / Tile));
        var (low, high) = (Math.Max(0, (int)area.Y / Tile), Math.Min(_up - 1, (int)area.Max.Y / Tile));
        for (var y = low; y <= high; y++)
            for (var x = left; x <= right; x++) tiles[y * _across + x] = true;
    }

    /// <summary>The next set tiles that lie side by side, in pixels.</summary>
    bool TryFindRow(bool[] tiles, ref int next, out Rect row)
    {
        row = default;
        var first = Array.IndexOf(tiles, true, next);
        if (first < 0) return false;
        next = first + 1;
        while (next % _across != 0 && tiles[next]) next++;
        row = new(new Vector2(first % _across, first / _across) * Tile, new Vector2(next - first, 1) * Tile);
        return true;
    }

    public void Dispose()
    {
        _texture.Dispose();
        _squares.Dispose();
    }
}
