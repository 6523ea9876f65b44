namespace Wrackle.Tests;

public sealed class CacheTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("wrackle-cache").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void What_cannot_be_read_is_missing_and_the_rest_comes_back()
    {
        var cache = new Cache(_folder);
        cache.Keep("plank", [1, 2, 3], replaces: "plank*");
        Assert.True(cache.TryRead("plank", out var bytes));
        Assert.Equal([1, 2, 3], bytes);

        var file = Path.Combine(_folder, "plank");
        using (File.Open(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Assert.False(cache.TryRead("plank", out _));
        var whole = File.ReadAllBytes(file);
        byte[][] damaged =
            [[], [9, 9, 9, 9], whole[..^1], [.. whole[..^4], 2, 0, 0, 0], [.. whole[..^8], 0, 0, 0, 0, 3, 0, 0, 0]];
        foreach (var damage in damaged)
        {
            File.WriteAllBytes(file, damage);
            Assert.False(cache.TryRead("plank", out _));
        }
    }
}
