/*
 * Checks the frame around a save file: it returns the world unchanged, refuses content that swells
 * beyond reason, and answers damage with one kind of exception. Reading takes two calls, Open on a
 * stream and then UnpackWorld on the bytes, and either may be the one that finds the fault.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class SaveFrameTests
{
    [Fact]
    public void Any_change_in_a_file_is_found_and_nothing_else_comes_out()
    {
        // The square stays below 400 million and fits an int; the cast keeps the lowest byte. The
        // first 18 values are 0 and later ones change ever faster, so the data is neither uniform
        // nor random.
        var world = Enumerable.Range(0, 20_000).Select(i => (byte)(i * i / 300)).ToArray();
        var file = SaveFrame.Pack([1, 2, 3], world);
        Assert.Equal(world, SaveFrame.Open(new MemoryStream(file)).UnpackWorld(file));

        // Made to fill the memory: far too much comes out of so little.
        var swollen = SaveFrame.Pack([1, 2, 3], new byte[20 << 20]);
        // Twenty megabytes of zeros are refused by Open alone, before any unpacking.
        Assert.Throws<SaveUnreadableException>(() => SaveFrame.Open(new MemoryStream(swollen)));

        var dice = new Dice(7);
        for (var copy = 0; copy < 1000; copy++)
        {
            // About one copy in four is cut short, possibly to nothing; the others keep their
            // length.
            var damaged = dice.Range(0, 4) == 0 ? file[..dice.Range(0, file.Length)] : [.. file];
            for (var hits = dice.Range(1, 5); hits > 0 && damaged.Length > 0; hits--)
                damaged[dice.Range(0, damaged.Length)] ^= (byte)dice.Range(1, 256);
            // Each hit changes its byte, but two on the same place can cancel out. Such a copy
            // equals the file and has to be passed over.
            if (damaged.AsSpan().SequenceEqual(file)) continue;
            Assert.Throws<SaveUnreadableException>(() => SaveFrame.Open(new MemoryStream(damaged)).UnpackWorld(damaged));
        }
    }
}
