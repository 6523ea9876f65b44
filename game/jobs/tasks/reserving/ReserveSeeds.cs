using System.Collections;

namespace WrackleGame;

/// <summary>Takes on a load of what the town's plants and crops are waiting for.</summary>
public sealed class ReserveSeeds : TaskBase
{
    public override TaskType Type => TaskType.ReserverSeeds;

    public override ProjectBlocker ReturnBlockers(Project project)
    {
        using var seeds = ReturnItemsToHaul();
        return seeds.Count == 0 ? ProjectBlocker.SharableEmptyItemList : ProjectBlocker.None;
    }

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        using var seeds = ReturnItemsToHaul();
        if (seeds.Count == 0) _assignment.Stop(ProjectFlags.Cancelled);
        foreach (var seed in seeds)
            if (!_assignment.AddItemToHaul(seed, SubInventoryType.Composition)) yield break;
    }

    static ListPool<Item>.List ReturnItemsToHaul()
    {
        var seeds = ListPool<Item>.Get();
        foreach (var buildable in Community.PlayerCommunity!.Buildables)
        {
            if (!buildable.TryReturnBuildableExtendable<DecorationSlots>(out var slots)) continue;
            if (SingleConstructionPreviewStrategy.IsParked(buildable)) continue;
            for (var i = 0; i < slots.Decorations.Count; i++) PopulateDecorationItemsToHaul(slots.Decorations[i], seeds);
        }
        return seeds;
    }

    static void PopulateDecorationItemsToHaul(Decoration decoration, List<Item> itemsToHaul)
    {
        if (decoration.Inventory.HasIncomingItems(SubInventoryType.Composition))
            itemsToHaul.AddRangeWhere(decoration.Inventory.ReturnIncomingItems(SubInventoryType.Composition)!,
                item => item.Project is null);
    }
}
