using static WrackleDesktop.OpenAl;

namespace WrackleDesktop;

/// <summary>One of the device's sources, lent to a sound for as long as it plays.</summary>
sealed class Voice(uint source)
{
    SoundInstance? _instance;
    int _sound;
    int _starts;
    bool _isPaused;
    bool _ringsOut;

    public uint Source => source;

    public bool IsFree
    {
        get
        {
            if (_instance is not null) return false;
            if (_ringsOut)
            {
                alGetSourcei(source, SourceState, out var state);
                _ringsOut = state == OpenAl.Playing;
            }
            return !_ringsOut;
        }
    }

    /// <summary>Which of the event's sounds it plays.</summary>
    public int Sound => _sound;

    public bool Plays(SoundInstance instance) => _instance == instance;

    /// <summary>Ready to be started, together with the other sounds of the same event.</summary>
    public void Take(SoundInstance instance, int sound, uint buffer)
    {
        (_instance, _sound, _starts, _isPaused) = (instance, sound, instance.Starts, false);
        var spatial = instance.Event.IsSpatial;
        alSourcei(source, OpenAl.Buffer, (int)buffer);
        alSourcei(source, Looping, instance.Event.IsOneShot ? 0 : 1);
        alSourcei(source, SourceRelative, spatial ? 0 : 1);
        alSourcef(source, OpenAl.Pitch, instance.Pitch);
        // Keel knows how loud it is from afar; the device only places it.
        alSourcef(source, RolloffFactor, 0);
        alSourcef(source, SourceRadius, spatial ? instance.Event.Near : 0);
        alSource3f(source, OpenAl.Position, 0, 0, 0);
        // Loops in space join in where they would be: two of a kind started together would sound like one in a tin.
        if (spatial && !instance.Event.IsOneShot) alSourcef(source, SecondOffset, instance.Age % instance.Event.Seconds);
        Update(instance);
    }

    /// <summary>Goes on from where the other one is.</summary>
    public void KeepStepWith(Voice other)
    {
        alGetSourcei(other.Source, SampleOffset, out var place);
        alSourcei(source, SampleOffset, place % SoundWave.Samples(_instance!.Event.Sounds[_sound].Seconds));
    }

    /// <summary>Passes on what changed, and lets go of what ended.</summary>
    public void Follow()
    {
        if (_instance is null) return;
        if (!_instance.IsHeard || _instance.Starts != _starts || !Sounds.IsNeeded(_instance.Event.Sounds[_sound]))
            Release(_instance);
        else Update(_instance);
    }

    void Update(SoundInstance instance)
    {
        alSourcef(source, Gain, instance.Gain(_sound));
        if (instance.Event.IsSpatial)
            alSource3f(source, OpenAl.Position, instance.Position.X, instance.Position.Y, -instance.Position.Z);
        if (instance.IsPaused != _isPaused) Pause(instance.IsPaused);
    }

    unsafe void Pause(bool paused)
    {
        _isPaused = paused;
        var id = source;
        if (paused) alSourcePause(source);
        else alSourcePlayv(1, &id);
    }

    void Release(SoundInstance instance)
    {
        // A device is always a little behind the clock: what ended by itself keeps its last breath.
        _ringsOut = instance.Event.IsOneShot && instance.Age >= instance.Event.Seconds;
        _instance = null;
        if (_ringsOut) return;
        alSourceStop(source);
        // A buffer that a source still holds can't be deleted.
        alSourcei(source, OpenAl.Buffer, 0);
    }
}
