using WrackleGame;

namespace Wrackle.Tests;

/// <summary>What a careless player would never earn.</summary>
sealed class Windfall : Adviser
{
    const int Handful = 12;

    /// <summary>
    /// Something to live on, the price of one building and one more thing learnt, as far as the stores take them.
    /// </summary>
    public static void Drop(Dice dice)
    {
        Store(Kind("water"), 2 * People - Stock("water"));
        Store(Kind("tinned_food"), 2 * People - Stock("tinned_food"));
        foreach (var cost in dice.Pick(Assets.All<BuildableProperties>().Where(kind => kind.IsUnlocked()))!.RequiredResources)
            Store(cost.ItemProperties, Math.Max(Handful, cost.Amount) - Stock(cost.ItemProperties));
        GameSettings.Instance!.TechTree.Nodes.FirstOrDefault(node => !node.IsUnlocked() && dice.OneIn(3))?.Unlock();
    }

    static void Store(ItemProperties kind, int amount)
    {
        foreach (var store in All<Storage>())
            for (; amount > 0 && store.FitsItem(new(kind)); amount--) store.Inventory.AddItem(new(kind));
    }
}
