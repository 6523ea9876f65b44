/*
 * Unpacks a colour, red in the lowest byte, into an antialiased paint that the caller disposes.
 */
using SkiaSharp;

namespace Keel;

static class IconPaint
{
    public static SKPaint Of(Color color)
    {
        var bytes = color.Pack();
        return new()
        {
            Color = new((byte)bytes, (byte)(bytes >> 8), (byte)(bytes >> 16), (byte)(bytes >> 24)),
            IsAntialias = true,
        };
    }
}
