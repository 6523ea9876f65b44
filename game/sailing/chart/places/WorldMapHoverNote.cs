namespace WrackleGame;

/// <summary>Shows a note on the chart while the pointer is on its sign.</summary>
public sealed class WorldMapHoverNote : Component
{
    /// <summary>In the units of the UI.</summary>
    [Authored] float _radius = 26;
    [Authored] SceneObject _note = null!;

    public bool IsPointedAt
    {
        get
        {
            var (view, position) = (WorldMapManager.WorldMap!.WorldCameraController, Transform.Position);
            return SceneObject.ActiveInHierarchy && WrackleInputManager.IsPointingAtWorld
                && view.TryReturnPointerPosition(out var pointer, out _)
                && pointer.IsInRange(position, _radius * view.UnitsPerPixelAt(position));
        }
    }

    protected override void OnLateFrame() => _note.SetActive(IsPointedAt);
}
