namespace WrackleGame;

/// <summary>What all items share.</summary>
public sealed class ItemSettings : Asset
{
    public struct TagsTooltip
    {
        [Authored] public Item.Tags Tags;
        [Authored] public TermRef Tooltip;
    }

    public struct TagsActivity
    {
        [Authored] public Item.Tags Tags;
        [Authored] public Activity Activity;
    }

    /// <summary>Every kind of the game, in the order in which panels show them.</summary>
    [Authored] public ItemProperties[] ItemProperties = [];
    [Authored] public Color DisabledColor = Color.White;
    [Authored] public Sprite? NoFuelItemSprite;
    [Authored] public TermRef NoFuelItemTooltip;
    [Authored] public TermRef WaitingForResourceTooltip;
    [Authored] public TermRef CategoryText;
    [Authored] public TermRef QualityText;
    [Authored] public TermRef WeightText;
    [Authored] public TermRef PollutionText;
    [Authored] public TermRef MadeInText;
    [Authored] public TermRef FoundInText;
    [Authored] public TermRef FreeText;
    [Authored] public TermRef LeftToFiresText;
    /// <summary>Stands in place of the name of a building that can't be built yet.</summary>
    [Authored] public TermRef NotResearchedText;
    [Authored] public TermRef MadeIntoText;
    [Authored] public TermRef BecomesText;
    [Authored] public TermRef ThrowText;
    [Authored] TagsTooltip[] _caloriesTooltips = [];
    /// <summary>The limit of a kind that has none of its own; -1 is no limit.</summary>
    [Authored] public int DefaultProductionLimit = -1;
    [Authored] public ItemProperties? EnergyItem;
    [Authored] TagsActivity[] _consumeActivities = [];
    [Authored] Activity _consumeActivityDefault = Activity.Eating;
    [Authored] ItemProperties[] _producerFuelItems = [];

    readonly Dictionary<Item.Tags, List<ItemProperties>> _taggedItemProperties = [];

    /// <summary>The settings of the running game.</summary>
    public static ItemSettings Current => GameSettings.Instance!.ItemSettings;

    /// <summary>The kinds that carry all of the tags. The list is shared: don't change it.</summary>
    public List<ItemProperties> ReturnItemPropertiesWithTag(Item.Tags tag)
    {
        if (!_taggedItemProperties.TryGetValue(tag, out var kinds))
            _taggedItemProperties[tag] = kinds = [.. ItemProperties.Where(kind => kind.HasAllTags(tag))];
        return kinds;
    }

    public List<ItemProperties> ReturnFoodItemProperties() => ReturnItemPropertiesWithTag(Item.Tags.Food);

    public bool ReturnIsFuelImporterItem(Item item) => _producerFuelItems.IndexOf(item.Properties) >= 0;

    public bool CanBeConsumed(Item item) => _consumeActivities.Any(entry => item.ContainsTagSet(entry.Tags));

    public Activity GetConsumeActivity(Item item)
    {
        foreach (var entry in _consumeActivities)
            if (item.ContainsTagSet(entry.Tags)) return entry.Activity;
        Log.Error($"No consume activity was found for Item.Tags: {item.Properties.Tags}. " +
            $"Returning consume activity default: {_consumeActivityDefault}", this);
        return _consumeActivityDefault;
    }

    public bool TryGetCaloriesTooltip(out TermRef tooltip, ItemProperties itemProperties)
    {
        tooltip = default;
        foreach (var entry in _caloriesTooltips)
        {
            if (!itemProperties.HasAnyTag(entry.Tags)) continue;
            if (entry.Tooltip.HasText) tooltip = entry.Tooltip;
            else Log.Error($"Tooltip for tags '{entry.Tags}' is NULL! Please update ItemSettings->Calories Tooltips", this);
            break;
        }
        return !tooltip.IsEmpty;
    }

    /// <summary>The colour behind a kind's icon: that of its type, or grey while it is lacking or refused.</summary>
    public Color ReturnSlotColor(ItemProperties? kind, bool enabled) =>
        enabled && kind is not null ? kind.ItemType.Color : DisabledColor;

    /// <summary>Sorts the worse kind first; one without quality ranks 0.</summary>
    public static int SortByQuality(ItemProperties lhs, ItemProperties rhs) =>
        (lhs.Quality?.Value ?? 0).CompareTo(rhs.Quality?.Value ?? 0);
}
