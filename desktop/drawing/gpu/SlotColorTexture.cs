using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>What every figure wears, as a small texture: a row for each figure, a column for each slot.</summary>
sealed class SlotColorTexture(GL gl) : IDisposable
{
    const int Rows = 1024;

    readonly SlotColorRows _rows = new(Rows);
    readonly uint _texture = Make(gl);

    public uint Texture => _texture;

    public int RowOf(SlotColors colors)
    {
        var row = _rows.RowOf(colors, out var isStale);
        if (!isStale) return row;
        gl.BindTexture(TextureTarget.Texture2D, _texture);
        gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, row, Finish.ColorSlots, 1,
            PixelFormat.Rgba, PixelType.Float, colors.Factors);
        return row;
    }

    static unsafe uint Make(GL gl)
    {
        var texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba16f, Finish.ColorSlots, Rows, 0,
            PixelFormat.Rgba, PixelType.Float, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Nearest);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Nearest);
        return texture;
    }

    public void Dispose() => gl.DeleteTexture(_texture);
}
