namespace WrackleGame;

/// <summary>Opens a drawer of things to build in place of a list of its own.</summary>
public sealed class DPadBuildableCreation : DPadMenuBase
{
    [Authored] PanelID _panelId = PanelID.BuildableCreation;
    [Authored] CtlmapAction _nextCategory = new(CtlmapConsts.Action.Right_Shoulder, new("Hint_NextCategory"));

    public override bool HasEntries => GameManager.UIManager?.CanDisplayPanel(_panelId) == true;

    protected override void OnFrame()
    {
        // Another window may have taken the drawer's place.
        if (GameManager.UIManager?.IsPanelOpen(_panelId) == true) base.OnFrame();
        else base.Disable();
    }

    public override void Enable(int triggerAction)
    {
        base.Enable(triggerAction);
        UIManager.AddCtlmapActionInfoToContext(this, _nextCategory);
        GameManager.UIManager?.DisplayPanel(_panelId);
    }

    public override void Trigger()
    {
        IBuildableToggle.Selected?.Trigger();
        Interact();
    }

    // The press reached what was selected by itself. A grey card, a tab or a grid button leaves the drawer open.
    protected override void Interact()
    {
        if (IBuildableToggle.Selected is { IsOn: true }) Disable();
    }

    public override void Disable()
    {
        base.Disable();
        GameManager.UIManager?.ClosePanel(_panelId);
    }
}
