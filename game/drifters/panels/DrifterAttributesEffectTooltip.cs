namespace WrackleGame;

/// <summary>What a passing state does to a drifter's attributes. Without one it keeps silent.</summary>
public sealed class DrifterAttributesEffectTooltip : Tooltip
{
    DrifterAttributesEffect? _effect;

    public void Initialize(DrifterAttributesEffect? effect) => (_effect, IsEnabled) = (effect, effect is not null);

    public override string GetTooltip(TooltipBuilder tooltipBuilder)
    {
        if (_effect is null) return "";
        var sheet = AgentDescriptor.GetProperties().AttributeProperties;
        tooltipBuilder.Append($"<style=\"Tooltip Name\">{_effect.Name.Text}</style>");
        foreach (var modifier in _effect.Modifiers)
            tooltipBuilder.AppendBullet($"{sheet.ReturnAttributeName(modifier.Type).Text} {modifier}");
        return tooltipBuilder.ToString();
    }
}
