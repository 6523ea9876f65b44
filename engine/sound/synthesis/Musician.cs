using System.Globalization;

namespace Keel;

/// <summary>
/// An instrument in the hands of someone who reads <see cref="Notation"/>: notes by name; "1" to "9" the strings of the chord,
/// "r" and "f" its root and fifth, "o" both at once, "v" and "^" a stroke down and up over four strings, "x" a hit. "!" is
/// louder, "," softer.
/// </summary>
public sealed class Musician : Asset
{
    const int Takes = 3;
    const float StrokeSeconds = 0.014f;

    [Authored] string _lowest = "g3";
    [Authored] float _volume = 1;
    [Authored] float _side;
    [Authored] float _room = 0.3f;
    [Authored] SoundLayer[] _layers = [];

    internal void Play(MusicScore score, StereoMix mix, int seed)
    {
        var notes = new Dictionary<(int Note, int Length, int Take), SampleBuffer<float>>();
        var hand = new NoiseSource(seed);
        foreach (var written in score.NotesOf(Name))
        {
            var strength = 1f;
            if (written.Sign.EndsWith('!')) strength = 1.35f;
            if (written.Sign.EndsWith(',')) strength = 0.6f;
            var late = 0f;
            foreach (var note in Tones(written.Sign.TrimEnd('!', ','), written.Chord))
            {
                // Nobody is a machine: a little early or late, a little louder or softer.
                var start = written.Start + late + hand.Next() * 0.006f;
                var volume = _volume * strength * (1 + hand.Next() * 0.12f);
                var take = (int)hand.Between(0, Takes - 0.01f);
                var key = (note, SoundWave.Samples(written.Length), take);
                if (!notes.TryGetValue(key, out var sound)) notes[key] = sound = Sound(note, written.Length, take + seed);
                mix.Add(sound.Span, start, volume, _side, _room);
                late += StrokeSeconds;
            }
        }
        foreach (var sound in notes.Values) sound.Dispose();
    }

    SampleBuffer<float> Sound(int note, float held, int take)
    {
        var noise = new NoiseSource(take * 200 + note);
        var sound = new SampleBuffer<float>(SoundWave.Samples(_layers.Max(layer => layer.End(held))));
        var hertz = note == 0 ? 1 : Notation.Hertz(note);
        foreach (var layer in _layers) layer.Add(sound.Span, hertz, held, ref noise);
        return sound;
    }

    IEnumerable<int> Tones(string sign, Chord chord)
    {
        if (!Notation.TryNote(_lowest, out var lowest)) throw new FormatException($"'{_lowest}' is no note");
        if (Notation.TryNote(sign, out var note)) return [note];
        if (int.TryParse(sign, CultureInfo.InvariantCulture, out var number)) return [chord.String(number, lowest)];
        return sign switch
        {
            "x" => [0],
            "r" => [chord.Root(lowest)],
            "f" => [chord.Fifth(lowest)],
            "o" => [chord.Root(lowest), chord.Fifth(lowest)],
            "v" => Enumerable.Range(1, 4).Select(s => chord.String(s, lowest)),
            "^" => Enumerable.Range(1, 4).Reverse().Select(s => chord.String(s, lowest)),
            _ => throw new FormatException($"{Name} can't read '{sign}'"),
        };
    }
}
