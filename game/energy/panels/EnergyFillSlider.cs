namespace WrackleGame;

/// <summary>Sets how low the storages must be before a generator starts. The slider counts per cents.</summary>
public sealed class EnergyFillSlider : UiElement
{
    [Authored] Slider _slider = null!;

    OnDemandEnergyGenerator? _generator;

    protected override void OnCreated() =>
        _slider.ValueChanged.Add(percent => _generator.OrNull()?.SetEnergyFillPercentage(percent / 100));

    public void Show(OnDemandEnergyGenerator generator)
    {
        _generator = generator;
        _slider.SetValueWithoutNotify(generator.EnergyFillPercentage * 100);
    }
}
