using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// One unit of an item kind, in at most one inventory. Three independent claims can lie on it: somebody will pick it up
/// (<see cref="IsReserved"/>), room waits for it elsewhere (<see cref="MoveToInventory"/>), a <see cref="Project"/> owns it.
/// </summary>
public sealed partial class Item : IPersistentReference
{
    Item? _subItem;

    public Item(ItemProperties properties)
    {
        Properties = properties;
        if (properties is null)
        {
            Log.Error("No item properties set.");
            return;
        }
        properties.ReturnVisualPrefab(out var index);
        VisualPrefabIndex = index;
    }

    /// <summary>Only tells the item where it lies; the inventory's contents don't change.</summary>
    public Item(ItemProperties properties, InventoryBase? inventory, SubInventoryType subInventory) : this(properties) =>
        SetInventory(inventory, subInventory);

    public ItemProperties Properties { get; }

    /// <summary>The inventory that accepted the item last; taking it out doesn't clear this.</summary>
    public InventoryBase? Inventory { get; set; }

    public SubInventoryType SubInventory { get; private set; }

    public InventoryType InventoryType { get; private set; }

    public SceneObject? Owner { get; private set; }

    public int VisualPrefabIndex { get; set; }

    public bool IsSalvageAble { get; set; } = true;

    public bool IsReserved { get; private set; }

    public Inventory? MoveToInventory { get; set; }

    public Project? Project { get; set; }

    public int PersistentIndex { get; set; } = -1;

    /// <summary>Raised before <see cref="IsReserved"/> is set.</summary>
    public Signal<Item> OnReserved { get; } = new();

    /// <summary>Raised before <see cref="IsReserved"/> is cleared.</summary>
    public Signal<Item> OnReservationCanceled { get; } = new();

    public bool IsQuestItem => Properties.IsQuestItem;

    public bool IsAvailable() => !IsReserved && Project is null;

    public bool ContainsTagSet(Tags tagSet) => ContainsTagSet(Properties.Tags, tagSet);

    /// <summary>Whether the two sets share a tag.</summary>
    public static bool ContainsTagSet(Tags tagSetA, Tags tagSetB) => (tagSetA & tagSetB) != 0;

    public static int SortByQuality(Item lhs, Item rhs) => ItemSettings.SortByQuality(lhs.Properties, rhs.Properties);

    public void SetInventory(InventoryBase? inventory, SubInventoryType subInventory)
    {
        if (inventory.Exists())
            (Inventory, SubInventory, InventoryType, Owner) = (inventory, subInventory, inventory.Type, inventory.SceneObject);
        // Debris that is out of sight has a composition but no object.
        else if (subInventory == SubInventoryType.Composition) SubInventory = subInventory;
        else Log.Error("Owner is null!");
    }

    public bool Reserve()
    {
        if (IsReserved) return false;
        OnReserved.Raise(this);
        IsReserved = true;
        return true;
    }

    public bool CancelReservation()
    {
        if (!IsReserved) return false;
        OnReservationCanceled.Raise(this);
        IsReserved = false;
        return true;
    }

    public bool UnreserveMoveToInventory()
    {
        var wasExpected = MoveToInventory.Exists();
        MoveToInventory.OrNull()?.UnreserveIncomingItem(this);
        MoveToInventory = null;
        return wasExpected;
    }

    public bool TryGetMoveToSubInventoryType(out SubInventoryType subInventoryType)
    {
        subInventoryType = SubInventoryType.Storage;
        return MoveToInventory.Exists()
            && MoveToInventory.TryGetIncomingItemReservedSubInventoryType(out subInventoryType, this);
    }

    public bool TakeFromInventory()
    {
        if (!Inventory.Exists()) return false;
        if (Properties.IsSuperItem)
            throw new NotSupportedException($"Item.TakeFromInventory is not supported for super item " +
                $"'{Properties.LocalizedName}', use TryTakeFromInventory instead.");
        return Inventory.TakeItem(this) == this;
    }

    /// <summary>For a super item the inventory may hand out its sub item instead.</summary>
    public bool TryTakeFromInventory([NotNullWhen(true)] out Item? takenItem)
    {
        takenItem = Inventory.Exists() ? Inventory.TakeItem(this) : null;
        return takenItem is not null;
    }

    /// <summary>Parts with it for good: it is paid, poured out or thrown overboard.</summary>
    public bool GiveUp()
    {
        if (!TryTakeFromInventory(out var taken)) return false;
        ItemEvent.Dispatch(GameEventType.ItemGivenUp, taken);
        return true;
    }

    /// <summary>What a super item turns out to be, decided once; any other item is itself.</summary>
    public Item ReturnSubItem()
    {
        if (_subItem is null && Properties.TryReturnSubItemProperties(out var subKind, this)) _subItem = new(subKind);
        return _subItem ?? this;
    }

    public override string ToString() => Properties?.Name ?? nameof(Item);
}
