namespace WrackleGame;

/// <summary>The tool that docks one building to the town.</summary>
public sealed class SingleConstructionCursorProperties : ConstructionCursorProperties
{
    ConstructionPreview? _constructionPreview;

    /// <summary>None while the tool isn't in hand.</summary>
    public ConstructionPreview? Preview => _constructionPreview;

    public override void Activate()
    {
        base.Activate();
        if (!_buildable.Exists()) return;
        _constructionPreview = CreateConstructionVisual(_buildable, _visualIndex, createMarkerProxy: true);
        Tooltip?.EnableTooltip(_buildable.Properties, amount: 1);
        UpdatePreviewPlacingConstruction(_constructionPreview, out _);
    }

    public override void UpdateCursor(CursorManager cursor)
    {
        if (_constructionPreview is not { } preview) return;
        UpdatePreviewPlacingConstruction(preview, out _);
        TryPlacingConstruction(cursor, preview);
    }

    public override void DeactivateImmediately()
    {
        base.DeactivateImmediately();
        RemoveConstructionPreview(ref _constructionPreview);
    }
}
