using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Takes on a load of what waits to go to the stores, from the buildings that this drifter cares for most.</summary>
public sealed class ReserveResourceProviderItemsToHaul : TaskBase
{
    public override TaskType Type => TaskType.ReserveResourceProviderItemsToHaul;

    // Idle drifters call out for want of room, which they must not do in a town where simply nothing waits.
    public override ProjectBlocker ReturnBlockers(Project project)
    {
        var stock = Community.PlayerCommunity!.Inventory;
        if (stock.ReturnHasResourceProviderWithExportableItems()) return ProjectBlocker.None;
        return stock.AreStoresFull() ? ProjectBlocker.StorageSpace : ProjectBlocker.SharableEmptyItemList;
    }

    public override bool TryReturnAgentPriority(out int priority, Project project, Agent agent, int weight)
    {
        priority = 0;
        var found = false;
        using var providers = ReturnRankedProviders(agent, fullerFirst: false);
        foreach (var provider in providers)
            if (provider.Priority > priority && provider.HasExportableItems()) (priority, found) = (provider.Priority, true);
        return found;
    }

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        using var providers = ReturnRankedProviders(agent, fullerFirst: true);
        // Of equal providers, the one that registered last.
        providers.Reverse();
        var hauling = ReturnHaulingPriority(agent);
        var ranked = providers.Where(provider => provider.GetAssignmentPriority(agent, hauling) > 0)
            .OrderByDescending(IsAwaited).ThenByDescending(provider => provider.Priority);
        foreach (var provider in ranked)
        {
            while (provider.TryReturnFirstExportableItem(out var item)
                && agent.Community!.ReserveIncomingItems(item, SubInventoryType.Storage))
            {
                if (_assignment.AddItemToHaul(item, SubInventoryType.Storage)) continue;
                item.UnreserveMoveToInventory();
                yield break;
            }
        }
    }

    public static int ReturnHaulingPriority(Agent agent) =>
        TryReturnAssignment(out var duty, agent, AssignmentType.Hauling) ? duty.PriorityWeight + duty.OrderWeightSeconday : 0;

    // A boat goes out again only with an empty hold, and a building is upgraded or salvaged only once nothing is left in it.
    // While the stores are full, others would take each place that falls free.
    static bool IsAwaited(ResourceProvider provider) =>
        provider.Inventory.Type == InventoryType.Boat || provider.IsWindingDown;

    static bool TryReturnAssignment([NotNullWhen(true)] out Assignment? assignment, Agent agent, AssignmentType assignmentType) =>
        agent.TryReturnAssignment(out assignment, assignmentType) && assignment.Priority != AssignmentPriority.None;

    static ListPool<ResourceProvider>.List ReturnRankedProviders(Agent agent, bool fullerFirst)
    {
        var hauling = ReturnHaulingPriority(agent);
        var providers = ListPool<ResourceProvider>.Get();
        agent.Community!.Inventory.PopulateResourceProviders(providers);
        foreach (var provider in providers)
        {
            if (fullerFirst) provider.UpdatePriorityWithCapacity(agent, hauling);
            else provider.UpdatePriority(agent, hauling);
        }
        return providers;
    }
}
