namespace WrackleGame;

/// <summary>A number that depends on one property of the weather.</summary>
public class WeatherPropertyCurve
{
    [Authored] WeatherProperty _weatherProperty;
    [Authored] Curve _curve = null!;

    public float Evaluate() => _curve.Evaluate(WeatherManager.GetPropertyValue(_weatherProperty));
}

/// <summary>A factor that depends on the weather.</summary>
public sealed class WeatherModifier : WeatherPropertyCurve
{
    public float Apply(float value) => value * Evaluate();
}
