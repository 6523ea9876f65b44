using System.Collections;

namespace WrackleGame;

/// <summary>The piece falls out of the sky, and the fog opens where it lands.</summary>
public sealed class SpaceshipReveal : WorldMapReveal
{
    [Authored] Transform _visual = null!;
    /// <summary>From where it lands towards where it comes from, whichever way the piece is turned.</summary>
    [Authored] Vector3 _vector = Vector3.UnitY;
    [Authored] float _distance = 1000, _duration = 3, _centerOnTownDelay = 2;
    [Authored] Particles? _heat, _impact;
    [Authored] SoundEvent? _sound;

    Vector3 _landing;

    public override bool InitializeReveal(WorldMapPointOfInterest poi)
    {
        _landing = _visual.Position;
        _visual.Position += _vector * _distance;
        return true;
    }

    public override IEnumerator Reveal(WorldMapPointOfInterest poi)
    {
        AudioManager.PlayOneShot(_sound);
        var start = _visual.Position;
        _heat.OrNull()?.Play();
        for (var time = 0f; time < _duration;)
        {
            time += GameSpeedManager.UnscaledDeltaTime;
            _visual.Position = Vector3.Lerp(start, _landing, (time / _duration).Clamp01());
            yield return null;
        }
        _heat.OrNull()?.Stop();
        _impact.OrNull()?.Play();
        _visual.Position = _landing;
        poi.Arrive();
        yield return Wait.RealSeconds(_centerOnTownDelay);
    }
}
