/*
 * Writes its overlay to Overlays.OverlayType, whose setter dispatches the update event, and counts
 * as selected while that value stands.
 */
namespace WrackleGame;

/// <summary>Shows an overlay from a menu; the architect's also opens his bar.</summary>
public sealed class OverlayAction : SimpleAction
{
    [Authored] Overlays.Type _overlay;
    [Authored] PanelID _architectPanelId = PanelID.ArchitectBottomBar;
    [Authored] RequirementBase[] _requirments = [];

    /// <summary>
    /// With no requirements this is true, as TrueForAll holds for an empty array.
    /// </summary>
    public override bool IsInteractable => Array.TrueForAll(_requirments, static requirement => requirement.IsMet());

    public override bool IsSelected => Overlays.OverlayType == _overlay;

    public override void Trigger()
    {
        Overlays.OverlayType = _overlay;
        if (_overlay == Overlays.Type.Architect) GameManager.UIManager?.DisplayPanel(_architectPanelId);
    }
}
