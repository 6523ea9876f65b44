namespace WrackleGame;

/// <summary>A store or tank still takes one of these.</summary>
public sealed class DialogueConditionRoomInStores : IDialogueCondition
{
    [Authored] ItemProperties _itemProperties = null!;

    public bool IsMet() => Community.PlayerCommunity?.Inventory.FitsItem(_itemProperties) == true;
}
