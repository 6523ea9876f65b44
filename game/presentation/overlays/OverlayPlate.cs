namespace WrackleGame;

/// <summary>A plate above a building under an overlay. Where two would cover each other, the higher in rank shows.</summary>
public abstract class OverlayPlate : WorldInteractable
{
    static readonly PerScene<List<OverlayPlate>> InSight = new(() => []);

    [Authored] SceneObject _plate = null!;

    Vector2 _screenPosition;

    /// <summary>A plate of rank 0 has nothing to say.</summary>
    protected int Rank { get; set; }

    protected virtual bool IsWanted => Rank > 0;

    protected static bool IsAnyRanked => InSight.Value.Exists(static plate => plate.Rank > 0);

    /// <summary>Pixels that it takes up.</summary>
    protected abstract Vector2 Room { get; }

    protected override void OnEnabled() => InSight.Value.Add(this);

    protected override void OnDisabled() => InSight.Value.Remove(this);

    protected override void OnFrame()
    {
        if (CameraController.MainCamera is { } camera) _screenPosition = camera.WorldToScreen(Transform.Position).AsVector2();
        ScaleToCamera();
        FaceCamera();
    }

    protected override void OnLateFrame() => _plate.SetActive(IsWanted && !IsCovered());

    // Between equals the one that is there already stays.
    bool IsCovered()
    {
        foreach (var other in InSight.Value)
        {
            if (other == this || !other._plate.ActiveSelf || other.Rank < Rank) continue;
            var (gap, room) = (Vector2.Abs(other._screenPosition - _screenPosition), (Room + other.Room) / 2);
            if (gap.X < room.X && gap.Y < room.Y) return true;
        }
        return false;
    }
}
