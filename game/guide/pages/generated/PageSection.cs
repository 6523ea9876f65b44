/*
 * Collects the rows of a generated page and turns them into a widget container. Each public row
 * method wraps its values in widget parameters and ends in Add, which looks up the template for a
 * style name and returns the same section, so calls can be chained or their result ignored. Rows
 * appear in the order of the calls. Pages hand their finished sections to Join, which makes the
 * containers.
 */
namespace WrackleGame;

/// <summary>Writes one container of a generated page, row by row.</summary>
public sealed class PageSection(SurvivalGuideProperties properties)
{
    public const string Layout = "vertical";
    const string ParagraphStyle = "text-paragraph", SubtitleStyle = "text-subtitle-underlined", SpacerStyle = "padding";
    const string ValueStyle = "labelledimagevalue-paragraph", LinkStyle = "labelledimage-paragraph";
    const string TableStyle = "table-naked-left", RecipeStyle = "custom-productionrecipewidget";
    const string TutorialStyle = "tutorial-button-widget";
    const float RowHeight = 40, SpacerSize = 20;

    /// <summary>
    /// Holds each style that the row methods pass to Add, so a new style constant belongs here too.
    /// Layout is left out because it is looked up as a container style.
    /// </summary>
    public static readonly string[] Styles =
        [ParagraphStyle, SubtitleStyle, SpacerStyle, ValueStyle, LinkStyle, TableStyle, RecipeStyle, TutorialStyle];

    readonly List<(BaseWidget, BaseWidget.BaseParameters)> _widgets = [];

    /// <summary>The page made of those sections that it has.</summary>
    public static List<WidgetContainer> Join(params IEnumerable<PageSection?> sections) =>
        [.. sections.OfType<PageSection>().Select(section => section.ToContainer())];

    /// <summary>For a page about what only the story brings; none in a game that has it.</summary>
    public static PageSection? OnlyInStory(SurvivalGuideProperties properties) =>
        TechTreeRequirement.OnlyInStory is { } remark ? new PageSection(properties).Paragraph($"{remark}.") : null;

    public static string LinkText(string pageId, string shown) => $"<style=\"SGLink\"><link={pageId}>{shown}</link></style>";

    public static string Colored(Color color, string text) => $"<color=#{color.ToHex()}>{text}</color>";

    public PageSection Paragraph(string text) => Add(ParagraphStyle, new TextWidget.Parameters(text));

    public PageSection Subtitle(TermRef title) => Add(SubtitleStyle, new TextWidget.Parameters(title));

    public PageSection Spacer() => Add(SpacerStyle, new PaddingWidget.Parameters(SpacerSize));

    /// <summary>
    /// The label's text is read when the row is added, not when it is shown.
    /// </summary>
    public PageSection Value(TermRef label, string value, Sprite? icon, string link = "", Sprite? background = null,
        Color backgroundColor = default) =>
        Add(ValueStyle,
            new LabelledImageValueWidget.Parameters(label.Text, value, icon, RowHeight, link, background, backgroundColor));

    /// <summary>So many of a kind, leading to its page.</summary>
    public PageSection Item(CountedItemProperty items, Sprite? background = null, Color backgroundColor = default)
    {
        var kind = items.ItemProperties;
        return Value(new(kind.LocalizedNameTerm), $"{items.Amount}", kind.InventorySprite, kind.SurvivalGuideIdentifier,
            background, backgroundColor);
    }

    public PageSection Link(BuildableProperties building)
    {
        // The page id goes in twice, once as the link in the text and once for the widget itself.
        var page = building.SurvivalGuideIdentifier;
        return Add(LinkStyle, new LabelledImageWidget.Parameters(LinkText(page, building.Name), building.IconSprite,
            new(RowHeight), page));
    }

    public PageSection Table(List<List<TableWidget.Parameters.Entry>> columns) =>
        Add(TableStyle, new TableWidget.Parameters(columns));

    public PageSection Recipe(ProductionRecipeProperties recipe, string duration) =>
        Add(RecipeStyle, new ProductionRecipeWidget.Parameters(recipe, duration));

    public PageSection Tutorial(TutorialID id) => Add(TutorialStyle, new TutorialButtonWidget.Parameters(id));

    PageSection Add(string style, BaseWidget.BaseParameters parameters)
    {
        // A style that the guide lacks drops its row without an error, and the section goes on
        // with the rest.
        if (properties.TryReturnStyle(style, out var template)) _widgets.Add((template, parameters));
        return this;
    }

    /// <summary>
    /// A missing layout, unlike a missing row style, is an error, since no container can be made
    /// without it.
    /// </summary>
    WidgetContainer ToContainer() => properties.TryReturnWidgetContainerStyle(Layout, out var layout)
        ? new(layout, _widgets)
        : throw new InvalidOperationException($"There is no layout style '{Layout}'");
}
