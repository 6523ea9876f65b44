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
        _buffers.DropFinishedMusic();
        var playing = Sounds.Playing;
        for (var i = 0; i < playing.Count; i++)
        {
            if (playing[i].IsHeard && !IsPlayed(playing[i])) Begin(playing[i]);
        }
        alProcessUpdatesSOFT();
    }

    public void Dispose() => _device.Dispose();

    bool IsPlayed(SoundInstance instance)
    {
        foreach (var voice in _voices)
        {
            if (voice.Plays(instance)) return true;
        }
        return false;
    }

    void Begin(SoundInstance instance)
    {
        if (!_hasInterface) _buffers.MakeInterface();
        _hasInterface = true;
        var sound = instance.Event;
        if (sound.IsOneShot && instance.Age > LatestStart) return;
        var buffers = stackalloc uint[sound.Sounds.Count];
        var isReady = true;
        for (var i = 0; i < sound.Sounds.Count; i++)
            isReady &= _buffers.TryGet(sound, sound.Sounds[i], instance.Take, out buffers[i]);
        if (!isReady) return;

        instance.FadeIn();
        var sources = stackalloc uint[sound.Sounds.Count];
        var count = 0;
        foreach (var voice in _voices)
        {
            if (count == sound.Sounds.Count) break;
            if (!voice.IsFree) continue;
            voice.Take(instance, count, buffers[count]);
            sources[count++] = voice.Source;
        }
        alSourcePlayv(count, sources);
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
