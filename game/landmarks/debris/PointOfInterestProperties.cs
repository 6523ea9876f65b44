namespace WrackleGame;

/// <summary>
/// A kind of patch of debris: how far it spreads, and how many single pieces and bundles of which kinds it draws.
/// </summary>
public sealed class PointOfInterestProperties : PersistentProperties
{
    [Authored] TermRef _title;
    [Authored] public float Radius = 5;

    /// <summary>No piece lies nearer to its middle.</summary>
    [Authored] public float ClearRadius;
    [Authored] public bool UseGaussianDistribution = true;

    [Authored] bool _includeAllGuaranteedComposites;
    [Authored] bool _randomCompositeAmount;
    [Authored] int _minimumCompositeCount, _maximumCompositeCount = 10, _fixedCompositeCount = 1;
    [Authored] List<WeightedCompositeProperty> _compositedWrackle = [];

    [Authored] bool _includeAllGuaranteedItems;
    [Authored] bool _randomItemAmount = true;
    [Authored] int _minimumItemCount, _maximumItemCount = 10, _fixedItemCount = 1;
    [Authored] List<WeightedItemProperty> _wrackleItems = [];

    /// <summary>Stands for it on the chart.</summary>
    [Authored] public VisualPrefab? MapVisualPrefab;
    /// <summary>In place of the chart's usual piece for a patch.</summary>
    [Authored] public WorldMapWrackle? MapPrefab;
    [Authored] int _mapVisualCount;
    [Authored] float _mapVisualMinimumScale = 0.35f;
    [Authored] Sprite? _bearingIcon;
    [Authored] public Sprite? DebugIcon;

    public override Types Type => Types.PointOfInterestProperties;
    public TermRef Title => _title;

    /// <summary>With so many pieces it has its full size on the chart.</summary>
    public int MapVisualCount => _mapVisualCount;
    public float MapVisualMinimumScale => _mapVisualMinimumScale;
    public Sprite? BearingIcon => _bearingIcon;

    /// <summary>Whatever the dice say, it holds no other kind.</summary>
    public IEnumerable<ItemProperties> PossibleKinds => _wrackleItems.Select(entry => entry.ItemProperties).Concat(
        _compositedWrackle.SelectMany(entry => entry.CompositedWrackleProperties.Composition)
            .Select(part => part.ItemProperties));

    /// <summary>A new draw of the single pieces, in a borrowed list.</summary>
    public ListPool<ItemProperties>.List ReturnItems()
    {
        var count = _randomItemAmount ? Dice.Shared.Range(_minimumItemCount, _maximumItemCount + 1) : _fixedItemCount;
        using var drawn = WeightedItem.ReturnItems(_wrackleItems, count, _includeAllGuaranteedItems);
        return ListPool<ItemProperties>.Get(
            drawn.Where(static entry => !entry.ExcludeFromRespawning).Select(static entry => entry.ItemProperties));
    }

    /// <summary>A new draw of the bundles, in a borrowed list.</summary>
    public ListPool<CompositedWrackleProperties>.List ReturnCompositedWrackle()
    {
        var count = _randomCompositeAmount
            ? Dice.Shared.Range(_minimumCompositeCount, _maximumCompositeCount + 1)
            : _fixedCompositeCount;
        using var drawn = WeightedItem.ReturnItems(_compositedWrackle, count, _includeAllGuaranteedComposites);
        return ListPool<CompositedWrackleProperties>.Get(drawn.Select(static entry => entry.CompositedWrackleProperties));
    }

    /// <summary>Every kind of bundle that it can draw, in a borrowed list.</summary>
    public ListPool<CompositedWrackleProperties>.List ReturnAllCompositedWrackleProperties()
    {
        var kinds = ListPool<CompositedWrackleProperties>.Get();
        foreach (var entry in _compositedWrackle) kinds.AddUnique(entry.CompositedWrackleProperties);
        return kinds;
    }

    public int ReturnMaximumPiecesCount() => (_randomCompositeAmount ? _maximumCompositeCount : _fixedCompositeCount)
        + (_randomItemAmount ? _maximumItemCount : _fixedItemCount);
}
