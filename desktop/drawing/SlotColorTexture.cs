using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>What every figure wears, as a small texture: a row for each figure, a column for each slot.</summary>
sealed class SlotColorTexture(GL gl) : IDisposable
{
    const int Rows = 512;

    sealed class Row
    {
        public int Index, Version = -1;
    }

    readonly ConditionalWeakTable<SlotColors, Row> _rows = [];
    readonly uint _texture = Make(gl);
    int _next;

    public uint Texture => _texture;

    public int RowOf(SlotColors colors)
    {
        if (!_rows.TryGetValue(colors, out var row)) _rows.Add(colors, row = new() { Index = _next++ % Rows });
        if (row.Version != colors.Version)
        {
            gl.BindTexture(TextureTarget.Texture2D, _texture);
            gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, row.Index, Finish.ColorSlots, 1,
                PixelFormat.Rgba, PixelType.Float, colors.Factors);
            row.Version = colors.Version;
        }
        return row.Index;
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
