/*
 * Builds a page for each disease, with its description and its effects in one paragraph.
 */
namespace WrackleGame;

/// <summary>
/// The identifier uses the asset's name, the title the disease's own.
/// </summary>
public sealed class DrifterDiseasePage(Disease disease)
    : Page($"Disease_{((Asset)disease).Name}", disease.Name, disease.Icon.Sprite)
{
    public static IEnumerable<Page> Generate(IEnumerable<Disease> diseases) =>
        diseases.Select(disease => new DrifterDiseasePage(disease));

    protected override List<WidgetContainer> GenerateWidgets(SurvivalGuideProperties guide) =>
        PageSection.Join(new PageSection(guide).Paragraph($"{disease.Description}\n\n{disease.GetEffectDescription()}"));
}
