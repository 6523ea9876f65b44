namespace WrackleGame;

/// <summary>A kind of fish that can be bred. Feed is counted in grams.</summary>
public sealed class FishProperties : PersistentProperties
{
    [Authored] ItemProperties _broodItemProperties = null!;
    [Authored] ItemProperties _harvestProperties = null!;
    [Authored] FeedProperties _feedProperties = null!;
    [Authored, Limit(1)] float _feedRequirementBrooding = 100;
    [Authored, Limit(1)] float _feedRequirementGrowing = 100;
    [Authored, Limit(1)] float _feedConsumptionPerDay = 100;
    [Authored, Limit(1)] int _offspringMaximum = 2;

    public override Types Type => Types.FishProperties;

    /// <summary>What it takes to start one broodfish.</summary>
    public ItemProperties BroodItemProperties => _broodItemProperties;
    public ItemProperties HarvestProperties => _harvestProperties;
    public FeedProperties FeedItemProperties => _feedProperties;

    /// <summary>From one spawning to the next.</summary>
    public float FeedRequirementBrooding => _feedRequirementBrooding;
    public float FeedRequirementGrowing => _feedRequirementGrowing;
    public float FeedConsumptionPerDay => _feedConsumptionPerDay;

    /// <summary>The young of each spawning.</summary>
    public int OffspringMaximum => _offspringMaximum;
}
