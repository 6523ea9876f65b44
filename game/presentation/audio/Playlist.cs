namespace WrackleGame;

/// <summary>
/// Plays an opening, and then one piece of music after another with some quiet between them: always one that suits the moment.
/// </summary>
public sealed class Playlist
{
    /// <summary>Seconds from the beginning of a piece until it may begin again.</summary>
    public const float RestSeconds = 600;

    /// <summary>Seconds of quiet after the opening, and after a piece that is given up because the moment has changed.</summary>
    const float TurnSeconds = 9;

    readonly RangedFloat _quiet;
    readonly Dice _dice;
    readonly Dictionary<SoundEvent, double> _restsUntil = [];
    IReadOnlyList<SoundEvent>? _pieces;
    SoundInstance? _playing;
    double _now, _endsAt, _nextAt;

    public Playlist(SoundEvent? opening, RangedFloat quiet, Dice dice)
    {
        (_quiet, _dice) = (quiet, dice);
        if (opening is null) return;
        Begin(opening);
        _nextAt = _endsAt + TurnSeconds;
    }

    /// <param name="pieces">What suits the moment: the same list as long as nothing has changed.</param>
    public void Advance(float seconds, IReadOnlyList<SoundEvent> pieces)
    {
        _now += seconds;
        if (_pieces != pieces) Turn(pieces);
        if (_now >= _endsAt) Stop();
        if (_now < _nextAt || pieces.Count == 0) return;
        var rested = pieces.Where(piece => _restsUntil.GetValueOrDefault(piece) <= _now).ToList();
        if (rested.Count > 0) Begin(rested[_dice.Range(0, rested.Count)]);
        else _nextAt = pieces.Min(piece => _restsUntil[piece]);
    }

    void Turn(IReadOnlyList<SoundEvent> pieces)
    {
        var isFirst = _pieces is null;
        _pieces = pieces;
        if (isFirst || _playing is { IsPlaying: true } && pieces.Contains(_playing.Event)) return;
        Stop();
        _nextAt = _now + TurnSeconds;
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
