namespace WrackleGame;

public static class ItemHelper
{
    const int MostNames = 2;

    /// <summary>For a line that has room for a few names only.</summary>
    public static string ListNames(IEnumerable<ItemProperties> kinds) => ListNames(kinds.Select(kind => kind.LocalizedName));

    /// <inheritdoc cref="ListNames(IEnumerable{ItemProperties})"/>
    public static string ListNames(IEnumerable<string> names)
    {
        var unique = names.Distinct().ToList();
        return string.Join(", ", unique.Take(MostNames)) + (unique.Count > MostNames ? "…" : "");
    }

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
