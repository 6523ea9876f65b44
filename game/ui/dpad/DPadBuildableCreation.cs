namespace WrackleGame;

/// <summary>A card of a build menu, as far as a gamepad's menus need one.</summary>
public interface IBuildableToggle : IAlive
{
    /// <summary>Takes its building in hand.</summary>
    void Trigger();

    /// <summary>The card that the UI's selection is on, if it is on one.</summary>
    [OnlyAlive] static IBuildableToggle? Selected => EventSystem.Current?.Selected.OrNull()?.Get<IBuildableToggle>();
}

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
