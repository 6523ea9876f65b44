namespace WrackleGame;

/// <summary>With a gamepad the faces show, and have the selection, only while this button is held.</summary>
public sealed class CtlmapDrifterOverview : CtlmapComponent, IUIFlagsProvider
{
    [Authored] DrifterOverview _drifterOverview = null!;
    /// <summary>Hints, shown in place of its own while the button is held.</summary>
    [Authored] CtlmapAction _upAction = null!, _downAction = null!, _facesAction = null!, _chooseAction = null!;
    [Authored] PanelContainerFlags _uiFlags;

    bool _isHeld;

    public PanelContainerFlags Flags => _uiFlags;
    public bool BlockCancel => false;

    // Not in OnButtonUp: a release is not reported while a window has taken the button away.
    protected override void OnLateFrame()
    {
        if (_isHeld && (!Interactable || !WrackleInputManager.GetButton(ActionId))) SetHeld(false);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RemoveFromActionInfoBar();
        if (_isHeld) SetHeld(false);
    }

    protected override void OnButtonDown() => SetHeld(true);

    protected override void OnActiveInputUpdated(GameEvent? gameEvent)
    {
        base.OnActiveInputUpdated(gameEvent);
        if (Interactable) AddToActionInfoBar();
        else RemoveFromActionInfoBar();
        UpdateOverview();
    }

    protected override bool IsInInteractableUIState() =>
        base.IsInInteractableUIState() && !UIManager.HasFlagsSet(PanelContainerFlags.BlockDrifterOverview);

    void SetHeld(bool isHeld)
    {
        _isHeld = isHeld;
        if (isHeld)
        {
            UIManager.AddFlagsProvider(this);
            UIManager.AddCtlmapActionInfoToContext(this, _upAction, _downAction, _facesAction, _chooseAction);
        }
        else
        {
            UIManager.RemoveFlagsProvider(this);
            UIManager.DisableCtlmapActionInfoContext(this);
        }
        UpdateOverview();
    }

    void UpdateOverview()
    {
        if (!_drifterOverview.Exists()) return;
        if (_isHeld || !HasInteractableInput()) _drifterOverview.ShowOverview();
        else _drifterOverview.HideOverview();
    }
}
