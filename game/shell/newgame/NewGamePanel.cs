namespace WrackleGame;

/// <summary>
/// The choices of a new game that are made on the water. Time stands until the heart floats and the crew is aboard.
/// </summary>
public sealed class NewGamePanel : Panel
{
    const UIElementsLayerID Hud = UIElementsLayerID.HUD | UIElementsLayerID.HUD_Sticky | UIElementsLayerID.BottomBar_Game;

    [Authored] TownheartSelector _townheartSelector = null!;
    [Authored] SceneObject _heartPage = null!;
    [Authored] CharacterSelector _characterSelector = null!;
    [Authored] Button _startButton = null!;

    /// <summary>Free play from the main menu. The tutorial, and a game started without the menu, take the usual heart.</summary>
    public static bool IsNeeded => Session.Profile?.ActiveRun is { IsTutorial: false, TownheartProperties: not null };

    public override void Initialize()
    {
        _townheartSelector.TownheartSelected.Add(ShowCrew);
        _startButton.Clicked.Add(StartGame);
    }

    public override bool CanBeOpened(PanelID id, IPanelContext? context) => id == ID && !Construction.Townheart.Exists();

    protected override void OnOpened(IPanelContext? context)
    {
        GameManager.UIManager?.PauseGame(UIState.GameTimePaused);
        GameManager.UIManager?.SetUILayersActive(Hud, false);
        CameraController.Instance?.LoadPreset(overridePosition: true);
        if (!_townheartSelector.Activate()) ShowCrew();
    }

    void ShowCrew()
    {
        _heartPage.SetActive(false);
        _characterSelector.Initialize();
    }

    public void StartGame()
    {
        if (GameManager.UIManager is not { } ui || !_characterSelector.IsActiveAndEnabled) return;
        _characterSelector.SceneObject.SetActive(false);
        ui.ClosePanel(ID);
        ui.SetUILayersActive(Hud, true);
        ui.UnpauseGame(UIState.GameTimePaused);
        foreach (var preview in _characterSelector.AgentPreviews)
            GameManager.AgentManager!.SpawnStartingAgent(preview.AgentDescriptor);
        Community.PlayerCommunity!.QueueGlobalProjects(ProjectSettings.Instance);
        GameEvent.Dispatch(GameEventType.NewGamePanelClosed);
    }
}
