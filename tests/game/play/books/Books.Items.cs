using WrackleGame;

namespace Wrackle.Tests;

// Where every item lies, and who has a claim on it.
sealed partial class Books
{
    [Audit]
    public static IEnumerable<string> EveryItemLiesInOneInventory()
    {
        var seen = new HashSet<Item>();
        foreach (var inventory in Inventories)
            foreach (var partition in inventory.SubInventories)
            {
                var (items, place) = (partition.ReturnAllItems(), $"{inventory.Name}.{partition.Type}");
                if (items.Count != partition.Count)
                    yield return $"{place} counts {partition.Count} items and holds {items.Count}";
                if (items.Count(item => !item.IsReserved) != partition.ReturnItemCount())
                    yield return $"{place} has filed a reservation wrongly";
                foreach (var item in items)
                {
                    if (!seen.Add(item)) yield return $"The {item} in {place} lies elsewhere too";
                    if (item.Inventory != inventory || item.SubInventory != partition.Type)
                        yield return $"The {item} in {place} believes it is in {item.Inventory}.{item.SubInventory}";
                }
            }
    }

    [Audit]
    public static IEnumerable<string> NoClaimIsHeldForNobody()
    {
        foreach (var inventory in Inventories)
            foreach (var partition in inventory.SubInventories)
            {
                var place = $"{inventory.Name}.{partition.Type}";
                foreach (var item in partition.ReturnAllItems())
                {
                    if (item.Project is { IsFinished: true })
                        yield return $"The {item} in {place} belongs to the ended {item.Project}";
                    if (item.Project is { IsFinished: false } project && !IsSomebodys(project))
                        yield return $"The {item} in {place} is kept for the forgotten {project}";
                    if (item.IsReserved && !Community.ReturnIsProjectItem(item))
                        yield return $"The {item} in {place} is reserved for nobody";
                    if (item.MoveToInventory.Exists() && !item.TryGetMoveToSubInventoryType(out _))
                        yield return $"The {item} in {place} is bound for {item.MoveToInventory.Name}, which doesn't expect it";
                }
                foreach (var item in partition.IncomingItems)
                {
                    if (item.MoveToInventory != inventory) yield return $"{place} expects a {item} that is bound elsewhere";
                    if (!IsWanted(item)) yield return $"{place} keeps room for a {item} that nobody will bring";
                }
            }

        static bool IsSomebodys(Project project) => project.QueuedIn is not null || project.Assignments.Count > 0
            || Community.Agents.Exists(drifter => drifter.Vitals.Any(need => need.Project == project));

        static bool IsWanted(Item item) => Community.ReturnIsProjectItem(item) || item.InventoryType == InventoryType.Agent;
    }

    [Audit]
    public static IEnumerable<string> TheTownCountsWhatItsProvidersHold()
    {
        foreach (var inventory in Inventories) inventory.LateUpdate();
        var providers = Community.Inventory.ResourceProviders;
        foreach (var gone in providers.Where(provider => !provider.Inventory.Exists()))
            yield return $"{gone.Inventory.Name} no longer exists and still offers its items";
        foreach (var twice in providers.CountBy(provider => provider.SubInventory).Where(count => count.Value > 1))
            yield return $"A {twice.Key.Type} partition is offered twice";
        foreach (var kind in ItemSettings.Current.ItemProperties)
        {
            var held = providers.Sum(
                provider => provider.SubInventory.ReturnAllItems().Count(item => item.Properties == kind && !item.IsReserved));
            var counted = Community.Inventory.ReturnCount(kind);
            if (counted != held) yield return $"The town counts {counted} {kind} and has {held}";
        }
    }

    [Audit]
    public static IEnumerable<string> NoDebrisIsHeldForNobody() =>
        from piece in GameManager.WorldManager!.WrackleInWorld
        from item in piece.Inventory.ReturnAllItems()
        where item.Inventory != piece.Inventory || item.Project is { IsFinished: true }
        select $"The {item} in {piece.Name} believes it is in {item.Inventory} and belongs to {item.Project}";

    [Audit]
    public static IEnumerable<string> EveryBuoyHasItsWork() =>
        from marker in Community.Markers
        where marker.Project is not { IsCommunityProject: true }
        select $"{marker.Name} has no work in the town's queue";
}
