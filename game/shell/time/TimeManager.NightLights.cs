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
    bool _nightLightsEnabled;

    public void RegisterNightLight(NightLight light)
    {
        if (_nightLights.Contains(light)) return;
        _nightLights.Add(light);
        light.SetColor(_nightLightColor.Evaluate(Dice.Shared.Range(0f, 1f)));
        light.SetEnabled(_nightLightsEnabled, 0);
    }

    public void UnregiserNightLight(NightLight light)
    {
        if (_nightLights.Remove(light)) light.SetEnabled(false, 0);
    }

    void UpdateNightLights()
    {
        var enabled = CurrentDay is { } day && _nightLightActive.ReturnContainsValue(LightAt(day.CurrentTime));
        if (enabled == _nightLightsEnabled) return;
        _nightLightsEnabled = enabled;
        StopAllRoutines();
        StartRoutine(SwitchNightLights());
    }

    IEnumerator SwitchNightLights()
    {
        foreach (var light in _nightLights.ToArray())
        {
            if (!light.Exists()) continue;
            light.SetEnabled(_nightLightsEnabled, _nightLightTransitionTime);
            if (Dice.Shared.Range(0, 100) < _nightLightDelayChance)
                yield return Wait.Seconds(_nightLightDelayRange.ReturnRandom());
        }
    }
}
