using static WrackleDesktop.OpenAl;

namespace WrackleDesktop;

/// <summary>
/// Makes Keel's playing sounds heard. Call <see cref="Frame"/> once a frame, also while the window is minimised.
/// </summary>
sealed unsafe class SoundOutput : IDisposable
{
    /// <summary>A one-shot that couldn't begin in time is left out: a late hammer blow is worse than none.</summary>
    const float LatestStart = 0.25f;
    const int SourceCount = 64;

    /// <summary>
    /// Sounds are made quiet, to leave their peaks room. This brings a living town to the loudness of other games; the device's
    /// limiter catches the moments in which much comes together.
    /// </summary>
    const float OutputGain = 4.4f;

    readonly SoundDevice _device;
    readonly SoundBuffers _buffers = new();
    Voice[] _voices = [];
    bool _hasInterface;

    public SoundOutput(SoundDevice device) => _device = device;

    /// <summary>Returns at once; the device is opened beside the game, and if there is none, all is silent.</summary>
    public static SoundOutput Start() => new(SoundDevice.Named());

    public void Frame()
    {
        if (!_device.IsReady()) return;
        if (_voices.Length == 0) MakeVoices();
        _device.Pause(App.IsPaused);
        alDeferUpdatesSOFT();
        PlaceListener();
        foreach (var voice in _voices) voice.Follow();
        _buffers.DropUnheardMusic();
        var playing = Sounds.Playing;
        for (var i = 0; i < playing.Count; i++)
        {
            if (playing[i].IsHeard) Begin(playing[i]);
        }
        alProcessUpdatesSOFT();
    }

    public void Dispose() => _device.Dispose();

    /// <summary>Starts those of its sounds that are to be heard and aren't yet.</summary>
    void Begin(SoundInstance instance)
    {
        var sound = instance.Event;
        var missing = stackalloc int[sound.Sounds.Count];
        var count = FindMissing(instance, missing, out var playing);
        if (count == 0) return;
        if (!_hasInterface) _buffers.MakeInterface();
        _hasInterface = true;
        if (sound.IsOneShot && instance.Age > LatestStart) return;
        var buffers = stackalloc uint[count];
        var isReady = true;
        for (var i = 0; i < count; i++)
            isReady &= _buffers.TryGet(sound, sound.Sounds[missing[i]], instance.Take, out buffers[i]);
        if (!isReady) return;

        if (playing is null) instance.FadeIn();
        var sources = stackalloc uint[count];
        var begun = 0;
        foreach (var voice in _voices)
        {
            if (begun == count) break;
            if (!voice.IsFree) continue;
            voice.Take(instance, missing[begun], buffers[begun]);
            if (playing is not null) voice.KeepStepWith(playing);
            sources[begun++] = voice.Source;
        }
        alSourcePlayv(begun, sources);
    }

    int FindMissing(SoundInstance instance, int* missing, out Voice? playing)
    {
        playing = null;
        var begun = 0;
        foreach (var voice in _voices)
        {
            if (!voice.Plays(instance)) continue;
            playing = voice;
            begun |= 1 << voice.Sound;
        }
        var count = 0;
        for (var i = 0; i < instance.Event.Sounds.Count; i++)
            if ((begun & 1 << i) == 0 && Sounds.IsNeeded(instance.Event.Sounds[i])) missing[count++] = i;
        return count;
    }

    /// <summary>The library's z axis points the other way.</summary>
    static void PlaceListener()
    {
        if (!SoundListener.Current.Exists()) return;
        var ears = SoundListener.Current.Transform;
        var (position, forward, up) = (ears.Position, ears.Forward, ears.Up);
        alListener3f(OpenAl.Position, position.X, position.Y, -position.Z);
        var turn = stackalloc float[] { forward.X, forward.Y, -forward.Z, up.X, up.Y, -up.Z };
        alListenerfv(Orientation, turn);
    }

    void MakeVoices()
    {
        alListenerf(Gain, OutputGain);
        var sources = stackalloc uint[SourceCount];
        alGenSources(SourceCount, sources);
        _voices = new Voice[SourceCount];
        for (var i = 0; i < SourceCount; i++) _voices[i] = new(sources[i]);
    }
}
