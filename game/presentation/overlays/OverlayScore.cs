namespace WrackleGame;

/// <summary>
/// The number above a building under the beauty and the weight overlay. Where two would cover each other, the larger shows.
/// </summary>
public sealed class OverlayScore : WorldInteractable
{
    public sealed class OverlayScoreFormatter
    {
        [Authored] public Overlays.Type Overlay;
        [Authored] public IntFormatter Formatter = new();

        /// <summary>Shown beside the number under this overlay.</summary>
        [Authored] public SceneObject? Sign;
    }

    static readonly PerScene<List<OverlayScore>> InSight = new(() => []);

    [Authored] Label _scoreField = null!;

    /// <summary>Pixels that a plate takes up.</summary>
    [Authored] Vector2 _room = new(62, 34);

    /// <summary>Hidden for a score of 0, or every walkway's nought would bury the numbers that matter.</summary>
    [Authored] SceneObject _plate = null!;

    /// <summary>By itself the building that it hangs below.</summary>
    [Authored] Buildable? _buildable;
    [Authored] OverlayScoreFormatter[] _formatters = [];

    (Overlays.Type Overlay, int Score) _shown;
    Vector2 _screenPosition;

    protected override void OnEnabled() => InSight.Value.Add(this);

    protected override void OnDisabled() => InSight.Value.Remove(this);

    protected override void OnFrame()
    {
        if (CameraController.MainCamera is { } camera) _screenPosition = camera.WorldToScreen(Transform.Position).AsVector2();
        ScaleToCamera();
        FaceCamera();
        if (!_buildable.Exists()) _buildable = GetInParents<Buildable>();
        if (!_buildable.Exists()) return;
        if (Overlays.OverlayType == Overlays.Type.Weight) SetScore(Numbers.RoundToInt(_buildable.ReturnWeight()));
        else if (Overlays.OverlayType == Overlays.Type.Beauty) SetScore(_buildable.ReturnBeautyScore());
    }

    protected override void OnLateFrame() => _plate.SetActive(_shown.Score != 0 && !IsCovered());

    public void SetScore(int score)
    {
        var overlay = Overlays.OverlayType;
        if (_shown == (overlay, score)) return;
        _shown = (overlay, score);
        foreach (var entry in _formatters)
        {
            entry.Sign.OrNull()?.SetActive(entry.Overlay == overlay);
            if (entry.Overlay == overlay) entry.Formatter.Format(_scoreField, score, setActive: true);
        }
    }

    // Between equals the one that is there already stays.
    bool IsCovered()
    {
        foreach (var other in InSight.Value)
        {
            if (other == this || !other._plate.ActiveSelf || Math.Abs(other._shown.Score) < Math.Abs(_shown.Score)) continue;
            var gap = Vector2.Abs(other._screenPosition - _screenPosition);
            if (gap.X < _room.X && gap.Y < _room.Y) return true;
        }
        return false;
    }
}
