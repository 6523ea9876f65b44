/*
 * Builds a page for each item that isn't a super item. The page gets the full array of buildings
 * and searches it for those that use the item, burn it or need it to be built, while ItemSources
 * supplies the makers and the places where it is found. Lists without entries give null, and
 * PageSection.Join leaves them out. Buildings appear as rows of links, whereas the things that
 * cost the item are named in one paragraph.
 */
namespace WrackleGame;

/// <summary>A kind of item, where it comes from, the buildings that use and burn it, and what is made of it.</summary>
public sealed class ResourcePage(ItemProperties kind, BuildableProperties[] buildables)
    : Page(kind.SurvivalGuideIdentifier, new(kind.LocalizedNameTerm), kind.InventorySprite)
{
    public ItemProperties Properties => kind;

    /// <summary>Whether the stock adds to the town's weight; else no page speaks of what an item weighs.</summary>
    public static bool ItemsHaveWeight => BuildableSettings.Current.WeightMode == BuildableSettings.WeightModes.Items;

    public static IEnumerable<Page> Generate(ItemProperties[] items, BuildableProperties[] buildables) =>
        items.Where(kind => !kind.IsSuperItem).Select(kind => new ResourcePage(kind, buildables));

    protected override List<WidgetContainer> GenerateWidgets(SurvivalGuideProperties guide) => PageSection.Join(
        new PageSection(guide).Paragraph(kind.LocalizedDescription),
        ReturnResourceInfo(guide),
        ReturnPlaces(guide),
        ReturnBuildings(guide, guide.ProducedInString, ItemSources.Of(kind).Makers),
        ReturnBuildings(guide, guide.UsedInString, Shown(prefab => prefab.Get<Producer>()?.ReturnUsesItem(kind) == true)),
        ReturnBuildings(guide, guide.FuelForString, Shown(prefab => prefab.Fuel == kind)),
        ReturnCosts(guide));

    /// <summary>
    /// Quality, calories, pollution and weight are rows only where they apply: a quality is set,
    /// the item has the food tag, its pollution is above zero, the stock counts towards weight.
    /// </summary>
    PageSection ReturnResourceInfo(SurvivalGuideProperties guide)
    {
        var type = kind.ItemType;
        var section = new PageSection(guide).Value(guide.ItemTypeString, PageSection.Colored(type.LabelColor, type.Name.Text),
            type.Icon, background: guide.ItemTypeBackgroundSprite, backgroundColor: type.Color);
        if (kind.Quality is { } quality)
            section.Value(guide.FoodQualityString, PageSection.Colored(quality.LabelColor, quality.Name.Text), quality.Icon);
        if (kind.HasAnyTag(Item.Tags.Food)) section.Value(guide.CaloriesString, $"{kind.Calories}", guide.CaloriesSprite);
        if (kind.ConsumptionPollution > 0)
            section.Value(guide.FoodPollutionString, $"{kind.ConsumptionPollution}", guide.PollutionSprite);
        if (ItemsHaveWeight) section.Value(guide.WeightString, $"{kind.Weight}", guide.WeightSprite);
        return section.Spacer();
    }

    /// <summary>
    /// Hidden buildings are filtered here, so a caller's test needs to look only at the prefab.
    /// </summary>
    BuildableProperties[] Shown(Func<Buildable, bool> isListed) =>
        Array.FindAll(buildables, building => building.ShowInSurvivalGuide && isListed(building.Prefab));

    static PageSection? ReturnBuildings(SurvivalGuideProperties guide, TermRef title, BuildableProperties[] listed)
    {
        if (listed.Length == 0) return null;
        var section = new PageSection(guide).Subtitle(title);
        foreach (var building in listed) section.Link(building);
        return section;
    }

    PageSection? ReturnPlaces(SurvivalGuideProperties guide)
    {
        var names = string.Join(", ", ItemSources.Of(kind).Places);
        return names.Length == 0 ? null : new PageSection(guide).Subtitle(guide.FoundInString).Paragraph(names);
    }

    /// <summary>In one paragraph, since half the town is built of driftwood.</summary>
    PageSection? ReturnCosts(SurvivalGuideProperties guide)
    {
        var built = buildables.Where(building => building.ShowInSurvivalGuide && Costs(building)).Select(LinkTo);
        // Modules come from the whole array, including buildings that the guide hides; Distinct
        // names a module shared by several buildings once.
        var fitted = buildables.SelectMany(building => building.Modules).Distinct()
            .Where(module => module.BaseCost.Any(entry => entry.ItemProperties == kind)).Select(ReturnModule);
        // CropPage makes pages for crops alone, so crops become links and other decorations stay
        // plain names.
        var placed = guide.BuildableSettings.Decorations.Where(Costs)
            .Select(decoration => decoration is CropDecorationProperties ? LinkTo(decoration) : decoration.Name);
        // Three lists share one paragraph; if all are empty, so is the joined text, and the
        // section is left out.
        var names = string.Join(", ", [.. built, .. fitted, .. placed]);
        return names.Length == 0 ? null : new PageSection(guide).Subtitle(guide.NeededForString).Paragraph(names);
    }

    /// <summary>
    /// For links within running text, where PageSection.Link would make a row of its own.
    /// </summary>
    static string LinkTo(PlaceableProperties placeable) =>
        PageSection.LinkText(placeable.SurvivalGuideIdentifier, placeable.Name);

    /// <summary>
    /// Asks only whether the item is among the costs, whatever the amount.
    /// </summary>
    bool Costs(PlaceableProperties placeable) =>
        Array.Exists(placeable.ReturnTooltipRequiredResources(), entry => entry.ItemProperties == kind);

    /// <summary>"Hull" alone tells nobody whose it is.</summary>
    string ReturnModule(ModuleProperties module) =>
        Array.FindAll(buildables, building => building.Modules.Contains(module)) is [var only]
            ? $"{module.Name.Text} ({LinkTo(only)})"
            : module.Name.Text;
}
