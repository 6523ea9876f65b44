namespace WrackleGame;

public sealed class WorldMapCancel : CancelTriggerBase
{
    /// <summary>A town that is under way has to stop before its chart closes, but a second course can be taken back.</summary>
    public override bool TryCancel()
    {
        if (!HasActiveInput() || WorldMapManager.WorldMap is not { } map) return false;
        if (map.Close()) return true;
        if (WrackleInputManager.IsJoystick || !map.IsCoursePlanned) return false;
        map.Plan(null);
        return true;
    }
}
