using System.Numerics;

namespace Keel;

/// <summary>A voice without words: the buzz of a throat, shaped by a mouth that glides from one vowel to the next.</summary>
public sealed class Call : SoundRecipe
{
    /// <summary>Seconds after the last syllable, in which the air comes to rest.</summary>
    const float Tail = 0.2f;

    /// <summary>Seconds in which the mouth and the breath follow what is asked of them.</summary>
    const float Glide = 0.022f;

    static readonly float[] FormantLevels = [1, 0.55f, 0.18f];

    [Authored] Speaker _speaker = null!;
    [Authored] Utterance _utterance = null!;

    public override float Seconds => _utterance.LongestSeconds / _speaker.Pace + Tail;

    public override SoundWave Render(int take, bool loop)
    {
        var buffer = new SampleBuffer<float>(SoundWave.Samples(Seconds));
        var sound = buffer.Span;
        var noise = new NoiseSource(_seed * 1000 + take);
        var at = 0;
        foreach (var syllable in _utterance.Take(take))
        {
            var length = (int)(syllable.Seconds / _speaker.Pace * SoundWave.Rate);
            Speak(sound.Slice(at, length), syllable, ref noise);
            at += length;
        }
        new SoundRoom(0.5f).Add(sound, sound, default, 0.06f);
        Loudness.Settle(sound);
        return new(buffer);
    }

    void Speak(Span<float> sound, Syllable syllable, ref NoiseSource noise)
    {
        const float follow = 1 / (Glide * SoundWave.Rate);
        var resonances = new SoundFilter[FormantLevels.Length];
        var mouth = Phoneme.At(syllable.Letters, 0).Formants;
        float phase = 0, buzz = 0, waver = 0, voiced = 0, breath = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            var time = i / (float)sound.Length;
            var phoneme = Phoneme.At(syllable.Letters, time);
            mouth += (phoneme.Formants - mouth) * follow;
            voiced += (phoneme.Voiced - voiced) * follow;
            breath += (phoneme.Breath + phoneme.Voiced * _speaker.Breath - breath) * follow;

            // No throat holds a pitch: it arches over the syllable and wavers a little.
            waver += (noise.Next() - waver) * 0.004f;
            var pitch = Numbers.SmoothStep(syllable.From, syllable.To, time) * (1 + 0.04f * MathF.Sin(MathF.PI * time));
            phase = (phase + _speaker.Hertz * pitch * (1 + waver * 0.35f) / SoundWave.Rate) % 1;
            buzz += (1 - 2 * phase - buzz) * 0.3f;

            var source = buzz * voiced + noise.Next() * breath;
            var shaped = 0f;
            for (var formant = 0; formant < resonances.Length; formant++)
            {
                resonances[formant].Tune(mouth[formant] * _speaker.Mouth, formant == 0 ? 0.28f : 0.12f);
                resonances[formant].Step(source);
                shaped += resonances[formant].Band * FormantLevels[formant] * (formant == 1 ? -1 : 1);
            }
            sound[i] = (shaped + 0.25f * resonances[0].Low) * Numbers.SmoothStep(0, 1, (1 - time) / 0.35f);
        }
    }
}

/// <summary>How the mouth stands for a letter, in hertz, and how much voice and breath go through it.</summary>
readonly record struct Phoneme(Vector3 Formants, float Voiced = 1, float Breath = 0)
{
    public const string Letters = "aeioumh.";

    /// <summary>The letters share the syllable's time evenly.</summary>
    public static Phoneme At(string letters, float time) =>
        Of(letters, Math.Min((int)(time * letters.Length), letters.Length - 1));

    static Phoneme Of(string letters, int index) => letters[index] switch
    {
        'a' => new(new(730, 1150, 2450)),
        'e' => new(new(500, 1800, 2500)),
        'i' => new(new(310, 2150, 2900)),
        'o' => new(new(490, 850, 2500)),
        'u' => new(new(330, 780, 2300)),
        'm' => new(new(250, 600, 1500), Voiced: 0.5f),
        'h' when index + 1 < letters.Length => Of(letters, index + 1) with { Voiced = 0, Breath = 0.6f },
        'h' => new(new(600, 1200, 2450), Voiced: 0, Breath: 0.35f),
        _ => new(new(500, 1500, 2500), Voiced: 0),
    };
}
