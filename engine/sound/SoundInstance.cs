using System.Numerics;

namespace Keel;

/// <summary>One playing of a sound event. It ages by itself, with or without a device that makes it heard.</summary>
public sealed class SoundInstance
{
    const float PresencePerSecond = 12;

    SceneObject? _owner;
    Scene? _scene;
    bool _isAttached;
    float _fade;
    float _fadePerSecond;
    float _presence;
    bool _isEnding;

    internal SoundInstance(SoundEvent sound, int take, float pitch)
    {
        Event = sound;
        Take = take;
        Pitch = pitch;
    }

    public SoundEvent Event { get; }
    public int Take { get; }
    public float Pitch { get; }
    public bool IsPlaying { get; private set; }
    public bool IsPaused { get; set; }
    public Vector3 Position { get; set; }

    /// <summary>Seconds into the sound.</summary>
    public float Age { get; private set; }

    /// <summary>Grows with every start, so that a restarted sound is told from one that goes on.</summary>
    public int Starts { get; private set; }

    /// <summary>Loud enough, and among the loudest of its kind.</summary>
    public bool IsHeard => IsPlaying && _presence > 0;

    internal float Audibility { get; private set; }

    /// <summary>Plays from the beginning, also when it plays already.</summary>
    public void Start()
    {
        Starts++;
        Age = 0;
        _presence = -1;
        _isEnding = false;
        _scene = Scenes.Current;
        _fade = Event.FadeIn > 0 ? 0 : 1;
        _fadePerSecond = Event.FadeIn > 0 ? 1 / Event.FadeIn : 0;
        if (IsPlaying) return;
        IsPlaying = true;
        Sounds.Join(this);
    }

    /// <summary>Fades out as authored.</summary>
    public void Stop()
    {
        if (!IsPlaying || _isEnding) return;
        _isEnding = true;
        _fadePerSecond = -1 / Math.Max(0.01f, Event.FadeOut);
    }

    /// <summary>From silence, once more: for a device that was late, since a sound took long in the making.</summary>
    public void FadeIn()
    {
        if (_isEnding || Event.FadeIn <= 0) return;
        (_fade, Audibility) = (0, 0);
        _fadePerSecond = 1 / Event.FadeIn;
    }

    /// <summary>From now on it moves with the object, and a loop ends with it.</summary>
    public void AttachTo(SceneObject owner)
    {
        _owner = owner;
        _isAttached = true;
        Position = owner.Transform.Position;
    }

    /// <summary>The volume at which one of the event's sounds is heard now.</summary>
    public float Gain(int sound) =>
        Math.Max(0, _presence) * Audibility * Sounds.Heard(Event.Sounds[sound]);

    internal void Advance(float seconds, Vector3 ear)
    {
        if (_owner.Exists()) Position = _owner.Transform.Position;
        // A loop without an owner belongs to the scene in which it began.
        else if (!Event.IsOneShot && (_isAttached || _scene is { IsLoaded: false })) Stop();
        if (!IsPaused || _isEnding)
        {
            Age += seconds * Pitch;
            _fade = (_fade + _fadePerSecond * seconds).Clamp01();
        }
        if (_isEnding && _fade <= 0 || Event.IsOneShot && Age >= Event.Seconds) IsPlaying = false;
        Audibility = Event.Volume * _fade * Sounds.VolumeOf(Event) * Event.HeardAt(Vector3.Distance(Position, ear));
    }

    /// <summary>What is nearly over gives way to what has just begun.</summary>
    internal float Rank => Event.IsOneShot ? Audibility * (1 - Age / Event.Seconds) : Audibility;

    /// <summary>Nobody has decided yet whether it is heard.</summary>
    internal bool IsNew => _presence < 0;

    internal void SetPresent(bool present, float seconds)
    {
        // A blow that wasn't heard when it fell, or gave way to others, doesn't come in late.
        if (Event.IsOneShot && _presence == 0) return;
        var target = present ? 1 : 0;
        _presence = _presence < 0 ? target : Numbers.MoveTowards(_presence, target, seconds * PresencePerSecond);
    }
}
