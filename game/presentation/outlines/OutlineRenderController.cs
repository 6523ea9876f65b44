namespace WrackleGame;

/// <summary>Knows which visual of a thing gets its outline; none while it can't have one.</summary>
public interface IOutlineRenderControllerProvider : IAlive
{
    OutlineRenderController? OutlineController { get; }
}

/// <summary>The outline of one visual: off, pointed at (outline), or selected (outline and highlight).</summary>
public sealed class OutlineRenderController : Component
{
    /// <summary>The meshes of these objects are no part of the shape.</summary>
    [Authored] public List<SceneObject> OutlineExcludeObjects = [];
    [Authored] bool _isOutlineEnabled, _isHighlightEnabled;

    OutlineMark? _mark;

    public bool IsOutlineEnabled { get => _isOutlineEnabled; set => Set(value, _isHighlightEnabled); }

    /// <summary>Without the outline it draws nothing.</summary>
    public bool IsHighlightEnabled { get => _isHighlightEnabled; set => Set(_isOutlineEnabled, value); }

    protected override void OnEnabled() => Show(_isOutlineEnabled);

    protected override void OnDisabled() => Show(false);

    public void Set(bool outline, bool highlight)
    {
        if (outline == _isOutlineEnabled && highlight == _isHighlightEnabled) return;
        (_isOutlineEnabled, _isHighlightEnabled) = (outline, highlight);
        Show(outline && IsActiveAndEnabled);
    }

    void Show(bool isShown)
    {
        if (!isShown)
        {
            if (_mark.Exists()) _mark.Enabled = false;
            return;
        }
        _mark = this.GetOrAddComponent<OutlineMark>();
        var colors = GameSettings.Installed?.FXSettings.OutlineColors ?? new();
        (_mark.Color, _mark.Order) = _isHighlightEnabled ? (colors.HighlightColor, 1) : (colors.OutlineColor, 0);
        _mark.Enabled = true;
        Collect(_mark);
    }

    // Anew each time, since tools and hats come and go; with what is hidden, since the next build stage may come meanwhile.
    void Collect(OutlineMark mark)
    {
        mark.Collect();
        foreach (var mesh in GetAllInChildren<MeshRenderer>(includeInactive: true))
        {
            if (OutlineExcludeObjects.Contains(mesh.SceneObject) || mesh.GetInParents<VisualBoundary>().Exists())
                mark.Remove(mesh);
            else mark.Add(mesh);
        }
    }
}
