/*
 * Shows one grid component as a row, with a charge bar for a storage and a start slider for an
 * on-demand generator. Initialize sets what stays the same for that component, and needs it to
 * have a connector. UpdateOverview, run from there and on late frames, renews number, colour and
 * charge from EnergyReading.
 */
namespace WrackleGame;

/// <summary>One generator, workshop or storage on a grid's page. A click goes to its building.</summary>
public sealed class EnergyGridOverviewSlotUI : UiElement
{
    [Authored] Button _button = null!;
    [Authored] Image _image = null!;
    [Authored] Label _name = null!, _amountText = null!;
    [Authored] Image _charge = null!;
    [Authored] EnergyFillSlider _energyPercentageSlider = null!;
    [Authored] Color _activeColor = Color.White, _inactiveColor = Color.White;

    IEnergyGridComponent? _component;

    /// <summary>
    /// Looks the component up at the click, as Initialize may have changed it, and does nothing if
    /// it or its connector is gone.
    /// </summary>
    protected override void OnCreated() => _button.Clicked.Add(() => _component.OrNull()?.Connector.OrNull()?.SelectOwner());

    protected override void OnLateFrame() => UpdateOverview();

    public void Initialize(IEnergyGridComponent component)
    {
        _component = component;
        (_image.Sprite, _name.Text) = (component.Connector!.IconSprite, component.Connector.Name);
        _charge.Transform.Parent!.SceneObject.SetActive(component is IEnergyGridStorage);
        _energyPercentageSlider.SceneObject.SetActive(component is OnDemandEnergyGenerator);
        if (component is OnDemandEnergyGenerator generator) _energyPercentageSlider.Show(generator);
        UpdateOverview();
    }

    void UpdateOverview()
    {
        // A component that is gone or has no reading leaves the last text standing.
        if (!_component.Exists() || EnergyReading.Of(_component) is not { } reading) return;
        (_amountText.Text, _amountText.Color) = (reading.Text, reading.IsActive ? _activeColor : _inactiveColor);
        if (_component is IEnergyGridStorage storage) _charge.FillAmount = storage.NormalizedEnergyAmount;
    }
}
