/*
 * Shows a buildable's tooltip after an optional wait and hides it on request. One routine and one
 * remembered placeable serve all triggers, so a new start replaces whatever was still waiting.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>The tooltips of things that can be built: on their card, and beside their ghost.</summary>
public sealed partial class UIManager
{
    IPlaceable? _tooltipPlaceable;
    Routine? _buildableTooltipTimer;

    [OnlyAlive]
    public BuildablePreviewTooltip? BuildablePreviewTooltip =>
        field = field.OrNull() ?? GetInChildren<BuildablePreviewTooltip>(includeInactive: true);

    [OnlyAlive]
    BuildableTooltip? BuildableTooltip => field = field.OrNull() ?? GetInChildren<BuildableTooltip>(includeInactive: true);

    /// <summary>It comes to stand above the trigger.</summary>
    public void StartBuildableTooltipTimer(IPlaceable placeable, SceneObject trigger, bool delay, bool upgradeResources = false)
    {
        _buildableTooltipTimer?.Stop();
        _tooltipPlaceable = placeable;
        _buildableTooltipTimer = StartRoutine(Show());

        IEnumerator Show()
        {
            var left = delay ? GameManager.Settings!.UISettings.TooltipDelay : 0;
            // Without a delay the loop is skipped and nothing is waited for.
            for (; left > 0; left -= GameSpeedManager.PausableUnscaledDeltaTime) yield return null;
            // The trigger may have been destroyed during the wait.
            if (!trigger.Exists() || trigger.Transform is not RectTransform place) yield break;
            BuildableTooltip?.DisplayTooltip(placeable, place, upgradeResources);
        }
    }

    public void ResetBuildableTooltipTimer(IPlaceable placeable)
    {
        // Only the placeable that started last may reset: if B starts before A's reset arrives,
        // B's tooltip stays.
        if (placeable != _tooltipPlaceable) return;
        _tooltipPlaceable = null;
        _buildableTooltipTimer?.Stop();
        BuildableTooltip?.HideTooltip();
    }
}
