using static WrackleDesktop.OpenAl;

namespace WrackleDesktop;

/// <summary>
/// The samples of everything that was played so far. A sound is made when it is first heard: most take a few milliseconds on a
/// worker, music a part of a second, so nothing is stored on disk.
/// </summary>
sealed unsafe class SoundBuffers
{
    const uint InTheMaking = 0;

    readonly Dictionary<(SoundRecipe, int Take), uint> _buffers = [];
    readonly List<(SoundEvent Sound, SoundRecipe Recipe, int Take)> _music = [];

    /// <summary>A click must be heard in the frame of the click, so the interface doesn't wait for its first use.</summary>
    public void MakeInterface()
    {
        foreach (var sound in Assets.All<SoundEvent>().Where(sound => sound.Bus == SoundBusKind.Ui))
        {
            foreach (var recipe in sound.Sounds)
            {
                for (var take = 0; take < sound.Takes; take++) TryGet(sound, recipe, take, out _);
            }
        }
    }

    /// <summary>False while it is being made.</summary>
    public bool TryGet(SoundEvent sound, SoundRecipe recipe, int take, out uint buffer)
    {
        if (_buffers.TryGetValue((recipe, take), out buffer)) return buffer != InTheMaking;
        Make(recipe, take, loop: !sound.IsOneShot);
        if (recipe is Arrangement) _music.Add((sound, recipe, take));
        return false;
    }

    /// <summary>A piece takes tens of megabytes, and isn't heard again for many minutes.</summary>
    public void DropUnheardMusic()
    {
        for (var i = _music.Count - 1; i >= 0; i--)
        {
            var (sound, recipe, take) = _music[i];
            if (_buffers[(recipe, take)] == InTheMaking || IsPlaying(sound) && Sounds.IsNeeded(recipe)) continue;
            _buffers.Remove((recipe, take), out var buffer);
            alDeleteBuffers(1, buffer);
            _music.RemoveAt(i);
        }
    }

    static bool IsPlaying(SoundEvent sound)
    {
        for (var i = 0; i < Sounds.Playing.Count; i++)
            if (Sounds.Playing[i].Event == sound) return true;
        return false;
    }

    void Make(SoundRecipe recipe, int take, bool loop)
    {
        _buffers[(recipe, take)] = InTheMaking;
        SampleBuffer<short>? samples = null;
        var format = Mono16;
        Workers.Run(
            () =>
            {
                using (var wave = recipe.Render(take, loop))
                {
                    samples = wave.ToPcm();
                    if (wave.IsStereo) format = Stereo16;
                }
                NativeHeap.TrimOwn();
            },
            failure =>
            {
                if (failure is not null) Log.Exception(failure, recipe);
                alGenBuffers(1, out var buffer);
                var pcm = samples is null ? [] : samples.Span;
                fixed (short* first = pcm) alBufferData(buffer, format, first, pcm.Length * sizeof(short), SoundWave.Rate);
                samples?.Dispose();
                _buffers[(recipe, take)] = buffer;
            });
    }
}
