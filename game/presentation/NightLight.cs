/*
 * Fades the lights below this object between dark and their full intensity. On start it records
 * them and registers with the time manager, until it is destroyed. SetEnabled either jumps or
 * starts a routine, and both ways end in SetBrightness, which keeps the shared brightness in step
 * with the lights.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Lamps of the town that burn at night. The time manager switches them, one house after the other.</summary>
public sealed class NightLight : SceneBehaviour
{
    /// <summary>
    /// Intensity as found at start. Brightness scales this value and not the light's present one,
    /// so repeated fades lose nothing.
    /// </summary>
    readonly List<(Light light, float intensity)> _lights = [];
    float _brightness = 1;

    protected override void OnStarted()
    {
        foreach (var light in GetAllInChildren<Light>(includeInactive: true)) _lights.Add((light, light.Intensity));
        GameManager.TimeManager?.RegisterNightLight(this);
    }

    protected override void OnDestroyed() => GameManager.TimeManager?.UnregiserNightLight(this);

    public void SetColor(Color color)
    {
        foreach (var (light, _) in _lights) light.Color = color;
    }

    public void SetEnabled(bool enabled, float duration)
    {
        // A fade still running would pull against the new one, which goes on from the brightness
        // reached so far.
        StopAllRoutines();
        if (duration > 0 && IsActiveAndEnabled) StartRoutine(FadeTo(enabled ? 1 : 0, duration));
        else SetBrightness(enabled ? 1 : 0);
    }

    IEnumerator FadeTo(float target, float duration)
    {
        while (_brightness != target)
        {
            // Duration is meant for the whole way from 0 to 1: from 0.5 to 0 with a duration of 4
            // takes about 2 seconds.
            SetBrightness(Numbers.MoveTowards(_brightness, target, Clock.Delta / duration));
            yield return null;
        }
    }

    void SetBrightness(float brightness)
    {
        _brightness = brightness;
        foreach (var (light, intensity) in _lights)
        {
            light.Intensity = intensity * brightness;
            light.Enabled = brightness > 0;
        }
    }
}
