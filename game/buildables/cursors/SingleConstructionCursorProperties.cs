namespace WrackleGame;

/// <summary>The tool that docks one building to the town.</summary>
public sealed class SingleConstructionCursorProperties : ConstructionCursorProperties
{
    ConstructionPreview? _constructionPreview;

    /// <summary>None while the tool isn't in hand.</summary>
    public ConstructionPreview? Preview => _constructionPreview;

    [OnlyAlive] static BuildablePreviewTooltip? Tooltip => GameManager.UIManager?.BuildablePreviewTooltip;

    public override void Activate()
    {
        base.Activate();
        if (!_buildable.Exists()) return;
        _constructionPreview = CreateConstructionVisual(_buildable, _visualIndex, createMarkerProxy: true);
        Tooltip?.EnableTooltip(_buildable, amount: 1);
        UpdatePreview(_constructionPreview);
    }

    public override void UpdateCursor(CursorManager cursor)
    {
        if (_constructionPreview is not { } preview) return;
        UpdatePreview(preview);
        TryPlacingConstruction(cursor, preview);
    }

    public override void DeactivateImmediately()
    {
        base.DeactivateImmediately();
        RemoveConstructionPreview(ref _constructionPreview);
        Tooltip?.DisableTooltip();
    }

    void UpdatePreview(ConstructionPreview preview)
    {
        UpdatePreviewPlacingConstruction(preview, out _);
        // At the calm sea's height: a label that rode the waves would never stand still.
        Tooltip?.SetLocation(preview.Transform.Position.Leveled());
        Tooltip?.SetOverlapping(preview.IsObstructed);
    }
}
