namespace WrackleGame;

/// <summary>The number above a building under the beauty and the weight overlay.</summary>
public sealed class OverlayScore : OverlayPlate
{
    public sealed class OverlayScoreFormatter
    {
        [Authored] public Overlays.Type Overlay;
        [Authored] public IntFormatter Formatter = new();

        /// <summary>Shown beside the number under this overlay.</summary>
        [Authored] public SceneObject? Sign;
    }

    [Authored] Label _scoreField = null!;

    /// <summary>By itself the building that it hangs below.</summary>
    [Authored] Buildable? _buildable;
    [Authored] OverlayScoreFormatter[] _formatters = [];

    (Overlays.Type Overlay, int Score) _shown;

    protected override Vector2 Room => new(62, 34);

    // Every walkway's nought would bury the numbers that matter; but where there are none, the noughts are the answer.
    protected override bool IsWanted => base.IsWanted || !IsAnyRanked;

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!_buildable.Exists()) _buildable = GetInParents<Buildable>();
        if (!_buildable.Exists()) return;
        if (Overlays.OverlayType == Overlays.Type.Weight) SetScore(Numbers.RoundToInt(_buildable.ReturnWeight()));
        else if (Overlays.OverlayType == Overlays.Type.Beauty) SetScore(_buildable.ReturnBeautyScore());
    }

    public void SetScore(int score)
    {
        var overlay = Overlays.OverlayType;
        if (_shown == (overlay, score)) return;
        _shown = (overlay, score);
        Rank = Math.Abs(score);
        foreach (var entry in _formatters)
        {
            entry.Sign.OrNull()?.SetActive(entry.Overlay == overlay);
            if (entry.Overlay == overlay) entry.Formatter.Format(_scoreField, score, setActive: true);
        }
    }
}
