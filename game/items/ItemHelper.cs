namespace WrackleGame;

public static class ItemHelper
{
    /// <summary>The first item of each kind, in a borrowed list.</summary>
    public static ListPool<Item>.List ReturnUniqueItems(List<Item> items)
    {
        var unique = ListPool<Item>.Get();
        Span<bool> seen = stackalloc bool[ItemProperties.COUNT];
        foreach (var item in items)
        {
            if (!seen[item.Properties.Id]) unique.Add(item);
            seen[item.Properties.Id] = true;
        }
        return unique;
    }
}
