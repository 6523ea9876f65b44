using System.Collections;

namespace WrackleGame;

/// <summary>Lamps of the town that burn at night. The time manager switches them, one house after the other.</summary>
public sealed class NightLight : SceneBehaviour
{
    /// <summary>One part that gives light.</summary>
    interface ISwitch
    {
        /// <summary>From dark at 0 to fully lit at 1.</summary>
        void Tween(float progress);

        void SetColor(Color color);
    }

    sealed record LightSwitch(Light Light, float Intensity, float Range) : ISwitch
    {
        public void Tween(float progress)
        {
            Light.Enabled = progress > 0;
            if (progress > 0) (Light.Intensity, Light.Range) = (Intensity * progress, Range * progress);
        }

        public void SetColor(Color color) => Light.Color = color;
    }

    sealed record FoggyLightSwitch(FoggyLight Halo, float PointIntensity, float HaloIntensity) : ISwitch
    {
        public void Tween(float progress)
        {
            Halo.Enabled = progress > 0;
            if (progress == 0) return;
            (Halo.PointLightIntensity, Halo.FoggyLightIntensity) = (PointIntensity * progress, HaloIntensity * progress);
        }

        public void SetColor(Color color) => Halo.PointLightColor = color;
    }

    sealed record BillboardSwitch(LightBillboard Billboard) : ISwitch
    {
        public void Tween(float progress) => Billboard.Renderer.Enabled = progress > 0;

        public void SetColor(Color color) => Billboard.SetColor(color);
    }

    readonly List<ISwitch> _switches = [];
    float _tweenProgress = 1, _target = 1;

    // Not at creation: a building gets its model, and with it its lamps, only afterwards.
    protected override void OnStarted()
    {
        var halos = GetAllInChildren<FoggyLight>(includeInactive: true);
        foreach (var halo in halos) _switches.Add(new FoggyLightSwitch(halo, halo.PointLightIntensity, halo.FoggyLightIntensity));
        foreach (var light in GetAllInChildren<Light>(includeInactive: true))
            if (!halos.Exists(halo => halo.ReturnIsLightAttached(light)))
                _switches.Add(new LightSwitch(light, light.Intensity, light.Range));
        foreach (var sign in GetAllInChildren<LightBillboard>(includeInactive: true)) _switches.Add(new BillboardSwitch(sign));
        GameManager.TimeManager?.RegisterNightLight(this);
    }

    // The architect lifts a building out of the scene, which ends a fade.
    protected override void OnDisabled() => Tween(_target);

    protected override void OnDestroyed() => GameManager.TimeManager?.UnregiserNightLight(this);

    public void SetColor(Color color)
    {
        foreach (var part in _switches) part.SetColor(color);
    }

    /// <summary>A fade goes on from the present brightness, in the game's time.</summary>
    public void SetEnabled(bool enabled, float duration)
    {
        StopAllRoutines();
        _target = enabled ? 1 : 0;
        if (duration > 0 && IsActiveAndEnabled) StartRoutine(Fade(duration));
        else Tween(_target);
    }

    IEnumerator Fade(float duration)
    {
        while (_tweenProgress != _target)
        {
            yield return null;
            Tween(Numbers.MoveTowards(_tweenProgress, _target, Clock.Delta / duration));
        }
    }

    void Tween(float progress)
    {
        _tweenProgress = progress;
        foreach (var part in _switches) part.Tween(progress);
    }
}
