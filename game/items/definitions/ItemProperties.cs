using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A kind of item.</summary>
public class ItemProperties : PersistentProperties, ISurvivalGuideIdentifiable, IChecked
{
    /// <summary>The cells of every table that is indexed by <see cref="Id"/>.</summary>
    public const int COUNT = 192;

    [Authored, Limit(0, COUNT - 1)] int _id = -1;
    [Authored("type")] public ItemType ItemType = null!;
    /// <summary>How it looks afloat and in flight.</summary>
    [Authored("floating")] public WrackleProperties? WrackleProperties;
    [Authored("icon")] public Sprite? InventorySprite;
    /// <summary>Filters neither list nor refuse it.</summary>
    [Authored] public bool ExcludeFromItemFilter;
    [Authored] public float NutritionalValue;
    [Authored] public ItemQuality? Quality;
    [Authored("name")] TermRef _localizedName;
    [Authored] string _fallbackName = "";
    [Authored("description")] TermRef _localizedDescription;
    [Authored] string _fallbackDescription = "";
    [Authored] public int StackLimit = 10;
    /// <summary>How it looks on a shelf and in a drifter's arms.</summary>
    [Authored("stored")] public StorageVisual? StorageVisualPrefab;
    [Authored] public Item.Tags Tags;
    [Authored] public float Weight = 1;
    [Authored] public float Calories;
    [Authored] public int ConsumptionPollution;
    [Authored] public float SalvagePollution;
    /// <summary>
    /// For what floats everywhere and would crowd everything else out of the stores: the limit that it has from the start, and at
    /// which buoys and gulls leave it in the sea. -1 for all other kinds.
    /// </summary>
    [Authored] public int SeaLimit = -1;
    /// <summary>
    /// The limit that it has from the start: small, to leave room for food, but enough for the dearest building. -1 for the
    /// common one.
    /// </summary>
    [Authored] public int ProductionLimit = -1;
    /// <summary>Stands for a family of kinds, of which the provider picks one when an item is salvaged.</summary>
    [Authored] public bool IsSuperItem;
    [Authored] SubItemPropertiesProviderBase? _subItemProvider;

    (string Whole, string Name, string? NutritionalValue)? _splitName;

    public override Types Type => Types.ItemProperties;

    public int Id => _id;

    public string LocalizedName => _localizedName.GetOrDefault(_fallbackName);

    public string LocalizedNameTerm => _localizedName.Term.GetOrDefault(_fallbackName);
    public TermRef NameTerm => _localizedName;

    public string LocalizedDescription => _localizedDescription.GetOrDefault(_fallbackDescription);

    public string SurvivalGuideIdentifier => "item-" + Name.ToLowerInvariant();

    public bool IsQuestItem => HasAnyTag(Item.Tags.Quest);

    public bool IsLiquid => HasAnyTag(Item.Tags.Liquid);

    public bool HasAnyTag(Item.Tags tags) => (Tags & tags) != 0;

    /// <summary>True for no tags.</summary>
    public bool HasAllTags(Item.Tags tags) => (Tags & tags) == tags;

    public IEnumerable<string> FindFaults()
    {
        if (!StorageVisualPrefab.Exists() || WrackleProperties is null)
            yield return "an item needs its looks, 'stored' and 'floating'; see content/items/looks.yaml";
        if (Tags == 0) yield return "an item needs 'tags', by which stores take it";
    }

    /// <summary>A name of exactly two lines holds the nutritional value in its second.</summary>
    public void ReturnNameAndNutritionalValue(out string name, out string? nutritionalValue)
    {
        var whole = LocalizedName;
        if (_splitName?.Whole != whole)
        {
            var lines = whole.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
            _splitName = lines is [var first, var second] ? (whole, first, second) : (whole, whole, null);
        }
        (_, name, nutritionalValue) = _splitName.Value;
    }

    [OnlyAlive]
    public VisualPrefab? ReturnVisualPrefab(out int index)
    {
        index = 0;
        if (WrackleProperties is not null) return WrackleProperties.ReturnRandomVisualPrefab(out index);
        Log.Error($"ItemProperties.WrackleProperties is null for '{Name}'!", this);
        return null;
    }

    public bool TryReturnSubItemProperties([NotNullWhen(true)] out ItemProperties? subItemProperties, Item? item = null)
    {
        subItemProperties = null;
        return IsSuperItem && _subItemProvider is { } provider
            && provider.TryReturnSubItemProperties(out subItemProperties, item);
    }

    /// <summary>Adds the kinds it may turn out to be, then itself.</summary>
    public void ReturnAllSubItemProperties(List<ItemProperties> list)
    {
        if (IsSuperItem) _subItemProvider?.ReturnAllSubItemProperties(list);
        list.AddUnique(this);
    }

    public string ReturnTooltip() => ReturnTooltip(new(LocalizedName));

    public string ReturnTooltip(TermRef localizedName)
    {
        var name = localizedName.HasText ? localizedName.Text : localizedName.Term;
        return $"<style=\"Tooltip Name\">{name}</style><line-height=120%>\n{ReturnCategory()}</line-height>{ReturnStats()}";
    }

    public string ReturnCategory()
    {
        var color = System.Buffers.Binary.BinaryPrimitives.ReverseEndianness(ItemType.LabelColor.Pack());
        var category = Fill(ItemSettings.Current.CategoryText, "%CATEGORY%", ItemType.Name.Text);
        return $"<i><b><color=#{color:X8}>{category}</color></b></i>";
    }

    public string ReturnStats()
    {
        var quality = ReturnQuality();
        if (!HasAllTags(Item.Tags.Food | Item.Tags.Drink) || ConsumptionPollution == 0) return quality;
        return string.IsNullOrWhiteSpace(quality) ? ReturnPollution() : $"{quality}\n{ReturnPollution()}";
    }

    /// <summary>The line of a tooltip; empty for a kind without quality.</summary>
    public string ReturnQuality() =>
        Quality is null ? "" : Fill(ItemSettings.Current.QualityText, "%QUALITY%", Quality.Name.Text);

    public string ReturnPollution() => Fill(ItemSettings.Current.PollutionText, "%POLLUTION%", $"{ConsumptionPollution}");

    static string Fill(TermRef template, string marker, string value) =>
        template.Text.Replace(marker, value, StringComparison.OrdinalIgnoreCase);
}
