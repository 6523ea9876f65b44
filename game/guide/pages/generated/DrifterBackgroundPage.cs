/*
 * Builds a page for each background: its story told about an example drifter, a table of its
 * modifiers, and a closing remark where the background is among the specialized ones. Cells turns
 * a modifier into a row of varying length, and ReturnBackgroundAttributes turns those rows into
 * the columns that the table widget takes.
 */
using Entry = WrackleGame.TableWidget.Parameters.Entry;

namespace WrackleGame;

/// <summary>A background's story, and a table of the points and affinities that it brings.</summary>
public sealed class DrifterBackgroundPage(DrifterAttributesEffect background)
    : Page(background.SurvivalGuideIdentifier, background.Name, background.IconProperties?.Sprite)
{
    const float NameWidth = 200;

    public static IEnumerable<Page> Generate(IEnumerable<DrifterAttributesEffect> backgrounds) =>
        backgrounds.Select(background => new DrifterBackgroundPage(background));

    protected override List<WidgetContainer> GenerateWidgets(SurvivalGuideProperties guide)
    {
        // The story is written about one drifter, by name.
        var story = background.Description.Text.Replace("%NAME%", guide.ExampleNameString.Text,
            StringComparison.OrdinalIgnoreCase);
        return PageSection.Join(
            new PageSection(guide).Paragraph($"{guide.ExampleString} {story}"), ReturnBackgroundAttributes(guide),
            guide.AgentProperties.SpecializedBackgrounds.Contains(background) ? PageSection.OnlyInStory(guide) : null);
    }

    PageSection ReturnBackgroundAttributes(SurvivalGuideProperties guide)
    {
        var rows = background.Modifiers.Select(modifier => Cells(guide, modifier).ToList()).ToList();
        var blank = new Entry("row", "", guide.AffinitySpriteSize);
        // Turns rows into columns and fills short rows with blanks, so that all columns are
        // equally long. Rows of 3 and 2 cells give three columns of two entries, the very last
        // entry being blank. Without modifiers Max runs over a single 0 and the table gets no
        // columns.
        var columns = Enumerable.Range(0, rows.Select(row => row.Count).DefaultIfEmpty().Max())
            .Select(column => rows.ConvertAll(row => column < row.Count ? row[column] : blank));
        return new PageSection(guide).Subtitle(guide.AttributesString).Table([.. columns]);
    }

    /// <summary>The attribute, its points, and an icon for each step of affinity.</summary>
    static IEnumerable<Entry> Cells(SurvivalGuideProperties guide, DrifterAttributeModifier modifier)
    {
        var name = guide.DrifterAttributes.ReturnAttributeName(modifier.Type).Text;
        yield return new("row-link", PageSection.LinkText($"Attribute_{modifier.Type}", name), NameWidth);
        var color = modifier.Modifier switch
        {
            > 0 => guide.BackgroundPositiveModifierColor,
            < 0 => guide.BackgroundNegativeModifierColor,
            _ => guide.BackgroundNeutralModifierColor,
        };
        // A zero is written only where no affinity icon follows, so that the name never stands
        // alone: 0 points with affinity 2 give the name and two icons.
        if (modifier.Modifier != 0 || modifier.Affinity < 1)
            yield return new("row-highlighted", PageSection.Colored(color, $"{modifier}"), guide.AffinitySpriteSize);
        for (var i = 0; i < modifier.Affinity; i++)
            yield return new("row", guide.AffinitySprite, guide.AffinitySpriteColor, guide.AffinitySpriteSize);
    }
}
