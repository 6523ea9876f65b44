namespace WrackleGame;

/// <summary>A kind of item, and the buildings that make it, use it and burn it.</summary>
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
        ReturnPatches(guide),
        ReturnBuildings(guide, guide.ProducedInString, prefab => prefab.Get<Producer>()?.ReturnProducesItem(kind) == true),
        ReturnBuildings(guide, guide.UsedInString, prefab => prefab.Get<Producer>()?.ReturnUsesItem(kind) == true),
        ReturnBuildings(guide, guide.FuelForString, Burns));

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

    PageSection? ReturnBuildings(SurvivalGuideProperties guide, TermRef title, Func<Buildable, bool> isListed)
    {
        var listed = Array.FindAll(buildables, building => building.ShowInSurvivalGuide && isListed(building.Prefab));
        if (listed.Length == 0) return null;
        var section = new PageSection(guide).Subtitle(title);
        foreach (var building in listed) section.Link(building);
        return section;
    }

    bool Burns(Buildable prefab) => kind.HasAnyTag(Item.Tags.Fuel) && prefab.Fuel == kind;

    /// <summary>In patches of debris and shoals, by the names that they have on the chart.</summary>
    PageSection? ReturnPatches(SurvivalGuideProperties guide)
    {
        string[] names =
        [
            .. Assets.All<PointOfInterestProperties>().Where(patch => patch.Title.HasText && patch.PossibleKinds.Contains(kind))
                .Select(patch => patch.Title.Text).Distinct().Order(),
        ];
        return names.Length == 0 ? null
            : new PageSection(guide).Subtitle(guide.FloatsInString).Paragraph(string.Join(", ", names));
    }
}
