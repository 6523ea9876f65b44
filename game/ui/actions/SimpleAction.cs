namespace WrackleGame;

/// <summary>An action with fixed words and one picture for each state.</summary>
public abstract class SimpleAction : ActionBase
{
    [Authored] TermRef _label;
    [Authored] TermRef _description;
    [Authored] Sprite? _interactableSprite;
    [Authored] Sprite? _nonInteractableSprite;

    public override Sprite? GetIcon() => IsInteractable ? _interactableSprite : _nonInteractableSprite ?? _interactableSprite;

    public override TermRef GetLabel() => _label;

    public override TermRef GetDescription() => _description;
}

/// <summary>Opens a panel, and closes it again where that is wanted.</summary>
public sealed class DisplayPanelAction : SimpleAction
{
    [Authored] PanelID _panelID = PanelID.None;
    [Authored] bool _toggle;
    [Authored] BuildableProperties[] _requiredBuildables = [];

    public override bool IsInteractable => GameManager.UIManager is { } ui && ui.CanDisplayPanel(_panelID)
        && (_requiredBuildables.Length == 0 || _requiredBuildables.Any(Community.PlayerCommunity!.ReturnHasBuildable));

    public override bool IsSelected => GameManager.UIManager is { } ui && ui.IsPanelOpen(_panelID);

    public override void Trigger()
    {
        if (GameManager.UIManager is { } ui && !(_toggle && ui.ClosePanel(_panelID))) ui.DisplayPanel(_panelID);
    }
}
