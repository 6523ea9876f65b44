/*
 * Ties a bar to one inventory: Initialize moves the subscription over and has the subclass draw at
 * once, and Refresh redraws on each update.
 */
namespace WrackleGame;

/// <summary>Follows how full an inventory is.</summary>
public abstract class InventoryCapacityBar : SceneBehaviour
{
    ICommunalInventory? _inventory;

    protected override void OnEnabled() => Refresh();

    public void Initialize(ICommunalInventory inventory)
    {
        _inventory?.InventoryUpdatedEvent.Remove(Refresh);
        _inventory = inventory;
        inventory.InventoryUpdatedEvent.Add(Refresh);
        UpdateCapacity(inventory);
    }

    protected abstract void UpdateCapacity(ICommunalInventory inventory);

    void Refresh()
    {
        // Updates that come while the bar is inactive are dropped; OnEnabled catches up.
        if (IsActiveAndEnabled && _inventory is { } inventory and not IAlive { IsAlive: false }) UpdateCapacity(inventory);
    }
}
