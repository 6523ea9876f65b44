/*
 * Drops a set of pieces onto the chart and swaps them for one finished visual. InitializeReveal
 * has to run first: it hides the visual, takes each piece's current position as its landing point
 * and lifts it back along its path. Reveal then moves them frame by frame through Fly until
 * _flying is empty, shows the visual and lets the place arrive.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Pieces rain down one by one, and where they struck the finished piece appears.</summary>
public sealed class CargoCapsuleDebrisReveal : WorldMapReveal
{
    sealed record Piece(Transform Transform, Particles? Impact, Vector3 From, Vector3 To, float Duration);

    [Authored] SceneObject _visual = null!;
    /// <summary>Each stands where it lands.</summary>
    [Authored] Transform[] _pieces = [];
    [Authored] Particles[] _impacts = [];
    [Authored] float _impactRotationX, _duration, _distance, _centerOnTownDelay = 5;
    [Authored] RangedFloat _durationVariation;
    [Authored] SoundEvent? _sound;

    readonly List<Piece> _flying = [];

    public override bool InitializeReveal(WorldMapPointOfInterest poi)
    {
        var rotation = Angles.FromEuler(_impactRotationX, Dice.Shared.Range(0f, 1f), 0);
        _visual.SetActive(false);
        _flying.Clear();
        foreach (var (i, piece) in _pieces.Index())
        {
            piece.Rotation = rotation;
            // Forward follows the rotation just set, so the turn has to come first.
            var (from, to) = (piece.Position - piece.Forward * _distance, piece.Position);
            // With a _duration of 2 and a variation of 0.5 the piece lands after 2.5 seconds. A
            // piece without a matching impact gets null and lands without one.
            _flying.Add(new(piece, _impacts.ElementAtOrDefault(i), from, to, _duration + _durationVariation.ReturnRandom()));
            piece.Position = from;
            piece.SceneObject.SetActive(true);
        }
        return true;
    }

    public override IEnumerator Reveal(WorldMapPointOfInterest poi)
    {
        AudioManager.PlayOneShot(_sound);
        for (var time = 0f; _flying.Count > 0;)
        {
            time += GameSpeedManager.UnscaledDeltaTime;
            // Fly removes landed pieces from the list, so the loop runs over a copy.
            foreach (var piece in _flying.ToArray()) Fly(piece, time);
            yield return null;
        }
        _visual.SetActive(true);
        poi.Arrive();
        yield return Wait.RealSeconds(_centerOnTownDelay);
    }

    void Fly(Piece piece, float time)
    {
        piece.Transform.Position = time < piece.Duration ? Vector3.Lerp(piece.From, piece.To, time / piece.Duration) : piece.To;
        if (time < piece.Duration) return;
        piece.Transform.SceneObject.SetActive(false);
        piece.Impact.OrNull()?.Play();
        _flying.Remove(piece);
    }
}
