namespace WrackleGame;

/// <summary>Shows a note on the chart while the pointer is on its sign.</summary>
public sealed class WorldMapHoverNote : Component
{
    static readonly PerScene<List<WorldMapHoverNote>> All = new(() => []);

    /// <summary>In the units of the UI.</summary>
    [Authored] float _radius = 26;
    [Authored] SceneObject _note = null!;
    /// <summary>Stands beside the sign and belongs to it: whoever points there means the sign.</summary>
    [Authored] SceneObject? _companion;

    public static bool IsAnyShown => All.Value.Exists(note => note._note.ActiveInHierarchy);

    public bool IsPointedAt
    {
        get
        {
            if (!SceneObject.ActiveInHierarchy || !WrackleInputManager.IsPointingAtWorld) return false;
            if (_companion.Exists() && WorldMapLandmark.IsSignAt(_companion, WrackleInputManager.MousePosition)) return true;
            var (view, position) = (WorldMapManager.WorldMap!.WorldCameraController, Transform.Position);
            return view.TryReturnPointerPosition(out var pointer, out _)
                && pointer.IsInRange(position, _radius * view.UnitsPerPixelAt(position));
        }
    }

    protected override void OnEnabled() => All.Value.Add(this);

    protected override void OnDisabled() => All.Value.Remove(this);

    protected override void OnLateFrame() => _note.SetActive(IsPointedAt);
}
