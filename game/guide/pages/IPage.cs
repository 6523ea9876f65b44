namespace WrackleGame;

/// <summary>Something that an index lists: a page of the guide, a quest, or a category of either.</summary>
public interface IPage : IComparable<IPage>
{
    string? ID { get; }

    /// <summary>In the current language.</summary>
    string Name { get; }
    Sprite? Icon { get; }

    /// <summary>The text by which pages sort.</summary>
    string? CompareString { get; }

    void SetIndex(PageIndex index) { }

    int IComparable<IPage>.CompareTo(IPage? other) => string.CompareOrdinal(CompareString, other?.CompareString);
}

public interface ICategoryPage
{
    IReadOnlyList<IPage> SubPages { get; }
}
