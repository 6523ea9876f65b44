using WrackleGame;

namespace Wrackle.Tests;

/// <summary>One stage of the way in which the automatic player goes through the game.</summary>
/// <param name="Learns">Nodes of the tech tree, in order.</param>
/// <param name="Builds">In order; one that is named twice is built twice.</param>
/// <param name="Menu">What the kitchen makes.</param>
sealed record Plan(string[] Learns, string[] Builds, string[] Menu)
{
    /// <summary>The first days: something to drink and eat, and a roof.</summary>
    public static readonly Plan Adrift = new(
        Learns: ["angling", "dew_nets"],
        Builds:
        [
            "salt_boiler", "kitchen", "workshop", "shelter", "shelter", "research_station", "fishing_hut", "crate_stack",
            "dew_catcher",
        ],
        Menu: ["steam_mussels", "grill_herring", "grill_bream"]);

    /// <summary>What the town has neither built nor begun.</summary>
    public List<BuildableProperties> StillToPlace(Community town)
    {
        var missing = Builds.Select(Assets.Get<BuildableProperties>).ToList();
        foreach (var building in town.Buildables) missing.Remove(building.Properties);
        return missing;
    }

    public TechTreeNode? NextToLearn() => Learns.Select(Assets.Get<TechTreeNode>).FirstOrDefault(node => !node.IsUnlocked());

    public bool IsFulfilled(Community town) =>
        NextToLearn() is null && StillToPlace(town).Count == 0 && !town.Buildables.Exists(site => site.IsInConstruction());
}
