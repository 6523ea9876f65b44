namespace Keel;

/// <summary>
/// Pixels to paint with: premultiplied red, green, blue, alpha, a byte each, the upper row first. Whoever draws it keeps its own
/// copy and renews that when <see cref="Version"/> has changed.
/// </summary>
public class Texture
{
    public Texture(int width, int height, byte[]? pixels = null)
    {
        if (pixels is not null && pixels.Length != width * height * 4)
            throw new ArgumentException($"{width} x {height} pixels need {width * height * 4} bytes, not {pixels.Length}",
                nameof(pixels));
        (Width, Height, Pixels) = (width, height, pixels);
    }

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>None for what a camera draws into.</summary>
    public byte[]? Pixels { get; private set; }

    public int Version { get; private set; }

    /// <summary>The pixels were changed, or are new ones of another size.</summary>
    public void Replace(int width, int height, byte[]? pixels)
    {
        (Width, Height, Pixels) = (width, height, pixels);
        Version++;
    }
}
