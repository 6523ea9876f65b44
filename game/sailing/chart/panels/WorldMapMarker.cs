namespace WrackleGame;

/// <summary>Marks a place where drifters work, and warns when sailing on would put it out of their reach.</summary>
public sealed class WorldMapMarker : UiElement
{
    [Authored] Image _markerVisual = null!;
    [Authored] Color _inRangeColor = Color.White, _outOfRangeColor = new(1, 0, 0);
    /// <summary>Says under the pointer what the warning means.</summary>
    [Authored] SceneObject _outOfRangeNote = null!;

    public IWorldMapMarkerTarget Target { get; set; } = null!;

    bool IsPointedAt => WrackleInputManager.IsPointingAtWorld
        && RectTransform.ScreenRect.Contains(WrackleInputManager.MousePosition);

    protected override void OnLateFrame()
    {
        var (map, position) = (WorldMapManager.WorldMap!, WorldManager.ReturnLocalToWorldPosition(Target.LocalPosition));
        var isInRange = Target.IsInReachFrom(map.Townheart.Position);
        (_markerVisual.Sprite, _markerVisual.Color) = (Target.Icon, isInRange ? _inRangeColor : _outOfRangeColor);
        var onScreen = map.WorldCameraController.Camera.WorldToScreen(position);
        if (onScreen.Z > 0) Transform.Position = onScreen with { Z = 0 };
        ClearFigures(map);
        var isHidden = map.ShownNames.Any(Covers) || isInRange && !map.HasRoomForBoats;
        Get<CanvasGroup>()!.Alpha = isHidden ? 0 : 1;
        _outOfRangeNote.SetActive(!isInRange && IsPointedAt);
    }

    /// <summary>With a digit covered they would read as others, so the sign goes below them.</summary>
    void ClearFigures(WorldMap map)
    {
        // From above downwards: past one it may come to lie on the next.
        var areas = map.ShownFigures.Select(map.WorldCameraController.ReturnScreenArea);
        foreach (var area in areas.OrderByDescending(area => area.Max.Y))
        {
            var sign = RectTransform.ScreenRect;
            if (sign.Overlaps(area)) Transform.Position -= Vector3.UnitY * (sign.Max.Y - area.Min.Y);
        }
    }

    bool Covers(RectTransform name) => name.ScreenToLocal(RectTransform.ScreenRect.Center, out var place)
        && name.Rect.Grow(RectTransform.Width / 2).Contains(place);
}
