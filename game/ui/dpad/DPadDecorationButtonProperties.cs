namespace WrackleGame;

/// <summary>Pale until there is a decoration to build.</summary>
public sealed class DPadDecorationButtonProperties : DPadButtonProperties
{
    // The drawer knows whether it has anything to show.
    public override bool IsInteractable() => GameManager.UIManager?.CanDisplayPanel(PanelID.DecorationCreation) == true;

    public override void Enable(Image image)
    {
        base.Enable(image);
        GameEventDispatcher.RemoveListener(GameEventType.UnlockableUnlocked, OnUnlocked);
        if (!Interactable) GameEventDispatcher.AddListener(GameEventType.UnlockableUnlocked, OnUnlocked);
    }

    public override void Disable()
    {
        GameEventDispatcher.RemoveListener(GameEventType.UnlockableUnlocked, OnUnlocked);
        base.Disable();
    }

    void OnUnlocked(GameEvent? gameEvent) => Refresh();
}
