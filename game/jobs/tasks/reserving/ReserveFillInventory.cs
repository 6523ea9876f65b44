using System.Collections;

namespace WrackleGame;

/// <summary>Takes on as many of the project's items as the drifter can carry.</summary>
public sealed class ReserveFillInventory : TaskBase
{
    public enum SortingMethod { None = 0, Range = 1, VessaNavMeshPath = 2 }

    [Authored] SortingMethod _sortingMethod;

    public override TaskType Type => TaskType.ReserveFillInventory;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        foreach (var item in ReturnSortedGeneralItems(agent, project, _sortingMethod))
            if (!_assignment.AddGeneralItemToHaul(item, SubInventoryType.Storage)) yield break;
    }

    public static List<Item> ReturnSortedGeneralItems(Agent agent, Project project, SortingMethod method)
    {
        List<Item> items = [.. project.GeneralItems];
        if (method == SortingMethod.Range) ItemDistanceComparer.SortByShortestDistance(agent.Transform.Position, items);
        if (method == SortingMethod.VessaNavMeshPath) SortedItemsByDistanceFromMooringpoint(agent, project, items);
        return items;
    }

    /// <summary>Heap by heap, by the walk from where the drifter lands; of two that are equally far, the later first.</summary>
    public static void SortedItemsByDistanceFromMooringpoint(Agent agent, Project project, List<Item> items)
    {
        var landmark = project.NavigationTarget!;
        var landing = landmark.ReturnReservedMooringPoint(agent).OrNull() ?? landmark.ReturnClosestMooringPoint(agent);
        if (!landing.Exists()) return;
        List<Item> sorted =
        [
            .. items.GroupBy(item => item.Inventory!).Reverse()
                .OrderBy(heap => PathfindingHelper.ReturnVessaNavMeshPathDistance(landing.EmbarkTarget, heap.Key.Target!))
                .SelectMany(heap => heap),
        ];
        items.Clear();
        items.AddRange(sorted);
    }
}
