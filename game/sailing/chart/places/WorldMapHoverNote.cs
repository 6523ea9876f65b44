namespace WrackleGame;

/// <summary>Shows a note on the chart while the pointer is on its sign.</summary>
public sealed class WorldMapHoverNote : Component
{
    static readonly PerScene<List<WorldMapHoverNote>> All = new(() => []);

    /// <summary>In the units of the UI.</summary>
    [Authored] float _radius = 26;
    [Authored] SceneObject _note = null!;

    /// <summary>The boards that the player can read now.</summary>
    public static IEnumerable<RectTransform> ShownBoards =>
        All.Value.Where(note => note._note.ActiveInHierarchy).Select(note => (RectTransform)note._note.Transform);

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

    protected override void OnEnabled() => All.Value.Add(this);

    protected override void OnDisabled() => All.Value.Remove(this);

    protected override void OnLateFrame() => _note.SetActive(IsPointedAt);
}
