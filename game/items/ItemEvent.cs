/*
 * Carries item news to listeners. GetInstance sets the item, kind and amount of an event, and the
 * Dispatch overloads send it at once. DispatchItemsProduced fills ProducedItems as well before it
 * sends.
 */
namespace WrackleGame;

/// <summary>Something happened to an item, to an amount of a kind, or to several kinds.</summary>
public sealed class ItemEvent : GenericGameEvent<ItemEvent>
{
    public Item? Item { get; private set; }

    /// <summary>None only for <see cref="GameEventType.ItemsProduced"/>.</summary>
    public ItemProperties? ItemProperties { get; private set; }

    public List<ItemProperties> ProducedItems { get; } = [];

    public int Amount { get; private set; }

    public static ItemEvent GetInstance(GameEventType eventType, Item? item, ItemProperties? properties, int amount)
    {
        // All three values are set on each call, nulls included; an item's own kind wins over the
        // properties passed.
        var instance = ReturnInstance(eventType);
        (instance.Item, instance.ItemProperties, instance.Amount) = (item, item?.Properties ?? properties, amount);
        return instance;
    }

    public static void Dispatch(GameEventType eventType, Item item) => GetInstance(eventType, item, null, 1).Dispatch();

    public static void Dispatch(GameEventType eventType, ItemProperties properties) =>
        GetInstance(eventType, null, properties, 1).Dispatch();

    public static void Dispatch(GameEventType eventType, CountedItemProperty countedItem) =>
        GetInstance(eventType, null, countedItem.ItemProperties, countedItem.Amount).Dispatch();

    public static void DispatchItemsProduced(IEnumerable<Item> items)
    {
        var produced = GetInstance(GameEventType.ItemsProduced, null, null, 1);
        // Three items of one kind add a single entry, and Amount stays 1.
        foreach (var item in items) produced.ProducedItems.AddUnique(item.Properties);
        produced.Dispatch();
        // Emptied as soon as Dispatch returns, so a listener that needs the kinds later must copy
        // them.
        produced.ProducedItems.Clear();
    }
}
