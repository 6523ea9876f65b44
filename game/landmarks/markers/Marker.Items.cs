namespace WrackleGame;

// What floats in the buoy's circle, and which of it drifters are sent for.
public partial class Marker
{
    /// <summary>Looked for only when the circle has changed; their items are counted in every frame.</summary>
    public List<Wrackle> WrackleInRadius { get; } = [];

    /// <summary>Pieces that nobody finds a way to, until the ways change.</summary>
    readonly HashSet<SceneObject> _barred = [];

    /// <summary>All that a buoy of this kind can take, reserved or not.</summary>
    public List<Item> AllowedItemsInRadius { get; } = [];

    /// <summary>Those of them that the player wants and a drifter can get to.</summary>
    public List<Item> SalvageableItemsInRadius { get; } = [];
    public List<ItemProperties> ItemTypesInRange { get; } = [];

    /// <summary>Those of them that the town has its limit of, so that nobody sets out for more.</summary>
    public List<ItemProperties> ItemTypesAtLimit { get; } = [];
    public Dictionary<ItemProperties, bool> ItemFilter { get; } = [];
    public IEnumerable<ItemProperties> WaitingKinds => SalvageableItemsInRadius.Where(IsFree).Select(item => item.Properties);

    /// <summary>All that floats here is switched off, or the town has enough of it.</summary>
    public bool IsResting { get; private set; }

    public Signal UpdatedAllowedItemPropertiesEvent { get; } = new();
    public Signal UpdatedItemsInRadius { get; } = new();

    /// <summary>Kinds that it can't take any more are ignored; new ones stay switched on.</summary>
    public void RestoreItemFilter(IEnumerable<KeyValuePair<ItemProperties, bool>> switches)
    {
        foreach (var (kind, isOn) in switches)
            if (ItemFilter.ContainsKey(kind)) ItemFilter[kind] = isOn;
        UpdatedAllowedItemPropertiesEvent.Raise();
    }

    public void ToggleItemFilter(ItemProperties itemProperties)
    {
        if (!ItemFilter.TryGetValue(itemProperties, out var isOn)) return;
        ItemFilter[itemProperties] = !isOn;
        UpdatedAllowedItemPropertiesEvent.Raise();
    }

    public bool ReturnIsItemFilterToggled(ItemProperties itemProperties) => ItemFilter.GetValueOrDefault(itemProperties);

    /// <summary>Each search starts at the last find, so that a load lies close together.</summary>
    public void PopulateItemsToHaul(ProjectAssignment assignment)
    {
        var position = assignment.Agent.Transform.Position;
        while (ReturnClosestSalvageableItem(position) is { } item && assignment.AddItemToHaul(item, SubInventoryType.Storage))
            position = item.Owner!.Transform.Position;
    }

    public int PopulateItemList(Itemlist itemList)
    {
        var slots = 0;
        foreach (var item in SalvageableItemsInRadius)
            if (itemList.TryAddUniqueItemSlot(slots, item.Properties)) slots++;
        return slots;
    }

    public ProjectBlocker ReturnProjectBlockers(Project project)
    {
        UpdateSalvageableItemsInRadius();
        var reserved = 0;
        foreach (var item in SalvageableItemsInRadius)
        {
            if (item.IsReserved) reserved++;
            else if (IsFree(item) && ReturnItemHasStorageSpace(item)) return ProjectBlocker.None;
        }
        if (SalvageableItemsInRadius.Count == 0 && _barred.Count > 0) return ProjectBlocker.NoWay;
        return reserved < SalvageableItemsInRadius.Count ? ProjectBlocker.StorageSpace : ProjectBlocker.SharableEmptyItemList;
    }

    public void ReportBarred(Item item)
    {
        if (!item.Owner.Exists()) return;
        _barred.Add(item.Owner);
        UpdateSalvageableItemsInRadius();
    }

    public bool ReturnIsSalvageableItem(Item item) => SalvageableItemsInRadius.Contains(item);

    /// <summary>A swimmer whose arms are full of what no store takes would set out for nothing, again and again.</summary>
    public bool ReturnHasSalvageableItems(Project project, Agent agent) =>
        this is not SwimmingMarker || !agent.Inventory.ReturnIsFull(SubInventoryType.Storage);

    public bool ReturnIsSalvaged() => AllowedItemsInRadius.Count == 0;

    public float ReturnSalvageItemExperience(Item item) => 0;

    protected virtual bool ReturnItemHasStorageSpace(Item item) => true;

    static bool IsFree(Item item) => item.IsAvailable() && item.InventoryType == InventoryType.Wrackle;

    void InitializeAllowedItemProperties()
    {
        foreach (var kind in ItemSettings.Current.ItemProperties)
            if (kind.HasAllTags(MarkerCursorProperties.AllowedItemTags)) ItemFilter[kind] = true;
    }

    void UpdateWrackleInRadius()
    {
        _barred.Clear();
        WrackleInRadius.Clear();
        MarkerCursorProperties.FindWrackle(Transform.Position, Radius, WrackleInRadius);
        UpdateSalvageableItemsInRadius();
    }

    void UpdateSalvageableItemsInRadius()
    {
        AllowedItemsInRadius.Clear();
        SalvageableItemsInRadius.Clear();
        ItemTypesInRange.Clear();
        ItemTypesAtLimit.Clear();
        WrackleInRadius.RemoveAll(static piece => !piece.Exists() || piece.Pooled);
        for (var i = WrackleInRadius.Count - 1; i >= 0; i--)
            WrackleInRadius[i].Inventory.ReturnItemsWithTags(MarkerCursorProperties.AllowedItemTags, AllowedItemsInRadius, true);
        foreach (var item in AllowedItemsInRadius)
        {
            var kind = item.Properties;
            if (ItemTypesInRange.AddUnique(kind) && GameManager.ResourceManager!.IsLeftInTheSea(kind)) ItemTypesAtLimit.Add(kind);
            // Whoever is on the way to a piece still fetches it.
            var isWanted = ReturnIsItemFilterToggled(kind) && (item.IsReserved || !ItemTypesAtLimit.Contains(kind));
            if (isWanted && !_barred.Contains(item.Owner!)) SalvageableItemsInRadius.Add(item);
        }
        UpdateIsResting();
        UpdatedItemsInRadius.Raise();
    }

    void UpdateIsResting()
    {
        var isResting = AllowedItemsInRadius.Count > 0 && SalvageableItemsInRadius.Count == 0 && _barred.Count == 0;
        if (isResting == IsResting) return;
        IsResting = isResting;
        UpdateSign();
    }

    Item? ReturnClosestSalvageableItem(Vector3 position)
    {
        Item? closest = null;
        var least = float.MaxValue;
        foreach (var item in SalvageableItemsInRadius)
        {
            if (!IsFree(item) || !item.Owner.Exists()) continue;
            var distance = position.DistanceToLeveledSquared(item.Owner.Transform.Position);
            // The last one that was taken on may have filled the limit.
            var isWanted = distance < least && !GameManager.ResourceManager!.IsLeftInTheSea(item.Properties);
            if (isWanted && ReturnItemHasStorageSpace(item)) (closest, least) = (item, distance);
        }
        return closest;
    }
}
