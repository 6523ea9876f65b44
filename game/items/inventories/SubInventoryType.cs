namespace WrackleGame;

/// <summary>The partitions of an inventory. Saves store the numbers.</summary>
public enum SubInventoryType
{
    Storage = 0,
    /// <summary>Materials that wait at a site to be built in.</summary>
    Resources = 1,
    /// <summary>What the owner is made of.</summary>
    Composition = 2,
    Import = 3,
    Export = 4,
    Liquid = 6,
    Modules = 7,
}
