namespace Wrackle.Tests;

public sealed class IconTests : HeadlessTest
{
    readonly string _cache = Directory.CreateTempSubdirectory("icons").FullName;

    public IconTests() => App.CacheFolder = _cache;

    public override void Dispose()
    {
        Directory.Delete(_cache, true);
        base.Dispose();
    }

    [Fact]
    public void Icons_share_a_sheet_and_each_has_its_own_part()
    {
        Content.LoadText("""
            GlyphIcon square: { path: "M100 100h312v312h-312z" }
            GlyphIcon bar: { path: "M0 200h512v112h-512z" }
            """);
        var (square, bar) = (Assets.Get<Sprite>("square"), Assets.Get<Sprite>("bar"));
        Assert.Same(square.Texture, bar.Texture);
        Assert.False(square.Part.Grow(8).Overlaps(bar.Part.Grow(8)), "nor do their smaller copies meet");

        Icons.Paint();
        Game.Step();

        Assert.Equal(255u, Pixel(square, 0.5f, 0.5f) >> 24);
        Assert.Equal(0xFFFFFFFF, Pixel(square, 0.5f, 0.3f));
        Assert.Equal(0u, Pixel(bar, 0.5f, 0.3f));
        Assert.True(Color.Unpack(Pixel(square, 0.5f, 0.205f)) is { A: 1, G: < 0.4f }, "a dark line runs round it");
    }

    [Fact]
    public void A_changed_icon_is_painted_anew()
    {
        Content.LoadText("""GlyphIcon sign: { path: "M0 0h512v512h-512z" }""");
        Icons.Paint();
        Game.Step();
        var full = Pixel(Assets.Get<Sprite>("sign"), 0.5f, 0.9f);

        Assets.UnloadAll();
        Content.LoadText("""GlyphIcon sign: { path: "M0 0h512v256h-512z" }""");
        Icons.Paint();
        Game.Step();

        Assert.Equal(0xFFFFFFFF, full);
        Assert.Equal(0u, Pixel(Assets.Get<Sprite>("sign"), 0.5f, 0.9f));
    }

    static uint Pixel(Sprite sprite, float x, float y)
    {
        var at = ((int)(sprite.Part.Y + y * sprite.Part.Height) * sprite.Texture.Width
            + (int)(sprite.Part.X + x * sprite.Part.Width)) * 4;
        return BitConverter.ToUInt32(sprite.Texture.Pixels!, at);
    }
}
