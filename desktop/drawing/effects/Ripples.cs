using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>
/// A small texture of wind on water that repeats without a seam: two slopes, threads of foam, and broad patches. Reading it is
/// much cheaper than computing such noise for every pixel.
/// </summary>
static class Ripples
{
    const int Side = 256;

    public static uint Make(GL gl)
    {
        var heights = new float[Side * Side];
        Parallel.For(0, Side, y =>
        {
            for (var x = 0; x < Side; x++) heights[y * Side + x] = Noise(new Vector2(x, y) / Side, 12, 4);
        });
        var pixels = new byte[Side * Side * 4];
        Parallel.For(0, Side, y =>
        {
            for (var x = 0; x < Side; x++)
            {
                var p = new Vector2(x, y) / Side;
                var here = heights[y * Side + x];
                var at = (y * Side + x) * 4;
                pixels[at] = ToByte(0.5f + (heights[y * Side + (x + 1) % Side] - here) * 5);
                pixels[at + 1] = ToByte(0.5f + (heights[(y + 1) % Side * Side + x] - here) * 5);
                var thread = 1 - MathF.Abs(Noise(p, 7, 1) - 0.5f) / 0.03f;
                var foamy = Numbers.InverseLerp(0.5f, 0.7f, Noise(p + new Vector2(0.3f), 4, 2));
                pixels[at + 2] = ToByte(Math.Max(0, thread) * Numbers.SmoothStep(0, 1, foamy));
                pixels[at + 3] = ToByte(Numbers.InverseLerp(0.25f, 0.75f, Noise(p, 3, 3)));
            }
        });
        var texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D<byte>(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, Side, Side, 0,
            PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        gl.GenerateMipmap(TextureTarget.Texture2D);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.LinearMipmapNearest);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        return texture;
    }

    static byte ToByte(float value) => (byte)(value.Clamp01() * 255);

    /// <summary>Layers of smooth noise, each twice as fine, that repeat after 1.</summary>
    static float Noise(Vector2 p, int cells, int layers)
    {
        var (sum, weight, total) = (0f, 1f, 0f);
        for (var layer = 0; layer < layers; layer++, cells *= 2, weight /= 2)
        {
            sum += weight * Layer(p * cells, cells, layer);
            total += weight;
        }
        return sum / total;
    }

    static float Layer(Vector2 p, int cells, int layer)
    {
        var (x, y) = (Numbers.FloorToInt(p.X), Numbers.FloorToInt(p.Y));
        var (u, v) = (p.X - x, p.Y - y);
        (u, v) = (u * u * (3 - 2 * u), v * v * (3 - 2 * v));
        return Numbers.Lerp(Numbers.Lerp(At(x, y), At(x + 1, y), u), Numbers.Lerp(At(x, y + 1), At(x + 1, y + 1), u), v);

        float At(int cx, int cy)
        {
            var mixed = (uint)(Wrap(cx) * 374761393 + Wrap(cy) * 668265263 + layer * 974711 + cells * 31);
            mixed = (mixed ^ mixed >> 13) * 1274126177;
            return ((mixed ^ mixed >> 16) & 0xFFFF) / 65535f;
        }

        int Wrap(int cell) => (cell % cells + cells) % cells;
    }
}
