/*
 * Plays one authored sound on request, from no particular place; without a sound it only logs a
 * warning.
 */
namespace WrackleGame;

/// <summary>The sound of one control.</summary>
public sealed class AudioUIPlayer : Component
{
    [Authored] SoundEvent? _sound;

    public void Play()
    {
        if (_sound is null) Log.Warning($"No audio clip properties set for {Name}.", this);
        else AudioManager.PlayOneShot(_sound);
    }
}
