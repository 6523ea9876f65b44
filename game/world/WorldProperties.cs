namespace WrackleGame;

/// <summary>How the world is made.</summary>
public sealed class WorldProperties : Asset
{
    /// <summary>The world of a new game for which none was chosen.</summary>
    [Authored] public TileProperties DefaultTileProperties = null!;
    [Authored] public WorldRegionProperties[] RegionProperties = [];

    /// <summary>Each piece of a road is one of these, lying along its x axis.</summary>
    [Authored] public DrownedScenery[] Roads = [];

    public WorldRegionProperties? ReturnRegionProperties(WorldRegionType region) =>
        Array.Find(RegionProperties, properties => properties.Region == region);
}

/// <summary>How a kind of region is shown.</summary>
public sealed class WorldRegionProperties
{
    [Authored] public WorldRegionType Region;
    [Authored] public TermRef Name;
    [Authored] public Color MapColor = Color.White;
    /// <summary>The chart draws smog and hatching over it, in place of waves.</summary>
    [Authored] public bool IsMurky;
}
