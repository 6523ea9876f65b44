namespace WrackleGame;

/// <summary>Says what so many points and affinities in an attribute are good for.</summary>
public sealed class DrifterAttributeModifierTooltip : Tooltip
{
    [Authored] bool _addDescription = true;

    DrifterAttributes? _attributes;
    DrifterAttributes.AttributeType _type;
    int _modifier, _affinity;

    public void SetAttributes(DrifterAttributes attributes, DrifterAttributes.AttributeType type, int modifier, int affinity) =>
        (_attributes, _type, _modifier, _affinity) = (attributes, type, modifier, affinity);

    protected override string ParsedText()
    {
        if (_attributes?.ReturnAttribute(_type) is not { } attribute) return "";
        var details = DrifterAttributes.ReturnDetailedTooltipText(_attributes, attribute, _type, _modifier, _affinity);
        return _addDescription ? $"{attribute.Description.Text}\n\n{details}" : details;
    }
}
