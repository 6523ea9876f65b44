using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Who owns an inventory.</summary>
public enum InventoryType { Agent = 0, Boat = 1, Wrackle = 2, Construction = 3, Storage = 4, Producer = 5, Decoration = 6 }

/// <summary>What an item needs of whatever holds it: an <see cref="Inventory"/> or a piece of debris.</summary>
public abstract class InventoryBase : SceneBehaviour
{
    public abstract InventoryType Type { get; }

    /// <summary>Where drifters go to reach it.</summary>
    [OnlyAlive] public abstract Target? Target { get; }

    /// <summary>How often the hand-over animation plays for one item.</summary>
    public abstract int AnimationCycles { get; }

    public abstract Activity PickupActivity { get; }

    public abstract Activity DropoffActivity { get; }

    /// <summary>What was handed out: the item, another that stands for it, or none.</summary>
    public abstract Item? TakeItem(Item item);

    public abstract bool AddItem(Item item, SubInventoryType subInventory = SubInventoryType.Storage);

    public bool TryTakeItem(Item item, [NotNullWhen(true)] out Item? takenItem) => (takenItem = TakeItem(item)) is not null;
}
