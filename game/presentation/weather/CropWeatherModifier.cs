using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>How well one kind of crop or fish grows, by the temperature.</summary>
public sealed class CropWeatherModifier
{
    [Authored] PersistentProperties _key = null!;
    [Authored] Curve _efficiencyCurve = null!;

    public PersistentProperties Key => _key;

    /// <summary>In the present weather; 1 is the normal pace.</summary>
    public float Efficiency { get; private set; } = 1;

    public void EvaluateEfficiency(WeatherSample sample) => Efficiency = GetEfficiencyAtTemperature(sample.Temperature);

    public float GetEfficiencyAtTemperature(float temperature) => _efficiencyCurve.Evaluate(temperature);
}

/// <summary>A set of crop modifiers, in which a later one overrides an earlier one of the same key.</summary>
public sealed class CropWeatherModifierCollection : Asset
{
    [Authored] CropWeatherModifier[] _modifiers = [];

    public bool TryGetModifier([NotNullWhen(true)] out CropWeatherModifier? modifier, PersistentProperties key) =>
        (modifier = Array.FindLast(_modifiers, entry => entry.Key == key)) is not null;
}
