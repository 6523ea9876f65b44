using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// Where a producer's energy comes from: the grid, if the building has a connector, or else fuel that haulers bring.
/// </summary>
public sealed class ProducerEnergy : Component, IEnergyGridConsumer
{
    ProducerItemDistributer? _producerItemDistributer;

    public Producer Producer { get; private set; } = null!;
    public EnergyGridConnector? Connector { get; private set; }
    public EnergyGrid? EnergyGrid => Connector.OrNull()?.EnergyGrid;
    public bool UsesElectricity { get; private set; }

    public bool BurnsFuel => _producerItemDistributer is not null && DoStovesBurnFuel;

    /// <summary>Whether stoves order and burn fuel. On the easier difficulty they do neither.</summary>
    public static bool DoStovesBurnFuel =>
        GameManager.Instance?.RunSettings.ProducerBalancing == ProducerBalancing.Calories;

    /// <summary>The share of the work that the grid has the energy for.</summary>
    public float Supply => UsesElectricity ? EnergyGrid?.GridEfficiency ?? 0 : 1;

    public float StoredEnergy => _producerItemDistributer?.StoredEnergy ?? 0;
    public Sprite? EnergyItemSprite => _producerItemDistributer?.EnergyItem.InventorySprite;
    public float CurrentEnergyConsumption => Producer.ReturnCurrentEnergyConsumption();
    public float EnergyRequirement => Producer.ReturnCurrentEnergyRequirement();

    public PlaceableAlertProperties NoEnergyMalfunction => UsesElectricity
        ? BuildableSettings.Current.ErrorNoEnergyProperties
        : BuildableSettings.Current.ErrorNoFirewoodProperties;

    float EnergyCost => Producer.Properties.EnergyCost;

    public void Initialize(Producer producer)
    {
        Producer = producer;
        Connector = Get<EnergyGridConnector>();
        UsesElectricity = Connector.Exists();
        if (Connector.Exists()) Connector.AddComponent(this);
        else if (producer.Properties.EnergyItem is { } fuel) _producerItemDistributer = new(producer, fuel);
        else
            Log.Error("ProducerEnergy is not using Electricity and doesn't have an EnergyItem set as an alternative on " + Name,
                SceneObject);
    }

    public void Remove() => Connector.OrNull()?.RemoveComponent(this);

    public bool HasEnergy() => UsesElectricity ? EnergyGrid is { HasEnergy: true } : !BurnsFuel || StoredEnergy > 0;

    public bool HasEnergyOrIncomingEnergy() => HasEnergy() || (BurnsFuel && GetStoredAndIncomingItemEnergy() > 0);

    /// <summary>The pieces of fuel that must be fetched for one more batch.</summary>
    public int CountFuelFor(Producer.Recipe recipe) =>
        !BurnsFuel || HasEnergy(EnergyCost * recipe.ProductionTime, out var required)
            ? 0
            : _producerItemDistributer!.CountFuel(required);

    /// <summary>Reserves the fuel that must be fetched for one more batch; false when the town lacks it.</summary>
    public bool TryReserveFuel(Producer.Recipe recipe, out List<Item> fuel)
    {
        var amount = CountFuelFor(recipe);
        if (amount > 0) return _producerItemDistributer!.TryReserveFuel(amount, out fuel);
        fuel = [];
        return true;
    }

    /// <summary>Orders fuel for a queued batch whose fire has gone out: what it needs itself, whatever waits behind it.</summary>
    public void OrderFuel(QueuedRecipe batch)
    {
        var stove = _producerItemDistributer!;
        var required = EnergyCost * batch.RemainingTime - GetStoredAndIncomingItemEnergy();
        if (stove.TryReserveFuel(stove.CountFuel(required), out var fuel)) Producer.Import(fuel);
    }

    /// <summary>Leaves the town the logs that no batch counts on any more, unless somebody is fetching them already.</summary>
    public void ReleaseSpareFuel()
    {
        if (Producer.ImportProject is not { } import) return;
        for (var i = import.GeneralItems.Count - 1; i >= 0; i--)
            if (GetFuelEnergy(import.GeneralItems[i]) is > 0 and var energy && HasEnergy(energy, out _))
                import.RemoveItem(import.GeneralItems[i]);
    }

    /// <summary>Whether the fuel that no batch counts on covers the cost.</summary>
    public bool HasEnergy(float energyCost, out float requiredEnergy) =>
        (requiredEnergy = energyCost - GetReserveableEnergy()) <= ProducerItemDistributer.Tolerance;

    /// <summary>The seconds of progress that this much work gives; a stove pays for them.</summary>
    public float GetProducedAmount(QueuedRecipe batch, float deltaTime)
    {
        if (UsesElectricity) return deltaTime * Supply;
        var step = Math.Min(deltaTime, batch.RemainingTime);
        if (BurnsFuel) _producerItemDistributer!.Burn(step * EnergyCost);
        return step;
    }

    public float GetReserveableEnergy() => GetStoredAndIncomingItemEnergy() - GetReservedEnergy();

    public float GetReservedEnergy()
    {
        var seconds = 0f;
        foreach (var batch in Producer.QueuedRecipes)
            if (batch.IsInProduction) seconds += batch.RemainingTime;
        return seconds * EnergyCost;
    }

    public float GetStoredAndIncomingItemEnergy()
    {
        var energy = StoredEnergy;
        if (Producer.ImportProject is not { } import) return energy;
        foreach (var item in import.GeneralItems) energy += GetFuelEnergy(item);
        foreach (var hauler in import.Assignments)
            foreach (var load in hauler.ItemsToHaul)
                if (load.State != ItemToHaul.HaulState.Finished) energy += GetFuelEnergy(load.Item);
        return energy;
    }

    public static float GetItemEnergy(Item item) => item.ContainsTagSet(Item.Tags.Energy) ? item.Properties.Calories : 0;

    /// <summary>The energy that an item gives as fuel: none for an ingredient, however well it would burn.</summary>
    public float GetFuelEnergy(Item item) => BurnsFuel && !Producer.IsRecipeItem(item) ? GetItemEnergy(item) : 0;

    public bool IsOrderedFuel(Item item) => BurnsFuel && item.Properties == _producerItemDistributer!.EnergyItem;

    public void OnInventoryUpdated()
    {
        if (BurnsFuel) _producerItemDistributer!.OnInventoryUpdated();
    }

    public bool TryGetPersistentData([NotNullWhen(true)] out ProducerPersistentData.Consumable? persistentData) =>
        (persistentData = BurnsFuel ? new(_producerItemDistributer!.EnergyItem, StoredEnergy) : null) is not null;

    public void Restore(ProducerPersistentData producerPersistentData) =>
        _producerItemDistributer?.Restore(producerPersistentData);
}
