namespace WrackleGame;

/// <summary>The town has less than so much of an item, with what is on its way.</summary>
public sealed class ShortageCondition : IScenarioTriggerableCondition
{
    [Authored] ItemProperties _item = null!;
    [Authored] int _amount;

    public bool IsMet() => ResourceManager.CountExpectedItems(_item) < _amount;
}
