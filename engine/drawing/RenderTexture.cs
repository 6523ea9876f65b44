using System.IO.Compression;

namespace Keel;

/// <summary>A texture that a camera paints: a portrait, a preview. It stays as it is while no camera aims at it.</summary>
/// <param name="isStill">Painted seldom: its pixels are read back, so it scales down well and outlives the card's copy.</param>
public sealed class RenderTexture(int width, int height, bool isStill = false)
    : Texture(width, height, isStill ? new byte[width * height * 4] : null)
{
    public bool IsStill => isStill;

    public bool IsReleased { get; private set; }

    /// <summary>What was read back. It stays packed, since nobody asks for it before the card's copy is lost.</summary>
    public void Keep(byte[] pixels)
    {
        var packed = new byte[BrotliEncoder.GetMaxCompressedLength(pixels.Length)];
        BrotliEncoder.TryCompress(pixels, packed, out var length, quality: 1, window: 18);
        Array.Resize(ref packed, length);
        var size = pixels.Length;
        Replace(Width, Height, pixels, () =>
        {
            var unpacked = new byte[size];
            BrotliDecoder.TryDecompress(packed, unpacked, out _);
            return unpacked;
        });
    }

    /// <summary>Gives the memory back; the target can't be painted afterwards.</summary>
    public void Release() => IsReleased = true;
}
