/*
 * Holds the authored amounts from which ExpertiseManager works out experience and the cost of
 * research points and drifter levels. Costs rise in a straight line with the level. Work pays a
 * flat amount, except that production depends on the chosen mode and fish are looked up in one of
 * two tables.
 */
using static WrackleGame.DrifterAttributes;

namespace WrackleGame;

/// <summary>What each kind of work teaches, and what levels and research points cost.</summary>
public sealed class ExpertiseProperties : Asset
{
    public enum Mode { PerSecond = 0, PerItem = 1 }

    public readonly record struct FishExperience([field: Authored] ItemProperties Fish, [field: Authored] float Experience);

    [Authored] int _maximumLevel = 15;
    /// <summary>
    /// The limits on this and the next field keep the town's requirement above zero.
    /// ExpertiseManager divides by it, and its loop for research points would not end with a step
    /// of 0.
    /// </summary>
    [Authored, Limit(1)] float _communityBaseExperienceRequirement = 300;
    [Authored, Limit(0)] float _communityPerLevelExperienceRequirement = 100;
    [Authored] float _drifterBaseExperienceRequirement = 300;
    [Authored] float _drifterPerLevelExperienceRequirement = 100;
    [Authored] float _salvageExperience = 10;
    [Authored] FishExperience[] _fishingChairExperiences = [];
    [Authored] FishExperience[] _fishingBoatExperiences = [];
    [Authored] float _constructionExperience = 10;
    [Authored] float _haulExperience = 10;
    /// <summary>
    /// Decides which of the amounts below count for production: PerSecond uses the rate, PerItem
    /// the recycling, cooking and liquids amounts.
    /// </summary>
    [Authored] Mode _productionExperienceMode;
    [Authored] float _productionExperiencePerSecond = 10;
    [Authored] float _recycleExperience = 10;
    [Authored] float _cookingExperience = 10;
    [Authored] float _liquidsExperience = 10;
    [Authored] float _researchExperience = 10;
    [Authored] float _energyGeneratedExperience = 0.1f;

    /// <summary>The most points that can be bought in one attribute.</summary>
    public int MaximumLevel => _maximumLevel;

    public float SalvageExperience => _salvageExperience;
    public float ConstructionExperience => _constructionExperience;
    public float HaulExperience => _haulExperience;
    public float ResearchExperience => _researchExperience;
    public float EnergyGeneratedExperience => _energyGeneratedExperience;

    /// <summary>
    /// The level is the number of points already earned, so with the defaults the first point costs
    /// 300, the second 400 and the sixth 800.
    /// </summary>
    public float ReturnCommunityLevelRequirement(int level) =>
        _communityBaseExperienceRequirement + _communityPerLevelExperienceRequirement * level;

    public float ReturnDrifterLevelRequirement(int level) =>
        _drifterBaseExperienceRequirement + _drifterPerLevelExperienceRequirement * level;

    /// <summary>
    /// Per second, a recipe of 30 seconds at a rate of 10 with 5 of its own gives 30 * 10 + 5 =
    /// 305. Per item, neither its time nor its own experience counts.
    /// </summary>
    public float ReturnProductionExperience(Producer.Recipe recipe) => _productionExperienceMode == Mode.PerSecond
        ? recipe.ProductionTime * _productionExperiencePerSecond + recipe.ProductionExperience
        : ReturnAttributeExperience(recipe.Attribute);

    /// <summary>
    /// A recipe with an attribute that has no arm here throws in PerItem mode, yet works in
    /// PerSecond mode, which doesn't come this way.
    /// </summary>
    public float ReturnAttributeExperience(AttributeType attributeType) => attributeType switch
    {
        AttributeType.Liquids => _liquidsExperience,
        AttributeType.Recycling => _recycleExperience,
        AttributeType.Cooking => _cookingExperience,
        _ => throw new NotSupportedException($"Recipes of {attributeType} give no experience per item."),
    };

    /// <summary>
    /// Boat and chair have separate tables, so a fish that can be caught both ways needs an entry
    /// in both. The first match counts; a missing fish is logged and gives 0 rather than stopping
    /// the work.
    /// </summary>
    public float ReturnFishingExperience(ItemProperties fish, bool isFishingFromBoat)
    {
        foreach (var entry in isFishingFromBoat ? _fishingBoatExperiences : _fishingChairExperiences)
            if (entry.Fish == fish) return entry.Experience;
        Log.Error(
            $"Fish of type \"{fish.Name}\" is not present in Fishing {(isFishingFromBoat ? "Boat" : "Chair")} experience table " +
            "and therefore cannot award experience!", this);
        return 0;
    }
}
