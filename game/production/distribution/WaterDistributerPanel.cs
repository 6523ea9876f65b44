namespace WrackleGame;

/// <summary>A field's water: how much is there and is drunk, and when and how much more is fetched.</summary>
public sealed class WaterDistributerPanel : UiElement, IBuildablePanelElement
{
    [Authored] ItemProperties _itemProperties = null!;
    [Authored] Image _availableSlider = null!, _consumptionSlider = null!;
    [Authored] Slider _refillThresholdSlider = null!, _refillAmountSlider = null!;
    [Authored] UnitField _availableField = null!, _consumptionField = null!;
    [Authored] UnitField _refillThresholdField = null!, _refillAmountField = null!;
    [Authored] UnitField _evaporationField = null!, _absorbtionField = null!;
    [Authored] SceneObject _weatherFieldContainer = null!;

    ItemToDistribute? _itemToDistribute;
    FieldWeatherModifier? _fieldWeatherModifier;

    public BuildablePanelElementId Id => BuildablePanelElementId.WaterDistribution;

    protected override void OnCreated()
    {
        _refillThresholdSlider.ValueChanged.Add(value => _itemToDistribute?.SetRefillThrehold(value));
        _refillAmountSlider.ValueChanged.Add(value => _itemToDistribute?.SetRefillAmount(value));
    }

    protected override void OnLateFrame()
    {
        if (_itemToDistribute is not { } water) return;
        _availableSlider.FillAmount = water.Available / water.Capacity;
        _consumptionSlider.FillAmount = water.Consumption / water.Capacity;
        _availableField.Show(water.Available);
        _consumptionField.Show(water.Consumption);
        // The rule also changes by itself, whenever a crop ripens or starts again.
        _refillThresholdSlider.SetValueWithoutNotify(water.RefillThreshold);
        _refillAmountSlider.SetValueWithoutNotify(water.RefillAmount);
        _refillThresholdField.Show(water.RefillThreshold);
        _refillAmountField.Show(water.RefillAmount);
        if (!_fieldWeatherModifier.Exists()) return;
        _evaporationField.Show(_fieldWeatherModifier.Evaporation * TimeManager.CycleDuration);
        _absorbtionField.Show(_fieldWeatherModifier.Absorbtion * TimeManager.CycleDuration);
    }

    public bool Activate(Buildable buildable, bool finished)
    {
        _itemToDistribute = null;
        if (!finished || !buildable.TryReturnBuildableExtendable<ItemDistributer>(out var distributer)) return false;
        if (!distributer.TryReturnItemToDistribute(_itemProperties, out var water)) return false;
        SceneObject.SetActive(true);
        _refillThresholdSlider.Max = _refillAmountSlider.Max = water.Capacity;
        _itemToDistribute = water;
        _fieldWeatherModifier = distributer.Get<FieldWeatherModifier>();
        _weatherFieldContainer.SetActive(_fieldWeatherModifier.Exists());
        OnLateFrame();
        return true;
    }

    public void Deactivate()
    {
        _itemToDistribute = null;
        SceneObject.SetActive(false);
    }
}
