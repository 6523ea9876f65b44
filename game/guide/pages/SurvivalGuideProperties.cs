/*
 * Holds the guide's authored settings and turns them into its chapters. CreateSurvivalGuide reads
 * the contents file, adds generated pages to the categories it names, and sorts each one last.
 * Written pages come back later to find their file, layout styles and widget templates by ID.
 * SurvivalGuideManager publishes this asset before it initializes the panels, since pages and
 * categories read it from there.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>What the guide is made of: its files, its templates, and the settings that its generated pages describe.</summary>
public sealed partial class SurvivalGuideProperties : Asset, IChecked
{
    [Authored] WidgetContainerLayoutStyle[] _widgetContainerLayoutStyles = [];
    [Authored] BaseWidget[] _widgets = [];

    /// <summary>Both from the content folder on.</summary>
    [Authored] string _guidePath = "", _categoriesPath = "";

    [Authored] public Template CategoryParentPrefab = null!;
    [Authored] public CategoryPageIndex CategoryIndexPrefab = null!;
    [Authored] public Template PageParentPrefab = null!;

    [Authored] public BuildableSettings BuildableSettings = null!;
    [Authored] public ItemSettings ItemSettings = null!;
    [Authored] public AgentProperties AgentProperties = null!;
    [Authored] public DrifterAttributes DrifterAttributes = null!;
    [Authored] public WeatherSettings WeatherSettings = null!;

    /// <summary>
    /// The page file must be relative, because Path.Combine drops everything before a rooted path.
    /// </summary>
    public string PathOf(string pageFile) => Path.Combine(Content.Folder, _guidePath, pageFile);

    /// <summary>
    /// Array.Find gives the default struct when nothing fits. A match has an ID, so it can't equal
    /// that default; of two equal IDs the first wins.
    /// </summary>
    public bool TryReturnWidgetContainerStyle(string id, out WidgetContainerLayoutStyle style) =>
        (style = Array.Find(_widgetContainerLayoutStyles, layout => IsSame(layout.ID, id))) != default;

    public bool TryReturnStyle(string id, [NotNullWhen(true)] out BaseWidget? widget) =>
        (widget = Array.Find(_widgets, template => IsSame(template.ID, id))).Exists();

    /// <summary>
    /// Sorting mixes written and generated pages. A category that keeps its order has the generated
    /// ones behind the written ones.
    /// </summary>
    public List<CategoryPage> CreateSurvivalGuide()
    {
        var categories = CreateCategories(Path.Combine(Content.Folder, _categoriesPath));
        foreach (var category in categories)
        {
            foreach (var page in GeneratePages(category.ID)) category.AddEntry(page);
            category.SortPages();
        }
        return categories;
    }

    /// <summary>Checked at load, so that no generated page has to do without a template.</summary>
    public IEnumerable<string> FindFaults()
    {
        // As an iterator, this checks nothing until the caller enumerates the result.
        if (!TryReturnWidgetContainerStyle(PageSection.Layout, out _))
            yield return $"generated pages need the layout style '{PageSection.Layout}'";
        foreach (var id in PageSection.Styles.Where(id => !TryReturnStyle(id, out _)))
            yield return $"generated pages need the widget '{id}'";
    }

    /// <summary>
    /// An unreadable file leaves the list empty, and then no pages are generated either.
    /// </summary>
    static List<CategoryPage> CreateCategories(string path)
    {
        List<CategoryPage> categories = [];
        if (JSONExtensions.TryReadJSON<SurvivalGuideCategories>(path, out var file)) file.CreateCategoryPages(categories);
        return categories;
    }

    /// <summary>
    /// The category's ID picks the generator: "Crops" and "crops" both give crop pages, while an
    /// unknown ID adds none and leaves the written pages alone.
    /// </summary>
    IEnumerable<Page> GeneratePages(string category) => category.ToLowerInvariant() switch
    {
        "buildings" => BuildablePage.Generate(BuildableSettings.Buildables),
        "resources" => ResourcePage.Generate(ItemSettings.ItemProperties, BuildableSettings.Buildables),
        "backgrounds" => DrifterBackgroundPage.Generate(
            [.. AgentProperties.PastBackgrounds, .. AgentProperties.PresentBackgrounds,
                .. AgentProperties.SpecializedBackgrounds]),
        "attributes" => DrifterAttributePage.Generate(DrifterAttributes),
        "diseases" => DrifterDiseasePage.Generate(AgentProperties.VitalProperties.Diseases),
        "crops" => CropPage.Generate(BuildableSettings.Decorations),
        "weather" => WeatherPage.Generate(WeatherSettings.GetAllWeatherTypes()),
        _ => [],
    };

    /// <summary>
    /// Ordinal comparison keeps ID matching independent of the player's language.
    /// </summary>
    static bool IsSame(string id, string other) => id.Equals(other, StringComparison.OrdinalIgnoreCase);
}
