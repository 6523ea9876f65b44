namespace WrackleGame;

/// <summary>What a weather does to every surface.</summary>
public sealed class GlobalShaderSettings : Asset
{
    /// <summary>Multiplies all colours, as strongly as the exposure says.</summary>
    [Authored] Color _globalWeatherOverlayColor = Color.White;
    [Authored] float _globalWeatherOverlayExposure;
    /// <summary>How wet things shine.</summary>
    [Authored] float _globalWeatherSpecularValue;
    [Authored] bool _globalWeatherSnow;

    public void Apply()
    {
        var globals = ShaderGlobals.Values;
        globals.Set("_GlobalWeatherOverlayColor", _globalWeatherOverlayColor);
        globals.Set("_GlobalWeatherOverlayExposure", _globalWeatherOverlayExposure);
        globals.Set("_GlobalWeatherSpecularValue", _globalWeatherSpecularValue);
        globals.Set("_GlobalWeatherSnow", _globalWeatherSnow ? 1f : 0);
    }
}
