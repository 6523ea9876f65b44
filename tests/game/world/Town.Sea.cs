namespace Wrackle.Tests;

public sealed partial class Town
{
    /// <summary>Content for a world "test_sea" of one region and nothing in it.</summary>
    public static string SeaOf(string region, string pollution) => $$"""
        TileProperties test_sea:
          gameMode: Narrative
          tileGenerator: layout_only
          startSubTileGenerators: [test_tile]
          fallbackWorldTileProvider: more_open_water
        VoronoiData test_tile:
          { randomSiteCount: 1, regions: [{ region: {{region}}, pollutionLevel: {{pollution}}, anchors: [0 0] }] }
        """;
}
