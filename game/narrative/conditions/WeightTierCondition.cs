namespace WrackleGame;

/// <summary>The town is at least so heavy.</summary>
public sealed class WeightTierCondition : IScenarioTriggerableCondition
{
    [Authored] int _minimumWeightTierIndex;

    public bool IsMet() => Community.PlayerCommunity?.WeightTierIndex >= _minimumWeightTierIndex;
}
