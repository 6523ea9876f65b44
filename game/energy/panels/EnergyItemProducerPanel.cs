/*
 * Shows a generator's fuel and lets the player set its refill and start points. OnShown fills in
 * what depends on the generator, sliders included. Refresh then moves the burn bar, and calls
 * UpdateItems only when FuelCount differs from _shownFuel, the count last drawn.
 */
namespace WrackleGame;

/// <summary>A fuel generator's stock and fire, and when it orders and starts.</summary>
public sealed class EnergyItemProducerPanel : EnergyPanelElement<EnergyItemProducer>
{
    [Authored] Label _itemName = null!, _itemDescription = null!;
    [Authored] Image _burnSlider = null!;
    [Authored] LabelledValueSlider _refillAmountPointSlider = null!;
    [Authored] EnergyFillSlider _energyFillSlider = null!;
    [Authored] ItemCounterSlot _energyItemSlot = null!;

    int _shownFuel;

    public override BuildablePanelElementId Id => BuildablePanelElementId.EnergyItemProducer;

    protected override void OnShown()
    {
        var fuel = Shown.EnergyItemProperties;
        (_itemName.Text, _itemDescription.Text) = (fuel.LocalizedName, fuel.LocalizedDescription);
        _energyFillSlider.Show(Shown);
        // The listener is off while range and value are set, or the slider could write a value
        // from its setup into the generator. Removing it first also keeps repeated showings from
        // adding it twice.
        _refillAmountPointSlider.ValueChanged.Remove(UpdateInventoryRefillAmountPoint);
        _refillAmountPointSlider.SetMinMaxValues(0, Shown.ImportCapacity);
        _refillAmountPointSlider.Value = Shown.InventoryRefillAmountPoint;
        _refillAmountPointSlider.ValueChanged.Add(UpdateInventoryRefillAmountPoint);
        UpdateItems();
    }

    protected override void Refresh()
    {
        if (Shown.FuelCount != _shownFuel) UpdateItems();
        // Shows what is left of the burn: a timer at 4 of 10 fills 0.6. Without fuel the bar is
        // empty.
        _burnSlider.FillAmount = _shownFuel > 0 ? 1 - Shown.BurnTimer / Shown.MaxBurnTime : 0;
    }

    void UpdateItems() => _energyItemSlot.Initialize(Shown.EnergyItemProperties, _shownFuel = Shown.FuelCount, true);

    void UpdateInventoryRefillAmountPoint(float fillPoint) => Shown.SetInventoryRefillAmountPoint((int)fillPoint);
}
