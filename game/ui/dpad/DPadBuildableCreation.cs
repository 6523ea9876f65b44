namespace WrackleGame;

/// <summary>Opens a drawer of things to build in place of a list of its own.</summary>
public sealed class DPadBuildableCreation : DPadMenuBase
{
    [Authored] PanelID _panelId = PanelID.BuildableCreation;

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
        GameManager.UIManager?.DisplayPanel(_panelId);
    }

    public override void Trigger()
    {
        IBuildableToggle.Selected?.Trigger();
        Disable();
    }

    public override void Disable()
    {
        base.Disable();
        GameManager.UIManager?.ClosePanel(_panelId);
    }
}
