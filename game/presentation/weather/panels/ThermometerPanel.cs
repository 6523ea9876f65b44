namespace WrackleGame;

/// <summary>How well a crop grows at a ladder of temperatures, and where on it the weather stands.</summary>
public sealed class ThermometerPanel : UiElement
{
    public readonly record struct EfficiencyColor([field: Authored] float MinValue, [field: Authored] Color Color);

    /// <summary>One step of the ladder: its figure, the mark beside it, and its part of the bar.</summary>
    public readonly record struct GrowthPercentageGroup(
        [field: Authored] Label Label, [field: Authored] Image Image, [field: Authored] Image BarSegment);

    const float FirstStepAboveMin = 2, StepDegrees = 10;

    [Authored] Slider _slider = null!;
    [Authored] float _tempMin = -10, _tempMax = 50;
    /// <summary>The coldest first.</summary>
    [Authored] GrowthPercentageGroup[] _growthPercentageGroups = [];
    [Authored] Color _percentageEnabled, _percentageDisabled;
    /// <summary>In ascending order.</summary>
    [Authored] EfficiencyColor[] _efficiencyColorMap = [];

    public void SetSelectedCrop(CropDecorationProperties crop)
    {
        var manager = WeatherManager.Instance!;
        var modifier = manager.Settings.FindCropModifier(crop);
        var share = (manager.Temperature - _tempMin) / (_tempMax - _tempMin);
        _slider.Value = share;
        var currentStep = Numbers.FloorToInt(share * _growthPercentageGroups.Length);
        foreach (var (step, (label, image, barSegment)) in _growthPercentageGroups.Index())
        {
            // Today's step tells today's growth, or it would contradict the figure that the panel gives for it.
            var isToday = step == currentStep;
            var degrees = isToday ? manager.Temperature : _tempMin + FirstStepAboveMin + StepDegrees * step;
            var efficiency = modifier?.GetEfficiencyAtTemperature(degrees) ?? 1;
            label.Color = image.Color = isToday ? _percentageEnabled : _percentageDisabled;
            label.Text = $"{Numbers.RoundToInt(efficiency * 100)} %";
            barSegment.Color = GetEfficiencyColor(efficiency);
        }
    }

    /// <summary>Magenta tells the author that the colours don't reach low enough.</summary>
    public Color GetEfficiencyColor(float efficiency) =>
        _efficiencyColorMap.LastOrDefault(entry => efficiency >= entry.MinValue, new(0, new(1, 0, 1))).Color;
}
