/*
 * Finds the preview tooltip among the children, inactive ones included, and keeps it for later
 * calls.
 */
namespace WrackleGame;

public sealed partial class UIManager
{
    BuildablePreviewTooltip? _buildablePreviewTooltip;

    [OnlyAlive]
    public BuildablePreviewTooltip? BuildablePreviewTooltip => _buildablePreviewTooltip =
        _buildablePreviewTooltip.OrNull() ?? GetInChildren<BuildablePreviewTooltip>(includeInactive: true);
}
