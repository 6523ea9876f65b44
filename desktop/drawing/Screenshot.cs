using Silk.NET.OpenGL;
using SkiaSharp;

namespace WrackleDesktop;

static class Screenshot
{
    /// <summary>What the window is about to show, as a PNG file.</summary>
    public static unsafe void Save(GL gl, string file)
    {
        var (width, height) = ((int)Screen.Size.X, (int)Screen.Size.Y);
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var pixels = new byte[width * height * 4];
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, 0);
        fixed (byte* first = pixels)
            gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, first);
        var rows = bitmap.GetPixelSpan();
        var row = width * 4;
        // OpenGL starts at the bottom.
        fixed (byte* to = rows)
            for (var y = 0; y < height; y++) pixels.AsSpan((height - 1 - y) * row, row).CopyTo(new Span<byte>(to + y * row, row));

        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var stream = File.Create(file);
        bitmap.Encode(stream, SKEncodedImageFormat.Png, 100);
    }
}
