namespace WrackleGame;

/// <summary>Orders items by how far they lie from a place, on the water plane.</summary>
public sealed class ItemDistanceComparer(Vector3 position) : IComparer<Item>
{
    public int Compare(Item? x, Item? y) => ReturnSquaredDistance(position, x!).CompareTo(ReturnSquaredDistance(position, y!));

    /// <summary>A round from the start that always goes on to the nearest item left.</summary>
    public static void SortByShortestDistance(Vector3 start, List<Item> items)
    {
        for (var place = 0; place < items.Count; place++)
        {
            var nearest = place;
            for (var i = place + 1; i < items.Count; i++)
                if (ReturnSquaredDistance(start, items[i]) < ReturnSquaredDistance(start, items[nearest])) nearest = i;
            var item = items[nearest];
            items.RemoveAt(nearest);
            items.Insert(place, item);
            if (item.Owner.Exists()) start = item.Owner.Transform.Position;
        }
    }

    static float ReturnSquaredDistance(Vector3 from, Item item) =>
        item.Owner.Exists() ? from.DistanceToLeveledSquared(item.Owner.Transform.Position) : float.MaxValue;
}
