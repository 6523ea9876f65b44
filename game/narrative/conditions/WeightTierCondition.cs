namespace WrackleGame;

/// <summary>The town is at least so heavy, and no heavier than the other tier where one is named.</summary>
public sealed class WeightTierCondition : IScenarioTriggerableCondition
{
    [Authored] int _minimumWeightTierIndex;
    [Authored] int _maximumWeightTierIndex = int.MaxValue;

    public bool IsMet() => Community.PlayerCommunity is { WeightTierIndex: var tier }
        && tier >= _minimumWeightTierIndex && tier <= _maximumWeightTierIndex;
}
