using System.Security.Cryptography;
using System.Text;
using SkiaSharp;

namespace Keel;

/// <summary>One picture with all icons: the large ones in the upper rows, the others below.</summary>
sealed class IconSheet
{
    const int Width = 2048;

    /// <summary>Between icons, whose smaller copies would take in their neighbours: 16 pixels are one in the fourth.</summary>
    const int Gap = 16;

    const float Hairline = 0.8f;

    static readonly SKColor Outline = new(0x4A, 0x32, 0x2A);

    readonly List<BakedIcon> _icons = [];
    readonly Dictionary<BakedIcon, Rect> _parts = [];
    Texture? _texture;
    volatile bool _isPainting;
    int _painted;

    public float? PaintingProgress => _isPainting ? (float)Volatile.Read(ref _painted) / _icons.Count : null;

    /// <summary>Empty until it is painted.</summary>
    public Texture Texture
    {
        get
        {
            if (_texture is null) Arrange();
            return _texture!;
        }
    }

    public Rect PartOf(BakedIcon icon)
    {
        if (_texture is null) Arrange();
        return _parts.GetValueOrDefault(icon);
    }

    public void Add(BakedIcon icon)
    {
        _icons.Add(icon);
        _texture = null;
    }

    public void Remove(BakedIcon icon)
    {
        _icons.Remove(icon);
        _texture = null;
    }

    /// <summary>Beside the game, which shows the icons as soon as they are there.</summary>
    public void Paint(Cache cache)
    {
        var texture = Texture;
        (BakedIcon Icon, Rect Part)[] icons = [.. _icons.Select(icon => (icon, _parts[icon]))];
        _isPainting = true;
        Fill(texture, () => ReadOrPaint(icons, cache, texture.Width, texture.Height));
    }

    // A method of its own: the texture keeps the reader with all that it captured, and the pixels must not be among that.
    static void Fill(Texture texture, Func<byte[]> read)
    {
        byte[] pixels = [];
        Workers.Run(() => pixels = read(), failure =>
        {
            if (failure is null) texture.Replace(texture.Width, texture.Height, pixels, read);
            else Log.Exception(failure);
        });
    }

    byte[] ReadOrPaint((BakedIcon Icon, Rect Part)[] icons, Cache cache, int width, int height)
    {
        try
        {
            var recipes = icons.Select(each => $"{each.Icon.Name} {each.Part} {each.Icon.Recipe}").Append(ModelLibrary.Baker);
            var hash = SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', recipes)));
            var file = Convert.ToHexStringLower(hash)[..20] + ".sheet";
            // What is kept is there in a moment: nobody need wait for it.
            _isPainting = !cache.Has(file);
            if (cache.TryRead(file, out var kept) && kept.Length == width * height * 4) return kept;
            var pixels = PaintAll(icons, width, height);
            cache.Keep(file, pixels, replaces: "*.sheet");
            // This is a first start, which has time for the models without an icon too.
            if (Models.IsOpen) Models.Library.BakeAll();
            return pixels;
        }
        finally { _isPainting = false; }
    }

    byte[] PaintAll((BakedIcon Icon, Rect Part)[] icons, int width, int height)
    {
        var pixels = new byte[width * height * 4];
        _painted = 0;
        Parallel.ForEach(icons, each =>
        {
            using var painted = Painted(each.Icon);
            var source = painted.GetPixelSpan();
            for (var row = 0; row < painted.Height; row++)
                source.Slice(row * painted.RowBytes, painted.Width * 4)
                    .CopyTo(pixels.AsSpan((((int)each.Part.Y + row) * width + (int)each.Part.X) * 4));
            Interlocked.Increment(ref _painted);
        });
        return pixels;
    }

    void Arrange()
    {
        _parts.Clear();
        int x = 0, y = 0, row = 0;
        _icons.Sort((a, b) => a.Pixels != b.Pixels ? b.Pixels - a.Pixels : string.CompareOrdinal(a.Name, b.Name));
        foreach (var icon in _icons)
        {
            var cell = icon.Pixels + Gap;
            if (x + cell > Width || cell != row)
            {
                (x, y) = (0, y + row);
                row = cell;
            }
            _parts[icon] = new(x, y, icon.Pixels, icon.Pixels);
            x += cell;
        }
        _texture = new(Width, Math.Max(y + row, 1));
    }

    /// <summary>With a dark line all around, which keeps it readable on wood and on paper.</summary>
    public static SKBitmap Painted(BakedIcon icon)
    {
        var size = icon.Pixels;
        var line = icon.Line;
        using var plain = new SKBitmap(size, size, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(plain)) icon.Paint(canvas, line + 1);

        var texture = new SKBitmap(size, size, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var target = new SKCanvas(texture);
        using var dark = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(Outline, SKBlendMode.SrcIn) };
        if (icon.Thin > 0)
        {
            DrawAround(target, plain, Hairline, dark);
            dark.ImageFilter = SKImageFilter.CreateDilate(icon.Thin, icon.Thin, SKImageFilter.CreateErode(icon.Thin, icon.Thin));
        }
        DrawAround(target, plain, line, dark);
        target.DrawBitmap(plain, 0, 0, new SKSamplingOptions());
        return texture;
    }

    static void DrawAround(SKCanvas target, SKBitmap shape, float distance, SKPaint paint)
    {
        for (var i = 0; i < 16; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 16);
            target.DrawBitmap(shape, cos * distance, sin * distance, new SKSamplingOptions(SKFilterMode.Linear), paint);
        }
    }
}
