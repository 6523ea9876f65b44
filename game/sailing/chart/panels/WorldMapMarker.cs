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
        // A planned course shows already what it would leave behind.
        var isInRange = Target.IsInReachFrom(map.PlannedCourse?.Destination ?? map.Townheart.Position);
        (_markerVisual.Sprite, _markerVisual.Color) = (Target.Icon, isInRange ? _inRangeColor : _outOfRangeColor);
        var onScreen = map.WorldCameraController.Camera.WorldToScreen(position);
        if (onScreen.Z > 0) Transform.Position = onScreen with { Z = 0 };
        Get<CanvasGroup>()!.Alpha = isInRange && !map.HasRoomForBoats ? 0 : 1;
        _outOfRangeNote.SetActive(!isInRange && IsPointedAt);
    }
}
