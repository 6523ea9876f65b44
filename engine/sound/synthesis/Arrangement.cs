namespace Keel;

/// <summary>A score played by some players. Always a loop without a seam.</summary>
public sealed class Arrangement : SoundRecipe
{
    [Authored] MusicScore _score = null!;
    [Authored] Musician[] _players = [];
    [Authored] float _roomSeconds = 1.6f;

    public override float Seconds => _score.Seconds;

    public override SoundWave Render(int take, bool loop)
    {
        var mix = new StereoMix(SoundWave.Samples(Seconds));
        for (var i = 0; i < _players.Length; i++) _players[i].Play(_score, mix, _seed * 100 + i * 10 + take);
        return mix.Finish(_roomSeconds);
    }
}
