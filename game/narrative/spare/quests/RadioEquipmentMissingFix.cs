/*
 * Checks in a single pass whether the town lacks its radio item, and then either puts one into a
 * storage or logs why it could not.
 */
namespace WrackleGame;

/// <summary>
/// Gives a loaded town the radio's equipment when it has the technician, but neither the equipment nor a radio.
/// </summary>
public sealed class RadioEquipmentMissingFix : IPersistenceFix
{
    [Authored] AgentProfile _radioTechnician = null!;
    [Authored] BuildableProperties _radioTower = null!;
    [Authored] ItemProperties _radioEquipment = null!;

    public void Apply()
    {
        if (Community.PlayerCommunity is not { } town
            || !ActorDescriptor.TryGet<AgentDescriptor>(out var technician, _radioTechnician))
            return;
        // Either one is enough to leave, so a town that has already built the tower gets no item.
        if (town.ReturnHasBuildable(_radioTower) || town.Inventory.ReturnContainsItem(_radioEquipment, 1, true)) return;

        // Only the first storage in the list is tried, and an AddItem that returns false ends in
        // the last branch just as an empty list does.
        if (!town.Agents.Exists(drifter => drifter.Descriptor == technician))
            Log.Error("Unable to fix missing radio equipment, the Radio Technician is not a member of the player community.");
        else if (town.Storages is [var store, ..]
            && store.Buildable.Inventory.AddItem(new(_radioEquipment), SubInventoryType.Storage))
            Log.Info("Missing radio equipment item has magically appeared in one of the towns storages!");
        else Log.Info("The town has no storage for the missing radio equipment. The next load tries again.");
    }
}
