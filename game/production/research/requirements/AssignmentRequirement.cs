namespace WrackleGame;

/// <summary>Somebody in the town has this duty, and is good enough at it.</summary>
public sealed class AssignmentRequirement : TechTreeRequirement
{
    public enum PointRequirements { None = 0, Expertise = 1, ExpertiseAndAttributeEffects = 2 }

    [Authored] AssignmentType _assignment;
    [Authored] PointRequirements _pointRequirement = PointRequirements.ExpertiseAndAttributeEffects;
    [Authored] int _requiredPoints;

    public AssignmentType Assignment => _assignment;
    public int RequiredPoints => _requiredPoints;

    public override bool IsMet() => _assignment == 0 || (Community.PlayerCommunity?.Agents.Exists(IsQualified) ?? false);

    public override bool TryGetAmount(out int amount)
    {
        amount = _requiredPoints;
        return true;
    }

    public override Sprite? GetIcon() => ProjectSettings.Instance.ReturnAssignmentSetting(_assignment)?.Sprite;

    public TermRef GetLocalizedName() => ProjectSettings.Instance.ReturnAssignmentSetting(_assignment)?.Name ?? default;

    protected override string Describe() =>
        Provider?.Describe(GetLocalizedName().Text, _requiredPoints) ?? GetLocalizedName().Text;

    bool IsQualified(Agent agent) => agent.TryReturnAttribute(_assignment, out var attribute) && _pointRequirement switch
    {
        PointRequirements.None => true,
        PointRequirements.Expertise => attribute.Expertise >= _requiredPoints,
        _ => attribute.Expertise + agent.Attributes.ReturnAttributeEffectPoints(attribute.Type) >= _requiredPoints,
    };
}
