namespace WrackleGame;

/// <summary>A kind's name and category, where it comes from and, for food and drink, how good and how filling it is.</summary>
public sealed class ItemTooltip : Tooltip
{
    [Authored] TermRef _fallbackTooltip;
    [Authored("item")] ItemProperties? _properties;

    public ItemProperties? ItemProperties => _properties;

    /// <summary>What the kind is being made into.</summary>
    public ItemProperties? Product { get; set; }

    /// <summary>What a press on the cell does, or what its sign says.</summary>
    public TermRef Note { get; set; }

    public void Initialize(ItemProperties? properties) => (_properties, LocalizedText) = (properties, _fallbackTooltip);

    public void Initialize(TermRef tooltip) => (_properties, LocalizedText) = (null, tooltip);

    protected override string ParsedText()
    {
        var name = _properties?.LocalizedName ?? (LocalizedText.HasText ? LocalizedText.Text : LocalizedText.Term);
        if (string.IsNullOrEmpty(name)) return "";
        var text = $"<style=\"Tooltip Name\">{name}</style>";
        if (_properties is not { } kind) return text + NoteLine();

        text += $"<line-height=80%>\n{kind.ReturnCategory()}</line-height>";
        if (kind.Quality is not null) text += "\n" + kind.ReturnQuality();
        if (kind.HasAnyTag(Item.Tags.Food | Item.Tags.Drink)) text += "\n" + kind.ReturnPollution();
        if (ItemSettings.Current.TryGetCaloriesTooltip(out var calories, kind))
            text += "\n" + calories.Text.Replace("%CALORIES%", $"{MathF.Round(kind.Calories)}",
                StringComparison.OrdinalIgnoreCase);
        text += DescribeFree(kind) + ItemSources.Of(kind).Describe();
        if (Get<InventoryPanelItemSlot>() is { CanThrow: true }) text += "\n" + ItemSettings.Current.ThrowText.Text;
        if (Product is { } product)
            text += "\n" + ItemSettings.Current.BecomesText.Text
                .Replace("%ITEM%", product.LocalizedName, StringComparison.Ordinal);
        return text + NoteLine();

        string NoteLine() => Note.HasText ? "\n" + Note.Text : "";
    }

    /// <summary>How much is free of what the town has, when not everybody may take all of it.</summary>
    static string DescribeFree(ItemProperties kind)
    {
        if (Community.PlayerCommunity is not { } town) return "";
        // The stores' bar counts them too.
        var taken = town.Inventory.ReturnReservedCount(kind) + town.Inventory.CountOnTheWay(kind);
        var leftToFires = ResourceManager.CountLeftToFires(kind);
        return (taken > 0 ? Line(ItemSettings.Current.FreeText, ResourceManager.CountAvailableItems(kind)) : "")
            + (leftToFires > 0 ? Line(ItemSettings.Current.LeftToFiresText, leftToFires) : "");

        static string Line(TermRef text, int count) =>
            "\n" + text.Text.Replace("%COUNT%", $"{count}", StringComparison.Ordinal);
    }
}
