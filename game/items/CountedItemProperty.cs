/*
 * Pairs an item kind with an amount and recycles such pairs through a stack: Get takes one from it
 * or creates one, and Repool wipes it and puts it back.
 */
using System.Runtime.CompilerServices;

namespace WrackleGame;

/// <summary>An amount of a kind, as in a cost or a recipe. Content writes it as "planks 4".</summary>
public sealed class CountedItemProperty
{
    static readonly PerProcess<Stack<CountedItemProperty>> Pool = new(() => []);

    [Authored] public ItemProperties ItemProperties = null!;
    [Authored] public int Amount = 1;

    /// <summary>How many of them the reservation in progress has found.</summary>
    public int ReservedAmount;

    public CountedItemProperty() { }

    public CountedItemProperty(ItemProperties properties, int amount) => (ItemProperties, Amount) = (properties, amount);

    /// <summary>
    /// ReservedAmount isn't copied and starts at 0.
    /// </summary>
    public CountedItemProperty(CountedItemProperty other) : this(other.ItemProperties, other.Amount) { }

    public static CountedItemProperty Get(ItemProperties properties, int amount)
    {
        // ReservedAmount isn't set here: it is 0 in a new object, and Repool zeroes it before
        // pooling.
        var counted = Pool.Value.TryPop(out var free) ? free : new();
        (counted.ItemProperties, counted.Amount) = (properties, amount);
        return counted;
    }

    /// <summary>
    /// The caller must drop its reference, as a later Get may hand out this same object.
    /// </summary>
    public void Repool()
    {
        (ItemProperties, Amount, ReservedAmount) = (null!, 0, 0);
        Pool.Value.Push(this);
    }

    public static int ReturnTotalAmount(IEnumerable<CountedItemProperty> countedItems) =>
        countedItems.Sum(counted => counted.Amount);

    public bool ContainsTag(Item.Tags tag) => ItemProperties.HasAnyTag(tag);

    public bool IsNullOrEmpty() => ItemProperties is null || Amount < 1;

    /// <summary>
    /// An amount of 0 returns before the kind is read, so a wiped object gives an empty text. Other
    /// results start with a space, ready to follow other words.
    /// </summary>
    public string ReturnLocalizedString() => Amount == 0 ? "" : $" {Amount} x {ItemProperties.LocalizedName}";

    public override bool Equals(object? other) =>
        other is CountedItemProperty counted && counted.Amount == Amount && counted.ItemProperties == ItemProperties;

    // By identity, since kind and amount change.
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public override string ToString() => $"{ItemProperties} {Amount}";
}
