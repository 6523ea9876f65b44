namespace WrackleGame;

/// <summary>What one of a drifter's attributes is good for, and where its points come from.</summary>
public sealed class DrifterAttributeExpandedTooltip : Tooltip
{
    [Authored] TermRef _expertiseLabel;

    Agent? _agent;
    DrifterAttributes.AttributeType _attribute;

    public void Initialize(Agent agent, DrifterAttributes.AttributeType attribute) => (_agent, _attribute) = (agent, attribute);

    public override string GetTooltip(TooltipBuilder tooltipBuilder)
    {
        if (_agent.OrNull()?.Attributes is not { } sheet || !sheet.TryReturnAttribute(_attribute, out var attribute)) return "";
        tooltipBuilder.Append(attribute.Description.Text);
        tooltipBuilder.AppendParagraph(DrifterAttributes.ReturnDetailedTooltipText(sheet, attribute, _attribute));
        if (sheet.ReturnExpertise(_attribute) is not 0 and var expertise) AddLine(_expertiseLabel, expertise);
        foreach (var effect in sheet.Effects)
            if (effect.ReturnContainsAttributeType(_attribute)) AddLine(effect.Name, effect.ReturnModifier(_attribute));
        return tooltipBuilder.ToString();

        void AddLine(TermRef source, int points) =>
            tooltipBuilder.AppendBullet($"{source.Text} <color={(points < 0 ? "bad" : "good")}>{points:+0;-0;0}</color>");
    }
}
