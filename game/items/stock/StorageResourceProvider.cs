namespace WrackleGame;

/// <summary>A working store: all of it counts as the town's stock, but haulers take only what its filter refuses.</summary>
public sealed class StorageResourceProvider(Storage storage, SubInventoryType type)
    : ResourceProvider(storage.Buildable, type, AssignmentType.Hauling)
{
    // Every idle drifter asks every store, so the answer is kept between changes.
    bool _hasItemsToExport;

    protected override bool MayOffer => !Locked && _hasItemsToExport;

    public override void Register()
    {
        base.Register();
        storage.Filter.OnUpdated.AddOnce(Refresh);
        Refresh();
    }

    public override void Unregister()
    {
        base.Unregister();
        storage.Filter.OnUpdated.Remove(Refresh);
    }

    public override void OnInventoryUpdate()
    {
        base.OnInventoryUpdate();
        Refresh();
    }

    public bool HasItemsToExport()
    {
        foreach (var slot in SubInventory.Slots)
            if (Offers(slot)) return true;
        return false;
    }

    public override int GetAssignmentPriority(Agent agent, int haulingPriority) => haulingPriority;

    public override float ReturnPriority() => MayOffer ? 1 : 0;

    // A refused item that no other store takes simply stays.
    public override void UpdateBlocked() { }

    protected override bool Offers(IInventorySlot slot) => base.Offers(slot) && !storage.AcceptsItem(slot.ItemProperties);

    void Refresh() => _hasItemsToExport = HasItemsToExport();
}
