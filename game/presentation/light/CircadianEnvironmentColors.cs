namespace WrackleGame;

/// <summary>A region's colours over the day-night blend, laid over the sky's light as a <see cref="LightFilter"/>.</summary>
public sealed class CircadianEnvironmentColors : IBlendableVisual
{
    [Authored] ColorGradient? _sunColor, _skyColor, _equatorColor, _groundColor, _deepWaterColor, _shallowWaterColor;
    [Authored] float _haze = 1;

    public void Blend(float blend)
    {
        var filter = new LightFilter
        {
            Sun = At(_sunColor),
            AmbientAbove = At(_skyColor),
            SkyTop = At(_skyColor),
            Horizon = At(_equatorColor),
            AmbientBelow = At(_groundColor),
            WaterDeep = At(_deepWaterColor),
            WaterShallow = At(_shallowWaterColor),
            Haze = _haze,
        };
        Daylight.Now = filter.Apply(Daylight.Unfiltered);

        Color At(ColorGradient? gradient) => gradient?.Evaluate(blend) ?? Color.Clear;
    }
}

/// <summary>A lamp over the day-night blend.</summary>
public sealed class CircadianLighting : IBlendableVisual
{
    [Authored] Light _light = null!;
    [Authored] ColorGradient _color = null!;
    [Authored] LerpedFloat _intensity, _range;

    public void Blend(float blend) =>
        (_light.Color, _light.Intensity, _light.Range) = (_color.Evaluate(blend), _intensity.Lerp(blend), _range.Lerp(blend));
}
