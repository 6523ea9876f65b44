/*
 * Builds the guide page of each building whose definition asks to be shown. GenerateWidgets lists
 * the sections in the order in which they appear; each helper reads one side of the definition or
 * of its prefab's components and returns a PageSection, or null or an empty array where the
 * building has nothing to tell. PageSection.Join drops the nulls, so a helper needs no
 * placeholder. The fuel rows are shared by buildings that burn a fuel to work and those that burn
 * it for power.
 */
namespace WrackleGame;

/// <summary>What a building costs, holds and makes, read from its definition.</summary>
public sealed class BuildablePage(BuildableProperties building)
    : Page(building.SurvivalGuideIdentifier, new(building.LocalizedNameTerm), building.Icon)
{
    /// <summary>The categories' colours are made for dark wood.</summary>
    static readonly Color OnPaper = new(0.55f, 0.55f, 0.55f);

    public BuildableProperties Properties => building;

    /// <summary>
    /// The query is lazy: the flag is read and the pages are made while the result is enumerated,
    /// so going through it twice makes two sets of pages.
    /// </summary>
    public static IEnumerable<Page> Generate(BuildableProperties[] buildables) =>
        buildables.Where(building => building.ShowInSurvivalGuide).Select(building => new BuildablePage(building));

    /// <summary>Minutes and seconds, each only if there are any.</summary>
    public static string GetDurationString(float duration, SurvivalGuideProperties guide)
    {
        // The cast drops fractions before the split: 125.9 gives 2 minutes and 5 seconds, 120
        // gives minutes alone, and less than one second gives an empty string.
        var (minutes, seconds) = Math.DivRem((int)duration, 60);
        var minutesText = minutes > 0 ? guide.MinutesString.Text.Replace("{DURATIONMINUTES}", $"{minutes}") : "";
        // Without minutes the joined text begins with a blank, which TrimStart removes.
        return seconds > 0 ? $"{minutesText} {GetDurationStringSeconds(seconds, guide)}".TrimStart() : minutesText;
    }

    public static string GetDurationStringSeconds(float duration, SurvivalGuideProperties guide) =>
        guide.SecondsString.Text.Replace("{DURATIONSECONDS}", $"{(int)duration}");

    /// <summary>
    /// A building that is no upgrade of another passes null as the source, and GetUpgradeElements
    /// then leaves that section out. Electricity is spread into the list because it brings two
    /// sections or none.
    /// </summary>
    protected override List<WidgetContainer> GenerateWidgets(SurvivalGuideProperties guide) => PageSection.Join(
    [
        new PageSection(guide).Paragraph(building.GetDescription()),
        GetBuildableInformationElements(guide),
        GetResearchElements(guide),
        GetBuildingCostElements(guide),
        GetModuleCostElements(guide),
        GetUpgradeElements(guide, guide.UpgradesFromString, building.TryReturnUpgradesFrom(out var from) ? from : null),
        GetUpgradeElements(guide, guide.UpgradesToString, building.Upgrade),
        GetCapacityElements(guide),
        GetProductionElements(guide),
        .. GetElectricityOutputElements(guide),
        GetTutorialElements(guide),
    ]);

    PageSection GetBuildableInformationElements(SurvivalGuideProperties guide)
    {
        var category = building.Category;
        // Multiplying darkens the category's colour for the page: a channel of 0.8 comes out as
        // 0.44.
        var name = PageSection.Colored(category.UIColor * OnPaper, category.Name.Text);
        var section = new PageSection(guide).Value(guide.CategoryString, name, category.IconSprite);
        if (!building.UseCustomSize) section.Value(guide.DimensionsString, building.GetFootprint(), guide.SizeSprite);
        return section
            .Value(guide.WeightString, $"{building.GetWeightModeWeight()}", guide.WeightSprite)
            .Value(guide.BeautyString, $"{building.ReturnBuildableTooltipBeautyScore()}", guide.BeautySprite);
    }

    PageSection? GetResearchElements(SurvivalGuideProperties guide)
    {
        if (building.IsDefaultBuildable) return null;
        // A building that the tech tree doesn't hold, or whose node has no requirements, is
        // treated like one that is available from the start.
        if (!GameSettings.Instance!.TechTree.TryGetUnlockableNode(building, out var node) || node.Requirements.Count == 0)
            return null;
        var section = new PageSection(guide).Subtitle(guide.ResearchCostString)
            .Value(guide.TechnologyString, node.Name, node.Icon);
        if (node.ContainsRequirement<KnowledgeRequirement>(out var knowledge))
            section.Value(guide.ResearchKnowledgeRequirementString, $"{knowledge.Amount}", guide.ResearchSprite);
        if (node.ContainsRequirement<BackgroundRequirement>(out var specialist))
            section.Value(guide.ResearchBackgroundRequirementString, specialist.Background.Name.Text, specialist.GetIcon(),
                specialist.Background.SurvivalGuideIdentifier);
        if (node.ContainsRequirement<AssignmentRequirement>(out var duty))
            section.Value(guide.ResearchExpertiseRequirementString, $"{duty.GetLocalizedName()} {duty.RequiredPoints}",
                duty.GetIcon());
        return node.IsOutOfReach() ? section.Paragraph($"{TechTreeRequirement.OnlyInStory}.") : section;
    }

    PageSection? GetBuildingCostElements(SurvivalGuideProperties guide)
    {
        // Leaving early drops the construction time too, as it is a row of this section.
        if (building.RequiredResources.Length == 0) return null;
        var section = new PageSection(guide).Subtitle(guide.BuildingCostString);
        foreach (var cost in building.RequiredResources)
            section.Item(cost, guide.ResourceBackgroundSprite, guide.ResourceBackgroundSpriteColor);
        return section.Value(guide.ConstructionTimeString, GetDurationString(building.GetConstructionTime(), guide),
            guide.TimeSprite);
    }

    PageSection? GetModuleCostElements(SurvivalGuideProperties guide)
    {
        if (building.Modules.Length == 0) return null;
        var section = new PageSection(guide).Subtitle(guide.ModuleCostString);
        foreach (var module in building.Modules)
        {
            // The cost is asked for with this building's prefab, not for the module alone. Its
            // parts share one row, as in "Planks 4, Rope 2".
            var cost = module.GetCost(building.Prefab).Select(part => $"{part.ItemProperties.LocalizedName} {part.Amount}");
            section.Value(module.Name, string.Join(", ", cost), module.Icon);
        }
        return section;
    }

    static PageSection? GetUpgradeElements(SurvivalGuideProperties guide, TermRef title, BuildableProperties? upgrade) =>
        upgrade is null ? null : new PageSection(guide).Subtitle(title).Link(upgrade);

    PageSection? GetCapacityElements(SurvivalGuideProperties guide)
    {
        var prefab = building.Prefab;
        var (house, cote) = (prefab.Get<House>(), prefab.Get<BirdHouse>());
        var (storage, battery) = (prefab.Get<Storage>(), prefab.Get<EnergyStorage>());
        // Without this check a heading could stand with no rows under it, so a new kind of
        // capacity has to be added here as well as below.
        if (!house.Exists() && !cote.Exists() && !storage.Exists() && !battery.Exists()) return null;

        var section = new PageSection(guide).Subtitle(guide.CapacityString);
        if (house.Exists()) section.Value(guide.DrifterString, $"{house.Properties.Capacity}", guide.HouseSprite);
        if (cote.Exists()) section.Value(guide.BirdString, $"{cote.BirdCapacity}", guide.BirdhouseSprite);
        if (storage.Exists()) AddStorageRows(section, guide, storage);
        if (battery.Exists())
            section.Value(guide.StorageString, $"{battery.EnergyCapacity:F0} {guide.EnergyStorageString}",
                guide.EnergyStorageSprite);
        return section.Spacer();
    }

    static void AddStorageRows(PageSection section, SurvivalGuideProperties guide, Storage storage)
    {
        if (storage.DryCapacity > 0)
        {
            // Each tag is one bit: 0100 counts one and isn't mixed, 0110 counts two and is.
            var isMixed = uint.PopCount((uint)storage.FilterTags) > 1;
            // A single tag takes its name and icon from the type of the first item that carries
            // it. If there is no such item, type stays null and the row falls back to the mixed
            // wording and the general storage icon.
            var type = isMixed
                ? null
                : guide.ItemSettings.ReturnItemPropertiesWithTag(storage.FilterTags).FirstOrDefault()?.ItemType;
            section.Value(guide.StorageString, $"{storage.DryCapacity} {type?.Name ?? guide.MixedStorageString}",
                type?.Icon ?? guide.StorageSprite);
        }
        if (storage.LiquidCapacity > 0)
            section.Value(guide.StorageString, $"{storage.LiquidCapacity} {guide.LiquidStorageString}",
                guide.LiquidStorageSprite);
    }

    PageSection? GetProductionElements(SurvivalGuideProperties guide)
    {
        if (building.Prefab.Get<Producer>()?.Properties is not { } production) return null;
        var section = new PageSection(guide).Subtitle(guide.ProductionString);
        // Only the first recipe is asked for its attribute; a later recipe with another one
        // doesn't change the row. The row also needs a production project, whose assignment gives
        // the icon.
        if (production is { Recipes: [{ Attribute: not DrifterAttributes.AttributeType.None } first,
            ..], ProductionProject: { } job }
            && guide.DrifterAttributes.ReturnAttribute(first.Attribute) is { } attribute)
            section.Value(guide.DrifterProducerAttributeString, attribute.Name.Text,
                ProjectSettings.Instance.ReturnAssignmentSetting(job.AssignmentType)?.Sprite, attribute.SurvivalGuideLink);
        if (production.NeedsEnergy)
        {
            // A stove takes its energy from a fuel, not from the grid.
            var fuel = production.EnergyItem?.HasAnyTag(Item.Tags.Fuel) == true ? production.EnergyItem : null;
            // The minus marks consumption, against the plus in GetElectricityOutputElements. With
            // a fuel the row leads to the fuel's page; otherwise the link is empty.
            section.Value(guide.EnergyPerSecondString, $"-{production.EnergyCost:F0}",
                fuel?.InventorySprite ?? guide.EnergyConsumptionSprite, fuel?.SurvivalGuideIdentifier ?? "");
            if (fuel is not null) AddFuelRows(section, guide, fuel, production.FuelBurnTime);
        }
        foreach (var recipe in production.Recipes)
            section.Recipe(recipe, GetDurationString(recipe.GetBalancing().ProductionTime, guide));
        return section;
    }

    PageSection[] GetElectricityOutputElements(SurvivalGuideProperties guide)
    {
        var burner = building.Prefab.Get<EnergyItemProducer>();
        // The components are tried in this order and their rates aren't added up: a burner's rate
        // hides that of a passive generator on the same prefab.
        var rate = burner.OrNull()?.PowerRate
            ?? building.Prefab.Get<EnergyManualProducer>()?.RechargeSpeed
            ?? building.Prefab.Get<EnergyPassiveGenerator>()?.BaseEnergyRate;
        if (rate is null) return [];

        var rows = new PageSection(guide).Value(guide.EnergyPerSecondString, $"+{rate:F0}", guide.EnergyProductionSprite);
        if (burner.Exists()) AddFuelRows(rows, guide, burner.EnergyItemProperties, burner.MaxBurnTime);
        return [new PageSection(guide).Subtitle(guide.EnergyOutputString), rows];
    }

    /// <summary>
    /// The fixed 1 ties the burn time to a single item of fuel. The time stays in seconds however
    /// long it is: 90 is written as 90 seconds, not split into minutes.
    /// </summary>
    static void AddFuelRows(PageSection rows, SurvivalGuideProperties guide, ItemProperties fuel, float burnTime) => rows
        .Value(guide.ProductionCostString, $"{fuel.LocalizedName} 1", fuel.InventorySprite, fuel.SurvivalGuideIdentifier,
            guide.ResourceBackgroundSprite, fuel.ItemType.Color)
        .Value(guide.ResourceBurnTimeString, GetDurationStringSeconds(burnTime, guide), guide.TimeSprite);

    PageSection? GetTutorialElements(SurvivalGuideProperties guide) => building.TutorialPageID == TutorialID.None
        ? null
        : new PageSection(guide).Subtitle(guide.TutorialString).Tutorial(building.TutorialPageID);
}
