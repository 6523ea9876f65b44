using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>
/// Keeps what the canvases look like as a image, for machines on which painting wood and paper anew in every frame would cost
/// as much as the whole town. Only what has changed is painted again.
/// </summary>
sealed class CanvasLayer(GL gl, ShaderLibrary shaders) : IDisposable
{
    const int Tile = 64;

    readonly PaintTarget _texture = new(gl, InternalFormat.Rgba8, hasDepth: false);
    readonly EmptyVertexArray _squares = new(gl);
    bool[] _filled = [];
    int _across, _up;

    /// <summary>Whether the window has another size now: then all of it must be painted.</summary>
    public bool Fit(Vector2 size)
    {
        if (_texture.Width == (int)size.X && _texture.Height == (int)size.Y) return false;
        _texture.Resize((int)size.X, (int)size.Y);
        (_across, _up) = ((_texture.Width + Tile - 1) / Tile, (_texture.Height + Tile - 1) / Tile);
        _filled = new bool[_across * _up];
        return true;
    }

    /// <summary>Until <see cref="End"/> all painting goes to this part of the image, which is empty now.</summary>
    public void Begin(Rect area)
    {
        _texture.Bind();
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor((int)area.X, (int)area.Y, (uint)MathF.Ceiling(area.Width + 1), (uint)MathF.Ceiling(area.Height + 1));
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        Array.Clear(_filled);
    }

    public void End() => gl.Disable(EnableCap.ScissorTest);

    /// <summary>Something is painted there: the rest of the image needn't be shown.</summary>
    public void Mark(Rect area)
    {
        var (left, right) = (Math.Max(0, (int)area.X / Tile), Math.Min(_across - 1, (int)area.Max.X / Tile));
        var (low, high) = (Math.Max(0, (int)area.Y / Tile), Math.Min(_up - 1, (int)area.Max.Y / Tile));
        for (var y = low; y <= high; y++)
            for (var x = left; x <= right; x++) _filled[y * _across + x] = true;
    }

    public void Show()
    {
        var program = shaders.Get("layer");
        program.Use();
        program.SetTexture("layer", _texture.Color);
        for (var y = 0; y < _up; y++)
            for (var x = 0; x < _across; x++)
            {
                if (!_filled[y * _across + x]) continue;
                var first = x;
                while (x < _across && _filled[y * _across + x]) x++;
                program.Set("part", new Vector4(first * 2f * Tile / _texture.Width - 1, y * 2f * Tile / _texture.Height - 1,
                    x * 2f * Tile / _texture.Width - 1, (y + 1) * 2f * Tile / _texture.Height - 1));
                _squares.Draw(1);
            }
    }

    public void Dispose()
    {
        _texture.Dispose();
        _squares.Dispose();
    }
}
