using Silk.NET.OpenGL;
using SkiaSharp;

namespace WrackleDesktop;

/// <param name="Place">In the atlas, in pixels.</param>
/// <param name="Offset">From the letter's place on the base line to its lower left corner, +y up.</param>
readonly record struct GlyphImage(Rect Place, Vector2 Offset);

/// <summary>
/// Letters as they were needed, each drawn once for its size and its place between two pixels. When it is full it starts over,
/// and all canvases send their letters anew.
/// </summary>
sealed class GlyphAtlas : IDisposable
{
    public const int Side = 2048;
    const int Between = 4;

    readonly record struct Key(FontFace Face, ushort Glyph, int Size, int Stroke, int Shift);

    readonly GL _gl;
    readonly Dictionary<Key, GlyphImage> _images = [];
    int _x, _y, _rowHeight;

    public unsafe GlyphAtlas(GL gl)
    {
        _gl = gl;
        Texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, Texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.R8, Side, Side, 0, PixelFormat.Red,
            PixelType.UnsignedByte, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
    }

    public uint Texture { get; }

    /// <summary>Grows when all places became invalid.</summary>
    public int Generation { get; private set; }

    /// <param name="size">Letter height in pixels.</param>
    /// <param name="stroke">Width of the border in pixels.</param>
    /// <param name="x">Where it will stand; only the part after the point matters.</param>
    public GlyphImage Get(FontFace face, ushort glyph, float size, float stroke, float x)
    {
        // Between two pixels there is room for four places: letters then keep their distances without a blur.
        var shift = (int)((x - MathF.Floor(x)) * Between);
        var key = new Key(face, glyph, (int)MathF.Round(size * 4), (int)MathF.Round(stroke * 4), shift);
        if (_images.TryGetValue(key, out var known)) return known;
        return _images[key] = Draw(face, glyph, key.Size / 4f, key.Stroke / 4f, shift / (float)Between);
    }

    GlyphImage Draw(FontFace face, ushort glyph, float size, float stroke, float shift)
    {
        using var font = new SKFont(face.Typeface, size) { Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true };
        using var path = font.GetGlyphPath(glyph);
        if (path is null || path.IsEmpty) return default;
        var bounds = path.Bounds;
        var grow = stroke + 1;
        var (left, top) = ((int)MathF.Floor(bounds.Left + shift - grow), (int)MathF.Floor(bounds.Top - grow));
        var (width, height) =
            ((int)MathF.Ceiling(bounds.Right + shift + grow) - left, (int)MathF.Ceiling(bounds.Bottom + grow) - top);

        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        bitmap.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White, StrokeJoin = SKStrokeJoin.Round };
        if (stroke > 0) (paint.Style, paint.StrokeWidth) = (SKPaintStyle.StrokeAndFill, stroke * 2);
        canvas.Translate(shift - left, -top);
        canvas.DrawPath(path, paint);
        canvas.Flush();

        var place = Reserve(width, height);
        Send(bitmap, place);
        return new(new(place.X, place.Y, width, height), new(left, -(top + height)));
    }

    unsafe void Send(SKBitmap bitmap, (int X, int Y) place)
    {
        _gl.BindTexture(TextureTarget.Texture2D, Texture);
        _gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        _gl.PixelStore(PixelStoreParameter.UnpackRowLength, bitmap.RowBytes);
        _gl.TexSubImage2D(TextureTarget.Texture2D, 0, place.X, place.Y, (uint)bitmap.Width, (uint)bitmap.Height,
            PixelFormat.Red, PixelType.UnsignedByte, (void*)bitmap.GetPixels());
        _gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
        _gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
    }

    /// <summary>Rows of letters from the top down, a pixel apart.</summary>
    (int X, int Y) Reserve(int width, int height)
    {
        if (_x + width > Side) (_x, _y, _rowHeight) = (0, _y + _rowHeight + 1, 0);
        if (_y + height > Side)
        {
            _images.Clear();
            (_x, _y, _rowHeight) = (0, 0, 0);
            Generation++;
        }
        var place = (_x, _y);
        _x += width + 1;
        _rowHeight = Math.Max(_rowHeight, height);
        return place;
    }

    public void Dispose() => _gl.DeleteTexture(Texture);
}
