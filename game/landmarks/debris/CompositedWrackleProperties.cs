namespace WrackleGame;

/// <summary>A bundle: one piece of debris that is made of several items.</summary>
public sealed class CompositedWrackleProperties : WrackleProperties
{
    [Authored] public TermRef LocalizedName;
    [Authored] public TermRef LocalizedDescription;
    [Authored] CountedItemProperty[] _composition = [];

    public CountedItemProperty[] Composition => _composition;

    /// <summary>The share of a whole bundle that the counted items would make.</summary>
    public float ReturnCompositionMatch(IEnumerable<CountedItemProperty> countedItems)
    {
        var total = CountedItemProperty.ReturnTotalAmount(_composition);
        return total < 1 ? 0 : (float)CountedItemProperty.ReturnTotalAmount(ReturnShareOf(countedItems)) / total;
    }

    /// <summary>What one bundle can hold of the counted items.</summary>
    public CountedItemProperty[] ReturnShareOf(IEnumerable<CountedItemProperty> countedItems) =>
    [
        .. from wanted in _composition
        from counted in countedItems
        where counted.ItemProperties == wanted.ItemProperties && counted.Amount > 0
        select new CountedItemProperty(wanted.ItemProperties, Math.Min(wanted.Amount, counted.Amount)),
    ];

    /// <summary>Whether one of its items, floating alone, has that look.</summary>
    public bool Contains(WrackleProperties wrackleProperties) =>
        Array.Exists(_composition, counted => counted.ItemProperties.WrackleProperties == wrackleProperties);
}
