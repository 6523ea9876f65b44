/*
 * Met as soon as one agent of the player's community has the required total of attribute points,
 * so 5 is enough for a level of 5; without a community it is not met.
 */
namespace WrackleGame;

/// <summary>Somebody in the town must be good enough at something.</summary>
public sealed class DrifterAttributeLevelRequirement : RequirementBase
{
    [Authored] DrifterAttributes.AttributeType _attribute;
    [Authored] int _level;

    public override bool IsMet() =>
        Community.PlayerCommunity?.Agents.Exists(agent => agent.Attributes.ReturnTotalAttributePoints(_attribute) >= _level)
            ?? false;

    public override Sprite? GetIcon() => AgentDescriptor.GetProperties().AttributeProperties.ReturnAttribute(_attribute)?.Icon;

    public override bool TryGetAmount(out int amount)
    {
        amount = _level;
        return true;
    }
}
