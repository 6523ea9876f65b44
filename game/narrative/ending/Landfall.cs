namespace WrackleGame;

/// <summary>The first sight of Upper Landing, out of the mist. Its camera takes over from the chart's for good.</summary>
public sealed class Landfall : Component
{
    [Authored] Camera _camera = null!;
    /// <summary>The fog's density at first, and once it has lifted.</summary>
    [Authored] float _mist = 0.04f, _haze = 0.002f;
    /// <summary>Seconds in which two thirds of the mist lift.</summary>
    [Authored] float _pace = 2;
    /// <summary>Whatever the town has sailed through.</summary>
    [Authored] Weather _weather = null!;

    float _age;

    protected override void OnStarted()
    {
        // The chart's table reaches as far as this.
        _camera.Layers &= ~(int)WorldLayers.Map;
        _camera.FogDensity = _mist;
    }

    protected override void OnFrame()
    {
        _age += Clock.UnscaledDelta;
        _camera.FogDensity = Numbers.Lerp(_haze, _mist, MathF.Exp(-_age / _pace));
        // The talk has stopped the game, and the sea with it.
        Waves.Time += Clock.UnscaledDelta;
    }

    // Not only at the start: after a load the chart opens when the talk has already begun.
    protected override void OnLateFrame()
    {
        foreach (var other in Camera.All.ToArray())
            if (other != _camera && other.Target is null) other.Enabled = false;
        WaterManager.ClearTint();
        WeatherManager.Instance?.SetSample(_weather);
    }
}
