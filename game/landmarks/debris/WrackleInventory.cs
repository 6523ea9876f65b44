namespace WrackleGame;

/// <summary>The items that a piece of debris is made of. They can be taken, never added.</summary>
public sealed class WrackleInventory : InventoryBase
{
    [Authored] public int TransferAnimationCycles = 1;
    [Authored] public Activity Pickup = Activity.ItemTaking;
    [Authored] public Activity Dropoff = Activity.ItemDropping;

    CompositionInventory? _composition;
    bool _compositionUpdated;
    Target? _target;

    public CompositionInventory? Composition => _composition;

    /// <summary>Of all the kinds that the piece held at first.</summary>
    public Item.Tags Tags { get; private set; }

    /// <summary>After a frame in which its items changed, with the share that is left.</summary>
    public Signal<float> CompositionUpdatedEvent { get; } = new();

    public override InventoryType Type => InventoryType.Wrackle;

    [OnlyAlive] public override Target? Target => _target.OrNull();

    public override int AnimationCycles => TransferAnimationCycles;

    public override Activity PickupActivity => Pickup;

    public override Activity DropoffActivity => Dropoff;

    protected override void OnLateFrame()
    {
        if (!_compositionUpdated || CompositionUpdatedEvent.Count == 0) return;
        _compositionUpdated = false;
        CompositionUpdatedEvent.Raise(ReturnCompositionProgress());
    }

    public void Initialize(CompositionInventory composition)
    {
        Release();
        (_composition, _target) = (composition, Get<Target>());
        composition.UpdatedEvent.Add(OnCompositionUpdated);
        foreach (var item in composition.ReturnAllItems())
        {
            item.SetInventory(this, SubInventoryType.Composition);
            Tags |= item.Properties.Tags;
        }
    }

    /// <summary>The object is about to stand for another piece: the items that are left no longer lie in it.</summary>
    public void Release()
    {
        if (_composition is null) return;
        _composition.UpdatedEvent.Remove(OnCompositionUpdated);
        foreach (var item in _composition.ReturnAllItems()) item.Inventory = null;
        (_composition, _compositionUpdated, Tags) = (null, false, Item.Tags.None);
    }

    public override Item? TakeItem(Item item)
    {
        if (_composition?.TakeItem(item)?.ReturnSubItem() is not { } taken) return null;
        ItemEvent.Dispatch(GameEventType.WrackleItemSalvage, taken);
        return taken;
    }

    public override bool AddItem(Item item, SubInventoryType subInventory = SubInventoryType.Storage) =>
        throw new NotSupportedException("Items can't be added to a Wrackle Inventory!");

    /// <summary>The live list: don't change it.</summary>
    public List<Item> ReturnAllItems() =>
        _composition?.ReturnAllItems() ?? throw new NotSupportedException($"'{Name}' has no composition.");

    /// <summary>Appends those whose kind has all the tags.</summary>
    public void ReturnItemsWithTags(Item.Tags tags, List<Item> listToPopulate, bool includeReserved) =>
        _composition?.ReturnItemsWithTags(tags, listToPopulate, includeReserved);

    public void Count(InventoryAuditor auditor)
    {
        if (_composition is not null) auditor.CountInventory(_composition);
    }

    public float ReturnCompositionProgress() => _composition?.ReturnProgress() ?? 0;

    void OnCompositionUpdated(float progress) => _compositionUpdated = true;
}
