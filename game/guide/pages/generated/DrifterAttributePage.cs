namespace WrackleGame;

/// <summary>An attribute, and what one point of it is worth.</summary>
public sealed class DrifterAttributePage(DrifterAttributes.Attribute attribute, DrifterAttributes attributes)
    : Page(attribute.SurvivalGuideLink, attribute.Name, attribute.Icon)
{
    /// <summary>Also those that the crew screen doesn't offer: workshops and specialists link to them.</summary>
    public static IEnumerable<Page> Generate(DrifterAttributes attributes) =>
        InAlphabeticalOrder(attributes).Select(attribute => new DrifterAttributePage(attribute, attributes));

    public static IEnumerable<DrifterAttributes.Attribute> InAlphabeticalOrder(DrifterAttributes attributes) =>
        DrifterAttributes.ReturnAttributeTypes()
            .Where(type => type != DrifterAttributes.AttributeType.None)
            .OrderBy(type => type.ToString(), StringComparer.Ordinal)
            .Select(attributes.ReturnAttribute)
            .OfType<DrifterAttributes.Attribute>();

    protected override List<WidgetContainer> GenerateWidgets(SurvivalGuideProperties guide)
    {
        var text = $"{attribute.Description}\n\n{attribute.ModifierTooltip}";
        return PageSection.Join(
            new PageSection(guide).Paragraph(DrifterAttributes.ReplaceModifiers(text, attributes, attribute.Type, 1)));
    }
}
