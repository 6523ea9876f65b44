namespace Keel;

/// <summary>A piece of music: its sections, and the order in which they are played. Arrangements say by whom.</summary>
public sealed class MusicScore : Asset
{
    [Authored] float _tempo = 100;
    [Authored] int _beats = 4;
    [Authored] float _swing;
    [Authored] ScoreSection[] _sections = [];
    [Authored] ScorePassage[] _form = [];

    public float Seconds => _form.Sum(p => Find(p.Section).Bars) * _beats * 60 / _tempo;

    /// <summary>Everything a player has to play, with places in seconds.</summary>
    public IEnumerable<ScoreNote> NotesOf(string player)
    {
        var start = 0f;
        foreach (var passage in _form)
        {
            var section = Find(passage.Section);
            if (passage.Includes(player))
            {
                foreach (var note in section.NotesOf(player, _beats))
                    yield return note with { Start = Time(start + note.Start), Length = note.Length * 60 / _tempo };
            }
            start += section.Bars * _beats;
        }
    }

    /// <summary>Swing makes the first half of each beat longer than the second.</summary>
    float Time(float beat)
    {
        var place = beat - MathF.Floor(beat);
        var late = place < 0.5f ? place : 1 - place;
        return (beat + late * _swing) * 60 / _tempo;
    }

    ScoreSection Find(string name) =>
        _sections.FirstOrDefault(s => s.Name == name) ?? throw new FormatException($"The score has no section '{name}'");
}

/// <summary>One turn of a section. Players that are not named pause; without any name all play.</summary>
public sealed class ScorePassage
{
    [Authored] string _section = "";
    [Authored] string _players = "";

    public string Section => _section;

    public bool Includes(string player) => _players.Length == 0 || _players.Split(' ').Contains(player);
}

public sealed class ScoreSection
{
    [Authored] string _name = "";
    [Authored] string _chords = "";
    [Authored] ScoreLine[] _lines = [];

    public string Name => _name;
    public int Bars => Notation.Bars(_chords);

    /// <summary>A line that is shorter than its section starts again.</summary>
    internal IEnumerable<ScoreNote> NotesOf(string player, int beats)
    {
        var chords = Notation.Read(_chords, beats).Select(s => (s.Start, Chord: new Chord(s.Text))).ToArray();
        foreach (var line in _lines.Where(l => l.IsFor(player)))
        {
            var signs = Notation.Read(line.Plays, beats);
            var length = Notation.Bars(line.Plays) * beats;
            for (var lap = 0; lap < Bars * beats; lap += length)
            {
                foreach (var sign in signs.Where(s => s.Text != "." && lap + s.Start < Bars * beats))
                    yield return new(sign.Text, lap + sign.Start, sign.Length,
                        chords.Last(c => c.Start <= lap + sign.Start + 0.01f).Chord);
            }
        }
    }
}

public sealed class ScoreLine
{
    [Authored] string _players = "";
    [Authored] string _plays = "";

    public string Plays => _plays;

    public bool IsFor(string player) => _players.Split(' ').Contains(player);
}

public readonly record struct ScoreNote(string Sign, float Start, float Length, Chord Chord);
