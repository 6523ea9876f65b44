namespace WrackleGame;

/// <summary>Plays an opening, and then one piece of music after another with some quiet between them.</summary>
public sealed class Playlist
{
    /// <summary>Seconds from the beginning of a piece until it may begin again.</summary>
    public const float RestSeconds = 600;

    readonly IReadOnlyList<SoundEvent> _pieces;
    readonly RangedFloat _quiet;
    readonly Dice _dice;
    readonly Dictionary<SoundEvent, double> _restsUntil = [];
    SoundInstance? _playing;
    double _now, _endsAt, _nextAt;

    public Playlist(SoundEvent? opening, IReadOnlyList<SoundEvent> pieces, RangedFloat quiet, Dice dice)
    {
        (_pieces, _quiet, _dice) = (pieces, quiet, dice);
        if (opening is not null) Begin(opening);
    }

    public void Advance(float seconds)
    {
        _now += seconds;
        if (_now >= _endsAt) Stop();
        if (_now < _nextAt || _pieces.Count == 0) return;
        var rested = _pieces.Where(piece => _restsUntil.GetValueOrDefault(piece) <= _now).ToList();
        if (rested.Count > 0) Begin(rested[_dice.Range(0, rested.Count)]);
        else _nextAt = _pieces.Min(piece => _restsUntil[piece]);
    }

    public void Stop() => _playing?.Stop();

    void Begin(SoundEvent piece)
    {
        _playing = Sounds.Play(piece);
        _restsUntil[piece] = _now + RestSeconds;
        // A piece is written as a loop: it has faded away just when it would begin again.
        _endsAt = _now + piece.Seconds - piece.FadeOut;
        _nextAt = _now + piece.Seconds + _quiet.Evaluate(_dice.Fraction());
    }
}
