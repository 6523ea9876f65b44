namespace WrackleGame;

/// <summary>Recolours the light of the hour while it is enabled.</summary>
public sealed class WeatherLight : Component
{
    [Authored] LightFilter _filter = null!;

    protected override void OnEnabled() => Daylight.Filter = _filter;

    protected override void OnDisabled()
    {
        // The next weather's light may have been switched on first.
        if (ReferenceEquals(Daylight.Filter, _filter)) Daylight.Filter = null;
    }
}
