namespace WrackleGame;

/// <summary>
/// The way into and out of the architect's mode. It takes a snapshot of the game when it opens: Apply keeps the new layout,
/// Revert loads the snapshot.
/// </summary>
public sealed class ArchitectBottomBar : Panel, ICancelable
{
    [Authored] MoveBuildableCursorProperties _cursorProperties = null!;
    [Authored] UIInteractable _storedButton = null!, _applyButton = null!, _revertButton = null!;
    [Authored] Label _counter = null!;
    /// <summary>The parts of the HUD that make way for it.</summary>
    [Authored] SceneObject[] _gameObjectsToDisable = [];
    [Authored] DPadProperties _dPadProperties = null!;
    [Authored] Image _portrait = null!;
    [Authored] SceneObject _portraitFrame = null!;
    [Authored] DialogProperties _applyStoredDialogProperties = null!, _applyPlacingDialogProperties = null!;
    [Authored] DialogProperties _revertDialogProperties = null!;

    AgentDescriptor? _architect;
    bool _hasSnapShot;

    public static int StoredBuildableCount => Community.PlayerCommunity?.ReturnStoredBuildablesCount(onlyBuildings: false) ?? 0;

    /// <summary>In a town that was saved in the middle of a plan.</summary>
    public static void GoOnPlanning(byte[] townBefore)
    {
        if (GameManager.UIManager?.DisplayPanel(PanelID.ArchitectBottomBar) == true) PersistenceManager.SnapShot = townBefore;
    }

    public override void Initialize()
    {
        _applyButton.Triggered.Add(Apply);
        _revertButton.Triggered.Add(Revert);
    }

    protected override void OnEnabled()
    {
        // One from an earlier visit would throw away all play since.
        PersistenceManager.ClearSnapShot();
        _hasSnapShot = PersistenceManager.TryTakeSnapShot();
        foreach (var part in _gameObjectsToDisable) part.SetActive(false);
        DPad.Instance?.OverrideDPadProperties(_dPadProperties);
        GameManager.CursorManager?.Activate(_cursorProperties);
        WrackleInputManager.PushCancelable(this);
        FindArchitect();
    }

    protected override void OnLateFrame()
    {
        var stored = StoredBuildableCount;
        _counter.Text = $"{stored}";
        (_storedButton.IsInteractable, _revertButton.IsInteractable) = (stored > 0, _hasSnapShot);
        if (stored == 0) GameManager.UIManager?.ClosePanel(PanelID.ArchitectBuildableCreation);
        // There is one live portrait, and a closing window may still have had it.
        if (_architect is null || PortraitGenerator.IsDynamicPortraitDrifterEnabled()) return;
        PortraitGenerator.EnableDynamicPortraitDrifter(_architect);
        _portrait.Texture = PortraitGenerator.DynamicPortrait;
    }

    protected override void OnDisabled()
    {
        WrackleInputManager.RemoveCancelable(this);
        if (SceneObject.Scene is not { IsLoaded: true }) return;
        foreach (var part in _gameObjectsToDisable) part.SetActive(true);
        DPad.Instance?.RemoveOverrideDPadProperties(_dPadProperties);
        if (_architect is not null) PortraitGenerator.DisableDynamicPortraitDrifter(_architect);
        _cursorProperties.End(cancelled: false);
        GameManager.UIManager?.ClosePanel(PanelID.ArchitectBuildableCreation);
    }

    // The end of a pause would set time going under the architect's hands.
    public override bool Open(PanelID id, IPanelContext? context) =>
        UIManager.AllowArchitectMode && GameSpeedManager.GameSpeed != GameSpeed.Paused && base.Open(id, context);

    /// <summary>Empty hands have nothing to put away.</summary>
    public Front Front => _cursorProperties.HasEmptyHands ? Front.Tool : Front.Panel;

    /// <summary>A plan ends with one of the bar's own buttons: the menu's key opens the menu.</summary>
    public bool TryCancel() => false;

    public void Apply()
    {
        if (_cursorProperties.IsCarrying) PopUpDialog.Instance?.TryOpenPopUpDialog(_applyPlacingDialogProperties);
        else if (MoveBuildableCursorProperties.HasStoredBuildings)
            PopUpDialog.Instance?.TryOpenPopUpDialog(_applyStoredDialogProperties, answered: OnRevertDialogFeedback);
        else
        {
            _cursorProperties.End(cancelled: false);
            PersistenceManager.ClearSnapShot();
        }
    }

    public void Revert() => PopUpDialog.Instance?.TryOpenPopUpDialog(_revertDialogProperties, answered: OnRevertDialogFeedback);

    void OnRevertDialogFeedback(bool revert)
    {
        if (!revert) return;
        if (!PersistenceManager.SetRestoreSnapShot())
        {
            Log.Error("Unable to restore Snap Shot!", this);
            return;
        }
        _cursorProperties.End(cancelled: true);
        LoadingScreen.LoadScene(Scenes.Active.Name);
    }

    // The office outlives its architect, and the mode works without one.
    void FindArchitect()
    {
        _architect = Community.PlayerCommunity!.ReturnAgentWithAssigmentType(AssignmentType.Architect, out var agent)
            ? agent.Descriptor
            : null;
        _portraitFrame.SetActive(_architect is not null);
        if (_architect is null) Log.Info("Activated Architect Mode without and Architect!", this);
    }
}
