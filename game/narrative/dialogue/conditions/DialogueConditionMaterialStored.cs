namespace WrackleGame;

/// <summary>
/// There is enough of a material, here or on its way, for one of each of the buildings. Those that are begun have theirs.
/// </summary>
public sealed class DialogueConditionMaterialStored : IDialogueCondition
{
    [Authored] ItemProperties _itemProperties = null!;
    [Authored] List<BuildableProperties> _buildables = [];

    public bool IsMet() => ResourceManager.CountExpectedItems(_itemProperties)
        >= _buildables.Where(building => !Community.PlayerCommunity!.ReturnHasBuildable(building))
            .SelectMany(building => building.RequiredResources)
            .Where(part => part.ItemProperties == _itemProperties).Sum(part => part.Amount);
}
