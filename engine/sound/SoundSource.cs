using System.Collections;
using System.Numerics;

namespace Keel;

/// <summary>
/// A sound that belongs to an object: a loop plays while the object is there, anything else comes back after a while.
/// </summary>
public sealed class SoundSource : Component
{
    // Chance of its own: sounds must not move the dice of the world.
    static readonly PerProcess<Dice> Chance = new(() => new(2));

    [Authored] SoundEvent? _sound;
    [Authored] Vector2 _pause = new(6, 20);

    SoundInstance? _loop;

    protected internal override void OnEnabled()
    {
        if (_sound is null) return;
        if (_sound.IsOneShot) StartRoutine(PlayAgainAndAgain());
        else _loop = Sounds.Play(_sound, SceneObject);
    }

    protected internal override void OnDisabled()
    {
        StopAllRoutines();
        _loop?.Stop();
    }

    IEnumerator PlayAgainAndAgain()
    {
        while (true)
        {
            yield return Wait.RealSeconds(Chance.Value.Range(_pause.X, _pause.Y));
            Sounds.Play(_sound, SceneObject);
        }
    }
}
