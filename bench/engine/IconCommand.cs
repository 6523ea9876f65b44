/*
 * Bakes the game's content, takes the sprite of the raft and writes it in six sizes into one ICO
 * file. Such a file has a head, then an entry for each image with its length and offset, then the
 * images themselves, here as PNG. The output path is relative, so the command has to run from the
 * folder that contains desktop.
 */
using SkiaSharp;
using WrackleDesktop;

namespace Wrackle.Bench;

/// <summary>Makes the program's icon anew, of the picture that the game has painted of the town's raft.</summary>
static class IconCommand
{
    const int HeadLength = 6, EntryLength = 16;

    static readonly int[] Sizes = [256, 64, 48, 32, 24, 16];

    public static int Run()
    {
        var exitCode = GameContent.Bake(Folders.Find(null).Cache);
        var raft = Assets.Get<ModelIcon>("town_heart");
        using var file = new BinaryWriter(File.Create("desktop/wrackle.ico"));
        file.Write([0, 0, 1, 0, (byte)Sizes.Length, 0]);
        // Everything is encoded before the first entry is written, because the entries state the
        // lengths.
        byte[][] images = [.. Sizes.Select(size => Scale(raft, size))];
        // The first image begins after the head and all entries: 6 + 6 * 16 = 102 bytes. Each
        // later one begins where the one before it ends.
        var start = HeadLength + Sizes.Length * EntryLength;
        foreach (var (size, image) in Sizes.Zip(images))
        {
            // A side of 256 is written as 0. Then: no palette, one plane, 32 bits.
            file.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]);
            file.Write(image.Length);
            file.Write(start);
            start += image.Length;
        }
        foreach (var image in images) file.Write(image);
        // The icon is written whatever Bake returned; its code only becomes the exit code.
        return exitCode;
    }

    static byte[] Scale(Sprite sprite, int size)
    {
        var (sheet, part) = (sprite.Texture, sprite.Part);
        using var icons = SKImage.FromPixelCopy(new(sheet.Width, sheet.Height, SKColorType.Rgba8888), sheet.Pixels);
        using var icon = icons.Subset(SKRectI.Create((int)part.X, (int)part.Y, (int)part.Width, (int)part.Height));
        using var scaled = new SKBitmap(size, size);
        using var canvas = new SKCanvas(scaled);
        // Mipmaps average the picture when it shrinks a lot; linear filtering alone would skip
        // pixels.
        canvas.DrawImage(icon, SKRect.Create(size, size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return scaled.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }
}
