namespace WrackleGame;

/// <summary>What one kind of fish eats, and how fast it breeds.</summary>
public sealed class FishFarmInfoPage : UiElement
{
    [Authored] Label _feedName = null!;
    [Authored] UnitField _feedWeightField = null!, _dailyConsuptionField = null!;
    [Authored] Label _broodCycleField = null!, _eggsPerBroodField = null!, _growthCycleField = null!;

    public void Initialize(AquaFarm farm, FishProperties kind)
    {
        _feedName.Term = kind.FeedItemProperties.NameTerm;
        _feedWeightField.Show(farm.ItemDistributer.UnitsPerItem);
        _dailyConsuptionField.Show(kind.FeedConsumptionPerDay);
        _broodCycleField.Text = $"{kind.FeedRequirementBrooding / kind.FeedConsumptionPerDay:0.#}";
        _growthCycleField.Text = $"{kind.FeedRequirementGrowing / kind.FeedConsumptionPerDay:0.#}";
        _eggsPerBroodField.Text = $"{kind.OffspringMaximum}";
    }
}
