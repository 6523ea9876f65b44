namespace Keel;

/// <summary>
/// One source of sound in a recipe or an instrument. Courses (pitch, band, level) are points spread over its length.
/// Pitches are in hertz within an effect, and multiples of the note within an instrument.
/// </summary>
public abstract class SoundLayer
{
    [Authored] protected float[] _pitch = [1];
    [Authored] float _at;
    [Authored] float _length;
    [Authored] float _volume = 1;
    [Authored] float _attack = 0.001f;
    [Authored] float _release = 0.01f;
    [Authored] float[] _level = [1];

    /// <summary>Only what lies around this course of frequencies is heard, so many octaves wide.</summary>
    [Authored] float[] _band = [];
    [Authored] float _width = 1;

    /// <summary>Only what lies below this frequency is heard.</summary>
    [Authored] float _below;

    /// <summary>Repeated so often, at this distance in seconds.</summary>
    [Authored] int _times = 1;
    [Authored] float _every;

    /// <summary>How much chance has a say in pitch, volume and distance: 0 to 1.</summary>
    [Authored] float _stray;

    /// <summary>How much it comes and goes like gusts, and how long one takes.</summary>
    [Authored] float _sway;
    [Authored] float _swaySeconds = 2;

    /// <summary>Writes the bare sound; loudness in time, filters and repeats are added for all layers alike.</summary>
    protected abstract void Fill(Span<float> sound, float pitch, ref NoiseSource noise);

    /// <summary>Seconds that a layer without a length of its own sounds on after its note was let go.</summary>
    protected virtual float RingsOn => 0;

    internal float End(float held) => _at + Length(held) + (_times - 1) * _every;

    float Length(float held) => _length > 0 ? _length : held - _at + RingsOn + _release;

    /// <summary>Adds this layer to a sound.</summary>
    /// <param name="mix">what it is added to; whatever lies beyond its end is cut</param>
    /// <param name="pitch">1 in an effect, the note's hertz in an instrument</param>
    /// <param name="held">seconds the note is held, or the effect's length</param>
    /// <param name="noise">the dice of this take</param>
    public void Add(Span<float> mix, float pitch, float held, ref NoiseSource noise)
    {
        var at = _at;
        for (var time = 0; time < _times; time++)
        {
            var length = Length(held);
            var strayed = pitch * MathF.Pow(2, noise.Next() * _stray * 0.25f);
            var volume = _volume * (1 + noise.Next() * _stray * 0.5f);
            var start = SoundWave.Samples(at);
            using var buffer = new SampleBuffer<float>(Math.Clamp(SoundWave.Samples(length), 0, Math.Max(0, mix.Length - start)));
            var sound = buffer.Span;
            Fill(sound, strayed, ref noise);
            Finish(sound, SoundWave.Samples(length), volume, ref noise);
            for (var i = 0; i < sound.Length; i++) mix[start + i] += sound[i];
            at += _every * (1 + noise.Next() * _stray);
        }
    }

    void Finish(Span<float> sound, int whole, float volume, ref NoiseSource noise)
    {
        var attack = Math.Max(1, SoundWave.Samples(_attack));
        var release = Math.Max(1, SoundWave.Samples(_release));
        var sway = _sway > 0 ? new Sway(_swaySeconds, ref noise) : default;
        var (band, below) = (new SoundFilter(), new SoundFilter());
        if (_band.Length > 0) band.Tune(_band[0], _width);
        below.Tune(_below);
        var bandMoves = _band.Length > 1 || _band.Length > 0 && _sway > 0;
        for (var i = 0; i < sound.Length; i++)
        {
            var time = i / (float)whole;
            var swayed = _sway > 0 ? 1 + _sway * sway.Next(ref noise) : 1;
            var sample = sound[i];
            if (bandMoves) band.Tune(SoundCourse.At(_band, time) * (0.5f + 0.5f * swayed), _width);
            if (_band.Length > 0)
            {
                band.Step(sample);
                sample = band.Band;
            }
            if (_below > 0)
            {
                below.Step(sample);
                sample = below.Low;
            }
            var edge = Math.Min(1, Math.Min((i + 1f) / attack, (whole - i) / (float)release));
            sound[i] = sample * edge * SoundCourse.At(_level, time) * swayed * volume;
        }
    }

    /// <summary>Slow, smooth chance from -1 to 1: gusts and swells.</summary>
    struct Sway(float seconds, ref NoiseSource noise)
    {
        readonly float _step = 1f / SoundWave.Samples(seconds);
        float _from = noise.Next(), _to = noise.Next(), _place;

        public float Next(ref NoiseSource noise)
        {
            _place += _step;
            if (_place >= 1) (_from, _to, _place) = (_to, noise.Next(), 0);
            return _from + (_to - _from) * _place * _place * (3 - 2 * _place);
        }
    }
}
