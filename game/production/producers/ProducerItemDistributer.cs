namespace WrackleGame;

/// <summary>A producer's stove: it orders fuel, and turns what arrives into energy for the batches to draw on.</summary>
public sealed class ProducerItemDistributer(Producer producer, ItemProperties energyItem)
{
    /// <summary>Rounding errors of this size don't cost another log.</summary>
    public const float Tolerance = 0.01f;

    public ItemProperties EnergyItem => energyItem;

    /// <summary>The energy that the stove holds, in the fuel's calories.</summary>
    public float StoredEnergy { get; private set; }

    /// <summary>Reserves all of the fuel or none.</summary>
    public bool TryReserveFuel(int amount, out List<Item> fuel)
    {
        var isReserved = ResourceManager.TryReserveClosestItems(producer.Buildable, energyItem, amount, out var reserved);
        fuel = reserved ?? [];
        return isReserved;
    }

    public int CountFuel(float energy) => Math.Max(1, (int)MathF.Ceiling((energy - Tolerance) / energyItem.Calories));

    public void Burn(float energy) => StoredEnergy = Math.Max(0, StoredEnergy - energy);

    public void OnInventoryUpdated()
    {
        var inventory = producer.Buildable.Inventory;
        using var delivered = ListPool<Item>.Get();
        foreach (var item in inventory.ReturnAllItems(SubInventoryType.Import, delivered))
            if (producer.Energy!.GetFuelEnergy(item) is > 0 and var energy && inventory.TryTakeItem(item, out _))
                StoredEnergy += energy;
    }

    public void Restore(ProducerPersistentData record) =>
        StoredEnergy = Array.FindLast(record.Consumables, fuel => fuel.Is(energyItem))?.Stored ?? StoredEnergy;
}
