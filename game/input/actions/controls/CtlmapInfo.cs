namespace WrackleGame;

/// <summary>Only explains: by its picture, and without one in the hints.</summary>
public class CtlmapInfo : CtlmapComponent
{
    /// <summary>What must be forbidden meanwhile, as while a window is open.</summary>
    [Authored] PanelContainerFlags _onlyWhile;
    /// <summary>What mustn't be forbidden.</summary>
    [Authored] PanelContainerFlags _notWhile;

    protected override void OnButtonDown() { }

    protected override bool IsInInteractableUIState() =>
        base.IsInInteractableUIState()
        && (_notWhile == PanelContainerFlags.None || UIManager.HasFlagsNotSet(_notWhile))
        && (_onlyWhile == PanelContainerFlags.None || UIManager.HasFlagsSet(_onlyWhile));

    protected override void OnActiveInputUpdated(GameEvent? gameEvent)
    {
        base.OnActiveInputUpdated(gameEvent);
        if (Interactable && !ActionImage.Exists()) AddToActionInfoBar();
        else RemoveFromActionInfoBar();
    }
}
