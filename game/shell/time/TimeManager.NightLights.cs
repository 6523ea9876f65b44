/*
 * Keeps the registered lamps in step with the light of the day. OnFrame calls UpdateNightLights,
 * which compares the wanted state with _nightLightsEnabled and acts only on a change. The first
 * result is applied at once; later ones run through SwitchNightLights, lamp by lamp.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Switches the town's lamps at dusk and dawn, one after the other.</summary>
public sealed partial class TimeManager
{
    [Authored] ColorGradient _nightLightColor = new(new ColorStop(0, new(1, 0.77f, 0.48f)));
    [Authored] RangedFloat _nightLightActive = new(0.5f, 1);
    [Authored] float _nightLightTransitionTime = 0.1f;
    [Authored] RangedFloat _nightLightDelayRange = new(0.1f, 0.25f);
    /// <summary>Percent.</summary>
    [Authored] int _nightLightDelayChance;

    readonly List<NightLight> _nightLights = [];
    bool? _nightLightsEnabled;

    public void RegisterNightLight(NightLight light)
    {
        if (_nightLights.Contains(light)) return;
        _nightLights.Add(light);
        light.SetColor(_nightLightColor.Evaluate(Dice.Shared.Range(0f, 1f)));
        // Before the first update the state is null, which counts as off here; that update then
        // sets all registered lamps.
        light.SetEnabled(_nightLightsEnabled is true, 0);
    }

    public void UnregiserNightLight(NightLight light)
    {
        if (_nightLights.Remove(light)) light.SetEnabled(false, 0);
    }

    void UpdateNightLights()
    {
        var enabled = Daylight.Held is { } held
            ? held.Lamps > 0
            : CurrentDay is { } day && _nightLightActive.ReturnContainsValue(LightAt(day.CurrentTime));
        if (enabled == _nightLightsEnabled) return;
        // A town that is loaded at night is already lit.
        var atOnce = _nightLightsEnabled is null;
        _nightLightsEnabled = enabled;
        // Ends a sweep still under way, which would otherwise go on setting lamps to the previous
        // state.
        StopAllRoutines();
        if (atOnce) _nightLights.ForEach(light => light.SetEnabled(enabled, 0));
        else StartRoutine(SwitchNightLights(enabled));
    }

    IEnumerator SwitchNightLights(bool enabled)
    {
        // Works on a copy, because lamps may register or leave during the waits and a changed list
        // would break the loop.
        foreach (var light in _nightLights.ToArray())
        {
            if (!light.Exists()) continue;
            light.SetEnabled(enabled, _nightLightTransitionTime);
            // A chance of 0 switches all lamps in one frame; 25 pauses after about one lamp in
            // four.
            if (Dice.Shared.Range(0, 100) < _nightLightDelayChance)
                yield return Wait.Seconds(_nightLightDelayRange.ReturnRandom());
        }
    }
}
