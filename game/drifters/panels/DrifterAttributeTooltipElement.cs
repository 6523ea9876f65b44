namespace WrackleGame;

/// <summary>One attribute with so many points and hearts. Its tooltip says what they are good for.</summary>
public sealed class DrifterAttributeTooltipElement : UiElement
{
    [Authored] Label? _attributeLabelText;
    [Authored] Label _atttributeModifierText = null!;
    [Authored] DrifterAttributeModifierTooltip _attributeModifierTooltip = null!;
    [Authored] GroupPrefabDisplay _affinityDisplay = null!;
    [Authored] Color _negativeColor = Color.White, _positiveColor = Color.White;

    public void SetModifier(DrifterAttributes attributes, DrifterAttributes.AttributeType type, int modifier, int affinity)
    {
        if (_attributeLabelText.Exists()) _attributeLabelText.Term = attributes.ReturnAttributeName(type);
        _attributeModifierTooltip.SetAttributes(attributes, type, modifier, affinity);
        _atttributeModifierText.SceneObject.SetActive(modifier != 0);
        _atttributeModifierText.Text = $"{modifier:+0;-0}";
        _atttributeModifierText.Color = modifier < 0 ? _negativeColor : _positiveColor;
        _affinityDisplay.Display(affinity);
    }
}
