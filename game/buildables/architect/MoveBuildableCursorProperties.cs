namespace WrackleGame;

/// <summary>
/// The architect's tool: while time stands still, the player lifts what is built, sets it down elsewhere or stores it. Cancelling
/// never ends it; the architect's bar does, and so does choosing a speed, an overlay or the build menu.
/// </summary>
public sealed partial class MoveBuildableCursorProperties : CursorProperties
{
    [Authored] Material _architectWaterMaterial = null!;
    /// <summary>Stores what is carried or pointed at, as a right click does.</summary>
    [Authored] WorldAction _store = null!;
    /// <summary>The buttons that a gamepad has for the architect's bar.</summary>
    [Authored] CtlmapAction[] _barHints = [];

    Material? _defaultWaterMaterial;
    bool _changeLayout;

    public bool IsCarrying => _buildablePreviewStrategy is not null;

    /// <summary>Nothing is carried, and no cable is being laid.</summary>
    public bool HasEmptyHands => !IsCarrying && !_connectingEnegryGridInProgress;

    public override void Activate()
    {
        // A scene that ended with the tool in hand took what it carried with it.
        (_buildablePreviewStrategy, _connectingEnegryGridInProgress, _outlined) = (null, false, null);
        _defaultWaterMaterial = WaterManager.ReturnMaterial();
        WaterManager.SetMaterial(_architectWaterMaterial);
        GameSpeedManager.SetFlag(GameSpeedFlags.Tool, true);
        Overlays.OverlayType = Overlays.Type.Architect;
        _changeLayout = true;
        GameEventDispatcher.AddListener(GameEventType.GameSpeedChange, OnSpeedChanged);
        GameEventDispatcher.AddListener(GameEventType.OverlayUpdate, OnOverlayUpdate);
        GameEventDispatcher.AddListener(GameEventType.BuildableMenuToggled, OnBuildMenuToggled);
        GameManager.WorldManager?.ShowConstructionBorder(true);
        VisualBoundary.Display(true);
        CanBeDeactivated = true;

        UIManager.SetState(UIState.Architect);
        UIManager.AddCtlmapActionInfoToContext(this, [Interact, _store, .. _barHints]);
        GameManager.UIManager?.CloseAllPanels();
        GameManager.UIManager?.DisplayPanel(PanelID.ArchitectBottomBar);
    }

    public override bool TryToDeactivate(CursorManager cursor) => false;

    public override void DeactivateImmediately()
    {
        WaterManager.SetMaterial(_defaultWaterMaterial);
        StopFlashRed();
        Outline(null);
        if (_connectingEnegryGridInProgress) DeactivateEnergyConnection();
        StoreWhatIsCarried();
        GameManager.WorldManager?.ShowConstructionBorder(false);
        VisualBoundary.Display(false);
        GameEventDispatcher.RemoveListener(GameEventType.GameSpeedChange, OnSpeedChanged);
        GameEventDispatcher.RemoveListener(GameEventType.OverlayUpdate, OnOverlayUpdate);
        GameEventDispatcher.RemoveListener(GameEventType.BuildableMenuToggled, OnBuildMenuToggled);
        if (_changeLayout) Overlays.OverlayType = Overlays.Type.None;
        GameSpeedManager.SetFlag(GameSpeedFlags.Tool, false);

        UIManager.EndState(UIState.Architect, UIState.Normal);
        UIManager.DisableCtlmapActionInfoContext(this);
        GameManager.UIManager?.ClosePanel(PanelID.ArchitectBottomBar);
    }

    /// <summary>Ends the mode, unless it has ended or another tool has taken over.</summary>
    public void End(bool cancelled)
    {
        if (GameManager.CursorManager is { } cursor && cursor.Properties == this) cursor.Deactivate(cancelled);
    }

    void OnOverlayUpdate(GameEvent? gameEvent)
    {
        _changeLayout = false;
        End(cancelled: true);
    }

    void OnBuildMenuToggled(GameEvent? gameEvent) => End(cancelled: false);
}
