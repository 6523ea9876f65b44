namespace Keel;

/// <summary>
/// Pixels to paint with: premultiplied red, green, blue, alpha, a byte each, the upper row first. Whoever draws it keeps its own
/// copy and renews that when <see cref="Version"/> has changed.
/// </summary>
public class Texture
{
    byte[]? _pixels;
    Func<byte[]>? _readAgain;

    public Texture(int width, int height, byte[]? pixels = null)
    {
        if (pixels is not null && pixels.Length != width * height * 4)
            throw new ArgumentException($"{width} x {height} pixels need {width * height * 4} bytes, not {pixels.Length}",
                nameof(pixels));
        (Width, Height, _pixels) = (width, height, pixels);
    }

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>None for what a camera draws into.</summary>
    public byte[]? Pixels => _pixels ??= _readAgain?.Invoke();

    public int Version { get; private set; }

    /// <summary>The pixels were changed, or are new ones of another size.</summary>
    /// <param name="readAgain">With this the pixels needn't be kept; see <see cref="ReleasePixels"/>.</param>
    public void Replace(int width, int height, byte[]? pixels, Func<byte[]>? readAgain = null)
    {
        (Width, Height, _pixels, _readAgain) = (width, height, pixels, readAgain);
        Version++;
    }

    /// <summary>For whoever has made his copy: pixels that can be read again are let go until they are asked for.</summary>
    public void ReleasePixels()
    {
        if (_readAgain is not null) _pixels = null;
    }
}
