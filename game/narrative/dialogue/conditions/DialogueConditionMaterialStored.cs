namespace WrackleGame;

/// <summary>
/// There is enough of a material, here or on its way, for one of each of the buildings. Those that are begun have theirs, but
/// may burn it.
/// </summary>
public sealed class DialogueConditionMaterialStored : IDialogueCondition
{
    [Authored] ItemProperties _itemProperties = null!;
    [Authored] List<BuildableProperties> _buildables = [];

    public bool IsMet() => ResourceManager.CountExpectedItems(_itemProperties) >= _buildables.Sum(CountNeeded);

    int CountNeeded(BuildableProperties building)
    {
        var standing = Community.PlayerCommunity!.Buildables.FindAll(each => each.Properties == building);
        return standing.Count > 0
            ? standing.Min(CountFuelNeeded)
            : building.RequiredResources.Where(part => part.ItemProperties == _itemProperties).Sum(part => part.Amount);
    }

    /// <summary>For the next batch, unless a fire is lit for one.</summary>
    int CountFuelNeeded(Buildable building) =>
        building.Fuel == _itemProperties && building.Get<Producer>().OrNull() is { Energy: { } energy } workshop
        && !(workshop.QueuedRecipes.Exists(batch => batch.IsInProduction) && energy.HasEnergyOrIncomingEnergy())
            ? energy.CountFuelNeeded(workshop.SelectedRecipe)
            : 0;
}
