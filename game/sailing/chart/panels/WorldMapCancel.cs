namespace WrackleGame;

public sealed class WorldMapCancel : CancelTriggerBase
{
    /// <summary>A town that is under way has to stop before its chart closes, but a second course can be taken back.</summary>
    public override bool TryCancel() => HasActiveInput() && WorldMapManager.WorldMap is { } map
        && (map.Close() || !WrackleInputManager.IsJoystick && map.TryDropPlannedCourse());
}
