namespace WrackleGame;

/// <summary>Draws a line around a thing that the player points at or has chosen.</summary>
public sealed class OutlineRendererComponent : Component
{
    OutlineMark? _mark;
    bool _isSelected, _isHovered;

    public void UpdateSelectedObject() => Show(isSelected: true, _isHovered);

    public void UpdateHoverObject(bool ignoreUI)
    {
        var isHidden = UIManager.State == UIState.Building || !ignoreUI && EventSystem.Current is { IsPointerOverUi: true };
        if (!isHidden) Show(_isSelected, isHovered: true);
    }

    /// <summary>The pointer has left; a chosen thing keeps its line.</summary>
    public void ResetOutline() => Show(_isSelected, isHovered: false);

    /// <summary>It is no longer chosen.</summary>
    public void ResetHighlightOutline() => Show(isSelected: false, _isHovered);

    void Show(bool isSelected, bool isHovered)
    {
        (_isSelected, _isHovered) = (isSelected, isHovered);
        if (!_mark.Exists())
        {
            if (!isSelected && !isHovered) return;
            _mark = Add<OutlineMark>();
        }
        _mark.Color = isSelected ? HighlightManager.SelectedColor : HighlightManager.HoverColor;
        if (isSelected || isHovered) _mark.Collect();
        _mark.Enabled = isSelected || isHovered;
    }
}
