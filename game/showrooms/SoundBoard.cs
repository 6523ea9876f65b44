/*
 * Makes one button per sound, sorted by bus and then by name. Each button calls Press, which uses
 * _loops to tell whether its loop is to be stopped or started.
 */
using Keel;

namespace WrackleGame;

/// <summary>A button for every sound of the game. A loop plays until its button is pressed again.</summary>
public sealed class SoundBoard : Component
{
    [Authored] Template _button = null!;

    readonly Dictionary<SoundEvent, SoundInstance?> _loops = [];

    protected override void OnCreated()
    {
        foreach (var sound in Assets.All<SoundEvent>().OrderBy(sound => sound.Bus)
            .ThenBy(sound => sound.Name, StringComparer.Ordinal))
        {
            var button = _button.Root.Instantiate(Transform);
            button.GetInChildren<Label>()!.Text = sound.Name.Replace('_', ' ');
            button.Get<Button>()!.Clicked.Add(() => Press(sound));
        }
    }

    void Press(SoundEvent sound)
    {
        // A loop that has ended by itself is no longer playing, so the next press starts it again.
        if (_loops.GetValueOrDefault(sound) is { IsPlaying: true } loop) loop.Stop();
        else if (sound.IsOneShot) Sounds.Play(sound);
        else _loops[sound] = Sounds.Play(sound);
    }
}
