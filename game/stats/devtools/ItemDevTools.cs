/*
 * Builds a clickable icon for each item kind and spawns or removes the typed number of items. An
 * icon's SpawnEvent leads to SpawnItems, which repeats SpawnItem or RemoveItem until the amount is
 * reached or one attempt fails. Spawning tries the selected storage and falls back on the town's
 * available storage; removal has no such fallback.
 */
namespace WrackleGame;

/// <summary>
/// One icon for each kind: a click puts such items into the selected store, or any; a negative amount takes them out.
/// </summary>
public sealed class ItemDevTools : Component
{
    [Authored] Transform _spawnItemsParent = null!;
    [Authored] ItemSpawnIcon _spawnIconPrefab = null!;
    [Authored] InputField _amountField = null!;
    [Authored] int _spawnAmount = 1;

    [OnlyAlive] static Storage? SelectedStorage => Selector.ReturnSelectedObjectComponent<Storage>(ObjectType.Buildable).OrNull();

    protected override void OnCreated()
    {
        _amountField.SetTextWithoutNotify($"{_spawnAmount}");
        _amountField.EditEnded.Add(SetSpawnAmount);
        foreach (var kind in ItemSettings.Current.ItemProperties)
        {
            var icon = _spawnIconPrefab.Instantiate(_spawnItemsParent);
            icon.Initialize(kind);
            icon.SpawnEvent.Add(SpawnItems);
        }
    }

    public void SetSpawnAmount(string amount)
    {
        // A failed read still writes 0 to _spawnAmount, as TryParse does, so clicks do nothing
        // until a valid number is entered.
        if (!TypedNumbers.TryRead(amount, out _spawnAmount))
            Log.Error($"Could not set spawn amount of {amount} as that is not an integer.", this);
    }

    public void SpawnItems(ItemProperties properties)
    {
        // The sign chooses the loop: 3 runs the first three times, -2 runs the second twice, and 0
        // runs neither.
        for (var i = 0; i < _spawnAmount && SpawnItem(properties); i++) { }
        for (var i = 0; i > _spawnAmount && RemoveItem(properties); i--) { }
    }

    public static bool SpawnItem(ItemProperties properties)
    {
        if (SelectedStorage is { } selected)
        {
            var item = new Item(properties);
            if (selected.Inventory.FitsInInventory(item)) return selected.Inventory.AddItem(item);
            Log.Warning($"Could not spawn {properties.Name} to the selected storage. Attempting to spawn to another storage...");
        }
        return Community.PlayerCommunity?.SpawnItemToAvailableStorage(properties) == true;
    }

    public static bool RemoveItem(ItemProperties properties)
    {
        var partition = properties.IsLiquid ? SubInventoryType.Liquid : SubInventoryType.Storage;
        // A selected storage is the only one searched, even if it lacks the item.
        List<Storage> stores = SelectedStorage is { } selected ? [selected] : Community.PlayerCommunity?.Storages ?? [];
        // Exists stops at the first store that gives up an item, so one call takes out one at
        // most.
        return stores.Exists(store =>
            store.ReturnItem(properties, partition) is not null && store.Inventory.RemoveItem(properties, partition) is not null);
    }
}
