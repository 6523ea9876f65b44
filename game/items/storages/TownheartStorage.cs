namespace WrackleGame;

/// <summary>The town's first store, with a tank beside its hold. Its filter needs Drink among its tags, but not Liquid.</summary>
public sealed class TownheartStorage : Storage
{
    [Authored] int _liquidCapacity;
    [Authored] Item.Tags _liquidTags = Item.Tags.Liquid | Item.Tags.Drink;

    SubInventory? _liquidInventory;

    public override int LiquidCapacity => _liquidCapacity;

    public override void Initialize(Buildable buildable, bool restored)
    {
        Initialize(buildable, SubInventoryType.Storage, toggleItemFilters: true);
        _liquidInventory = AddCompartment(SubInventoryType.Liquid, _liquidCapacity);
        Construction.Townheart = buildable.ReturnExtendable<Construction>();
    }

    public override bool AcceptsItem(ItemProperties itemProperties) =>
        itemProperties.ExcludeFromItemFilter || base.AcceptsItem(itemProperties);

    protected override SubInventory? SidePartition(Item.Tags tags) =>
        Item.ContainsTagSet(tags, _liquidTags) ? _liquidInventory : null;
}
