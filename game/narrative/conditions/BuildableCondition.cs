namespace WrackleGame;

/// <summary>The town has a building of this kind.</summary>
public sealed class BuildableCondition : IScenarioTriggerableCondition
{
    [Authored] BuildableProperties _buildableProperties = null!;

    public BuildableProperties BuildableProperties => _buildableProperties;

    public bool IsMet() => Community.PlayerCommunity?.ReturnHasBuildable(_buildableProperties) ?? false;
}
