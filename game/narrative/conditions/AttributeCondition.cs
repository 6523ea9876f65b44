namespace WrackleGame;

/// <summary>Somebody in the town is at least so good at something.</summary>
public sealed class AttributeCondition : IScenarioTriggerableCondition
{
    [Authored] DrifterAttributes.AttributeType _attributeType;
    [Authored] int _requiredExpertise;

    public bool IsMet() => Community.PlayerCommunity?.Agents.Exists(IsExpert) ?? false;

    bool IsExpert(Agent drifter) =>
        drifter.Attributes.TryReturnAttribute(_attributeType, out var attribute) && attribute.Expertise >= _requiredExpertise;
}
