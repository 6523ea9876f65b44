/*
 * Declares the authored sprites, colours and labels for the rows of generated pages. It has fields
 * only: the lookups and the building of chapters are in the other half of this partial class,
 * which also names the base class. Pages get at these fields through the properties object that is
 * handed to their GenerateWidgets.
 */
namespace WrackleGame;

/// <summary>The icons, colours and labels of the generated pages' rows.</summary>
public sealed partial class SurvivalGuideProperties
{
    /// <summary>
    /// The attribute applies to each name in the line, so each is an authored field of its own.
    /// These may be null, and readers have to allow for a row without an icon.
    /// </summary>
    [Authored] public Sprite? SizeSprite, WeightSprite, BeautySprite, ResearchSprite, TimeSprite;
    [Authored] public Sprite? StorageSprite, LiquidStorageSprite, EnergyStorageSprite, HouseSprite, BirdhouseSprite;
    [Authored] public Sprite? EnergyConsumptionSprite, EnergyProductionSprite, PollutionSprite, CaloriesSprite;
    [Authored] public Sprite? GrowthCycleSprite, TemperatureSprite, CloudDensitySprite, WindSpeedSprite;

    /// <summary>
    /// Not nullable, unlike the sprites above; null! only quiets the compiler, so the asset has to
    /// supply it.
    /// </summary>
    [Authored] public Sprite AffinitySprite = null!;
    [Authored] public Color AffinitySpriteColor = Color.White;
    [Authored] public float AffinitySpriteSize = 40;
    [Authored] public Sprite? ResourceBackgroundSprite, ItemTypeBackgroundSprite;
    [Authored] public Color ResourceBackgroundSpriteColor = Color.White;

    /// <summary>
    /// The channels are red, green and blue, so the defaults are green for positive, red for
    /// negative and black for neutral.
    /// </summary>
    [Authored] public Color BackgroundPositiveModifierColor = new(0, 1, 0);
    [Authored] public Color BackgroundNegativeModifierColor = new(1, 0, 0);
    [Authored] public Color BackgroundNeutralModifierColor = Color.Black;

    // Buildings
    [Authored] public TermRef CategoryString, DimensionsString, WeightString, BeautyString;
    /// <summary>
    /// A label can lack a translation; GetOrDefault on a TermRef then gives the caller's fallback.
    /// </summary>
    [Authored] public TermRef ResearchCostString, TechnologyString, ResearchKnowledgeRequirementString;
    [Authored] public TermRef ResearchExpertiseRequirementString, ResearchBackgroundRequirementString;
    [Authored] public TermRef BuildingCostString, ConstructionTimeString, ModuleCostString;
    [Authored] public TermRef UpgradesToString, UpgradesFromString;
    [Authored] public TermRef CapacityString, DrifterString, BirdString;
    [Authored] public TermRef StorageString, MixedStorageString, LiquidStorageString, EnergyStorageString;
    [Authored] public TermRef ProductionString, DrifterProducerAttributeString, ProductionCostString;
    [Authored] public TermRef EnergyOutputString, EnergyPerSecondString, ResourceBurnTimeString, TutorialString;

    /// <summary>With the parameters DURATIONMINUTES and DURATIONSECONDS.</summary>
    [Authored] public TermRef MinutesString, SecondsString;

    // Items and crops
    [Authored] public TermRef ItemTypeString, FoodQualityString, CaloriesString, FoodPollutionString;
    [Authored] public TermRef FoundInString, ProducedInString, UsedInString, FuelForString, NeededForString;
    [Authored] public TermRef PlantingCostString, WaterRequirementString, DailyConsumptionString;
    [Authored] public TermRef GrowthCycleString, HarvestYieldString;

    // Drifters and weather
    [Authored] public TermRef ExampleString, ExampleNameString;
    [Authored] public TermRef AttributesString, TemperatureString, CloudDensityString, WindSpeedString;
}
