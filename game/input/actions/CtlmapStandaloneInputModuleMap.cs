/*
 * Switches the two axes that CtlmapInputModule reads between a normal and a restricted pair,
 * whenever the UI flags change.
 */
using static WrackleGame.CtlmapConsts.Action;

namespace WrackleGame;

/// <summary>Where a window asks for it, only some of a gamepad's ways move through the buttons.</summary>
public sealed class CtlmapStandaloneInputModuleMap : SceneBehaviour
{
    [Authored] CtlmapInputModule _inputModule = null!;
    [Authored] int _horizontalActionId = UIHorizontal, _verticalActionId = UIVertical;
    [Authored] int _horizontalRestrictedActionId = UIHorizontalRestricted, _verticalRestrictedActionId = UIVerticalRestricted;

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.UIFlagsUpdated, OnUIFlagsUpdated);
        // Flags may have been set before the listener was there, so the pair is chosen once at the
        // start.
        OnUIFlagsUpdated(null);
    }

    protected override void OnDisabled() => GameEventDispatcher.RemoveListener(GameEventType.UIFlagsUpdated, OnUIFlagsUpdated);

    /// <summary>
    /// Both axes change together, so the module never reads a mixed pair. Disabling leaves the last
    /// choice in place.
    /// </summary>
    void OnUIFlagsUpdated(GameEvent? gameEvent) =>
        (_inputModule.HorizontalAction, _inputModule.VerticalAction) =
            UIManager.HasFlagsSet(PanelContainerFlags.RestrictUINavigation)
            ? (_horizontalRestrictedActionId, _verticalRestrictedActionId)
            : (_horizontalActionId, _verticalActionId);
}
