namespace WrackleGame;

/// <summary>Marks what the player points at and what he has chosen.</summary>
public sealed class HighlightManager : SceneBehaviour
{
    readonly HashSet<OutlineRendererComponent> _highlightedWrackle = [];
    OutlineRendererComponent? _previousOutlineComponent;

    public static void HighlightObject(OutlineRendererComponent? outline)
    {
        if (outline.Exists()) outline.UpdateSelectedObject();
    }

    public static void ResetHighlight(OutlineRendererComponent? outline)
    {
        if (outline.Exists()) outline.ResetHighlightOutline();
    }

    public void AddOutlineHover(SelectionLink link)
    {
        if (link.OutlineRenderer is not { } outline) return;
        outline.UpdateHoverObject(ignoreUI: false);
        _previousOutlineComponent = outline;
    }

    public void ResetOutlineHover()
    {
        if (_previousOutlineComponent.Exists()) _previousOutlineComponent.ResetOutline();
        _previousOutlineComponent = null;
    }

    /// <summary>Floating debris that a marker will gather.</summary>
    public void HighlightWrackle(OutlineRendererComponent outline)
    {
        if (_highlightedWrackle.Add(outline)) outline.UpdateSelectedObject();
    }

    public void ClearHighlight(OutlineRendererComponent outline) => _highlightedWrackle.Remove(outline);

    public void ClearHighlights()
    {
        foreach (var outline in _highlightedWrackle) ResetHighlight(outline);
        _highlightedWrackle.Clear();
    }
}
