namespace Keel;

/// <summary>A sound as the game asks for it: how it is made, and how it is played.</summary>
public sealed class SoundEvent : Asset
{
    [Authored] SoundBusKind _bus = SoundBusKind.Sfx;
    [Authored] float _volume = 1;
    [Authored] float _pitchSpread;
    [Authored] int _takes = 1;
    [Authored] int _voices = 4;
    [Authored] float _apart;
    [Authored] bool _loop;
    [Authored] float _fadeIn;
    [Authored] float _fadeOut = 0.08f;
    [Authored] float _near;
    [Authored] float _far;
    [Authored] SoundRecipe[] _sounds = [];

    public SoundBusKind Bus => _bus;
    public float Volume => _volume;

    /// <summary>How far the pitch of one playing may stray, as a part of it.</summary>
    public float PitchSpread => _pitchSpread;

    /// <summary>As many versions are made, and chance plays one of them.</summary>
    public int Takes => _takes;

    /// <summary>Only the loudest so many are heard at once; the others wait unheard.</summary>
    public int Voices => _voices;

    /// <summary>About so many seconds lie between two beginnings, however often it is asked for.</summary>
    public float Apart => _apart;

    public bool IsOneShot => !_loop;
    public float FadeIn => _fadeIn;
    public float FadeOut => _fadeOut;

    /// <summary>Heard at full volume up to here; with no far end it is heard everywhere alike.</summary>
    public float Near => _near;
    public float Far => _far;
    public bool IsSpatial => _far > 0;

    /// <summary>They sound together and never lose step.</summary>
    public IReadOnlyList<SoundRecipe> Sounds => _sounds;

    public float Seconds { get; private set; }

    protected internal override void OnLoaded() => Seconds = _sounds.Select(sound => sound.Seconds).DefaultIfEmpty().Max();

    /// <summary>How much is left of the volume at this distance.</summary>
    internal float HeardAt(float distance)
    {
        if (!IsSpatial) return 1;
        var left = 1 - Numbers.InverseLerp(_near, _far, distance);
        return left * left;
    }
}
