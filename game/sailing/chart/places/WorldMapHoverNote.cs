namespace WrackleGame;

/// <summary>Shows a note on the chart while the pointer is on its sign.</summary>
public sealed class WorldMapHoverNote : Component
{
    /// <summary>In the units of the UI.</summary>
    [Authored] float _radius = 26;
    [Authored] SceneObject _note = null!;

    protected override void OnLateFrame()
    {
        var (view, position) = (WorldMapManager.WorldMap!.WorldCameraController, Transform.Position);
        _note.SetActive(!WrackleInputManager.IsPointerOverUI && view.TryReturnPointerPosition(out var pointer, out _)
            && pointer.IsInRange(position, _radius * view.UnitsPerPixelAt(position)));
    }
}
