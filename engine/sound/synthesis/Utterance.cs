namespace Keel;

/// <summary>Somebody's voice.</summary>
public sealed class Speaker : Asset
{
    [Authored, Limit(50, 600)] public float Hertz = 130;

    /// <summary>Multiplies the mouth's resonances: a smaller mouth has higher ones.</summary>
    [Authored] public float Mouth = 1;
    [Authored] public float Breath = 0.08f;
    [Authored, Limit(0.1)] public float Pace = 1;
}

/// <summary>Its letters, its length, and the pitch at which it begins and ends, as multiples of the speaker's.</summary>
public readonly record struct Syllable(
    [field: Authored] string Letters, [field: Authored] float Seconds, [field: Authored] float From, [field: Authored] float To);

/// <summary>What anybody might call out on one occasion, in several ways: one for each take.</summary>
public sealed class Utterance : Asset, IChecked
{
    [Authored] Syllable[][] _takes = [];

    public float LongestSeconds => _takes.Max(take => take.Sum(syllable => syllable.Seconds));

    public IReadOnlyList<Syllable> Take(int take) => _takes[take % _takes.Length];

    public IEnumerable<string> FindFaults()
    {
        if (_takes.Length == 0) yield return "it needs at least one take";
        foreach (var syllable in _takes.SelectMany(take => take))
            if (!syllable.Letters.All(Phoneme.Letters.Contains))
                yield return $"'{syllable.Letters}' can't be spoken: the letters are {Phoneme.Letters}";
    }
}
