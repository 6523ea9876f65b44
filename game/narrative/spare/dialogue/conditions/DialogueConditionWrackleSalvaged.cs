namespace WrackleGame;

/// <summary>Buoys have brought in so many of an item.</summary>
public sealed class DialogueConditionWrackleSalvaged : IDialogueCondition
{
    [Authored] ItemProperties _itemProperties = null!;
    [Authored] int _requiredCount = 1;

    public bool IsMet() => GameManager.GameStatsManager.GetSalvagedMarkerItemsCount(_itemProperties) >= _requiredCount;
}
