namespace WrackleGame;

/// <summary>What a background or a passing state does to a drifter's attributes. Without one it keeps silent.</summary>
public sealed class DrifterAttributesEffectTooltip : Tooltip, ILocalizationGenderProvider
{
    DrifterAttributesEffect? _effect;
    AgentDescriptor? _drifter;

    public EGender LocalizationGender => _drifter?.Gender ?? EGender.Male;

    /// <param name="drifter">With one, the tooltip also tells the story of a background.</param>
    public void Initialize(DrifterAttributesEffect? effect, AgentDescriptor? drifter = null) =>
        (_effect, _drifter, IsEnabled) = (effect, drifter, effect is not null);

    public override string GetTooltip(TooltipBuilder tooltipBuilder)
    {
        if (_effect is null) return "";
        var sheet = AgentDescriptor.GetProperties().AttributeProperties;
        tooltipBuilder.Append($"<style=\"Tooltip Name\">{_effect.Name.Text}</style>");
        if (_drifter is not null) tooltipBuilder.AppendParagraph(_effect.ReturnStory(_drifter, SceneObject));
        foreach (var modifier in _effect.Modifiers)
            tooltipBuilder.AppendBullet($"{sheet.ReturnAttributeName(modifier.Type).Text} {modifier}");
        return tooltipBuilder.ToString();
    }
}
