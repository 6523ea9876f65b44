namespace WrackleGame;

/// <summary>Opens a panel, and closes it again where that is wanted.</summary>
public sealed class DisplayPanelAction : SimpleAction
{
    [Authored] PanelID _panelID = PanelID.None;
    [Authored] bool _toggle;
    /// <summary>Of the same window. Toggling closes it on whichever page it stands.</summary>
    [Authored] PanelID[] _otherPages = [];
    [Authored] BuildableProperties[] _requiredBuildables = [];

    public override bool IsInteractable => GameManager.UIManager is { } ui && ui.CanDisplayPanel(_panelID)
        && (_requiredBuildables.Length == 0 || _requiredBuildables.Any(Community.PlayerCommunity!.ReturnHasBuildable));

    public override bool IsSelected => GameManager.UIManager is { } ui
        && (ui.IsPanelOpen(_panelID) || _otherPages.Any(ui.IsPanelOpen));

    public override void Trigger()
    {
        if (GameManager.UIManager is not { } ui) return;
        EventSystem.SpendPress(hasTurned: _toggle);
        if (_toggle && (ui.ClosePanel(_panelID) || _otherPages.Any(ui.ClosePanel))) return;
        // A key does it, too, while the button for it is hidden.
        if (IsInteractable) ui.DisplayPanel(_panelID);
    }
}
