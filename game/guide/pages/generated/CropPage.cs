/*
 * Builds a page for each decoration that is a crop; other decorations are passed over.
 * GenerateWidgets joins five sections in reading order: description, weight, planting cost, water
 * and growth, and yield. None of them can be null, so each page holds all five.
 */
namespace WrackleGame;

/// <summary>What a crop grows from, what it drinks, how long it grows and what it yields.</summary>
public sealed class CropPage(CropDecorationProperties crop)
    : Page(crop.SurvivalGuideIdentifier, new(crop.LocalizedNameTerm), crop.Icon)
{
    const int WaterId = 0;

    public CropDecorationProperties Properties => crop;

    public static IEnumerable<Page> Generate(DecorationProperties[] decorations) =>
        decorations.OfType<CropDecorationProperties>().Select(crop => new CropPage(crop));

    protected override List<WidgetContainer> GenerateWidgets(SurvivalGuideProperties guide) => PageSection.Join(
        new PageSection(guide).Paragraph(crop.Description),
        ReturnResourceInfo(guide),
        ReturnSeed(guide),
        ReturnWaterInfo(guide),
        new PageSection(guide).Subtitle(guide.HarvestYieldString).Item(crop.Yield));

    PageSection ReturnResourceInfo(SurvivalGuideProperties guide)
    {
        // Where items have no weight, the section still comes back, with its spacer alone.
        var section = new PageSection(guide);
        if (ResourcePage.ItemsHaveWeight) section.Value(guide.WeightString, $"{crop.Weight}", guide.WeightSprite);
        return section.Spacer();
    }

    PageSection ReturnSeed(SurvivalGuideProperties guide)
    {
        var section = new PageSection(guide).Subtitle(guide.PlantingCostString);
        foreach (var seed in crop.RequiredResources) section.Item(seed);
        return section.Spacer();
    }

    PageSection ReturnWaterInfo(SurvivalGuideProperties guide)
    {
        // The water rows borrow the icon of the item with this id, the last one if several share
        // it; without such an item the icon is null.
        var water = guide.ItemSettings.ItemProperties.LastOrDefault(kind => kind.Id == WaterId)?.InventorySprite;
        return new PageSection(guide)
            .Value(guide.WaterRequirementString, $"{crop.WaterRequirement} ml", water)
            .Value(guide.DailyConsumptionString, $"{crop.WaterConsumption} ml", water)
            .Value(guide.GrowthCycleString, crop.GetGrowthCycleFormatted(), guide.GrowthCycleSprite);
    }
}
