namespace Keel;

/// <summary>A chord by its usual name, as "Am7" or "F#m", laid out for whatever instrument plays it.</summary>
public sealed class Chord
{
    static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["7"] = [0, 4, 7, 10], ["m7"] = [0, 3, 7, 10], ["maj7"] = [0, 4, 7, 11],
        ["6"] = [0, 4, 7, 9], ["m6"] = [0, 3, 7, 9], ["sus4"] = [0, 5, 7], ["sus2"] = [0, 2, 7], ["add9"] = [0, 2, 4, 7],
    };

    readonly int _root;
    readonly int[] _kind;

    public Chord(string name)
    {
        var letters = name.Length > 1 && name[1] is '#' or 'b' ? 2 : 1;
        if (!Notation.TryClass(name[..letters], out _root) || !Kinds.TryGetValue(name[letters..], out var kind))
            throw new FormatException($"There is no chord '{name}'");
        _kind = kind;
    }

    public int Root(int lowest) => lowest + Above(_root, lowest);

    public int Fifth(int lowest) => lowest + Above(_root + 7, lowest);

    /// <summary>
    /// The chord's tones from the instrument's lowest note upwards, so that the hand moves little between chords.
    /// </summary>
    public int String(int number, int lowest)
    {
        var above = _kind.Select(k => Above(_root + k, lowest)).Order().ToArray();
        return lowest + above[(number - 1) % above.Length] + 12 * ((number - 1) / above.Length);
    }

    static int Above(int pitch, int lowest) => ((pitch - lowest) % 12 + 12) % 12;
}
