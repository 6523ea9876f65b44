namespace WrackleGame;

/// <summary>
/// The root of the game's UI. It knows what the player is doing, which windows are open, and what they forbid meanwhile.
/// </summary>
public sealed partial class UIManager : UiElement
{
    /// <summary>Kept in the save.</summary>
    public UIFlags Flags { get; set; }

    [Authored] PanelID _gameMenuId = PanelID.GameMenu;

    /// <summary>Covers the town and takes its clicks while it is shown.</summary>
    [Authored] SceneObject? _gameInputsBlocker;

    // How the game is paused, once for each window that does; the last counts.
    readonly List<UIState> _pauses = [];
    UIState _state, _mode, _stateBeforePause;
    CanvasGroup? _canvasGroup;

    public static UIState State => GameManager.UIManager?._state ?? UIState.Normal;

    /// <summary>The state below all pauses: the map or the tool in hand that the player returns to.</summary>
    public static UIState Mode => GameManager.UIManager?._mode ?? UIState.Normal;

    public bool IsUIEnabled { get; private set; } = true;

    [OnlyAlive] public WorldMapCanvas? WorldMapCanvas => field = field.OrNull() ?? GetInChildren<WorldMapCanvas>(true);

    [OnlyAlive]
    public NotificationHandler? NotificationHandler => field = field.OrNull() ?? GetInChildren<NotificationHandler>(true);

    /// <summary>A talk or a scene has taken the town out of the player's hands.</summary>
    public bool AreGameInputsBlocked => _gameInputsBlocker is { IsAlive: true, ActiveSelf: true };

    public static bool IsPaused => IsPausing(State);

    /// <summary>Of the canvas, in its own units.</summary>
    public Vector2 CanvasResolution => RectTransform.Size;

    /// <summary>Where the pointer is, from the middle of the canvas and in its units.</summary>
    public static Vector2 CanvasMousePosition
    {
        get
        {
            var pointer = WrackleInputManager.UIPosition;
            if (GameManager.UIManager is not { } ui) return pointer;
            return (Vector2.Clamp(pointer / Screen.Size, Vector2.Zero, Vector2.One) - new Vector2(0.5f)) * ui.CanvasResolution;
        }
    }

    protected override void OnCreated() => GameManager.UIManager = this;

    public void Initialize()
    {
        _canvasGroup = GetInChildren<CanvasGroup>(includeInactive: true);
        PopulatePanels();
        ActivateGameUILayers();
        GameEventDispatcher.AddListener(GameEventType.GameStart, _ => PopUpDialog.Instance?.ShowQueuedPopUps());
        // The flags of open windows hold for a gamepad only, which can be taken up or put down at any time.
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, _ => UpdateFlags());
        GameEventDispatcher.AddListener(GameEventType.MapActivated, _ =>
        {
            ActivateWorldMapUILayers();
            DialoguePanel.Instance?.HideLayersAgain();
        });
        GameEventDispatcher.AddListener(GameEventType.MapDeactivated, _ =>
        {
            ActivateGameUILayers();
            DialoguePanel.Instance?.HideLayersAgain();
        });
    }

    /// <summary>A way of playing, such as building; it doesn't stop time. Set under a pause, it waits for its end.</summary>
    public static void SetState(UIState state)
    {
        if (GameManager.UIManager is not { } ui) return;
        var before = ui._state;
        // A text field takes the keys from whatever goes on below it.
        if (IsPausing(state)) ui._state = state;
        else if (ui._pauses.Count == 0) ui._state = ui._mode = state;
        else ui._mode = state;
        if (ui._state != before) GameEventDispatcher.Dispatch(GameEventType.UIStateChanged);
    }

    /// <summary>
    /// Leaves a state, also when a menu or a text field has opened over it. What somebody else began meanwhile goes on.
    /// </summary>
    public static void EndState(UIState ended, UIState next)
    {
        if (GameManager.UIManager is not { } ui) return;
        // What went on when the typing began may have ended since.
        if (IsPausing(ended) && !IsPausing(next)) next = ui._mode;
        if (ui._state == ended) SetState(next);
        else if (ui._mode == ended) ui._mode = next;
    }

    static bool IsPausing(UIState state) => state is UIState.Paused or UIState.Typing or UIState.GameTimePaused;

    public void PauseGame(UIState state)
    {
        if (_pauses.Count == 0) _stateBeforePause = _state;
        _pauses.Add(state);
        _state = state;
        if (state != UIState.GameTimePaused && GameSpeedManager.GameSpeed != GameSpeed.Paused) GameSpeedManager.Pause();
    }

    /// <summary>
    /// Windows don't always close in the order in which they opened: each says which pause ends. Unsaid, it is the last.
    /// </summary>
    public void UnpauseGame(UIState? ended = null)
    {
        var index = ended is { } state ? _pauses.LastIndexOf(state) : _pauses.Count - 1;
        if (index < 0) return;
        _pauses.RemoveAt(index);
        _state = _pauses.Count > 0 ? _pauses[^1] : _mode;
        if (_pauses.Count > 0) return;
        if (GameSpeedManager.GameSpeed == GameSpeed.Paused) GameSpeedManager.Unpause();
        if (_state != _stateBeforePause) GameEventDispatcher.Dispatch(GameEventType.UIStateChanged);
    }

    public void Clear()
    {
        _pauses.Clear();
        _state = _mode = UIState.Normal;
        NotificationHandler?.Clear();
        GameSpeedManager.Reset();
    }

    public void SetGameInputsBlockerActive(bool active) => _gameInputsBlocker.OrNull()?.SetActive(active);

    public void DisableUI() => SetUIEnabled(false);

    public void EnableUI() => SetUIEnabled(true);

    public void ToggleUIEnabled() => SetUIEnabled(!IsUIEnabled);

    void SetUIEnabled(bool enabled)
    {
        IsUIEnabled = enabled;
        if (!_canvasGroup.Exists()) return;
        _canvasGroup.Alpha = enabled ? 1 : 0;
        _canvasGroup.Interactable = _canvasGroup.CatchesPointer = enabled;
    }

    /// <summary>The menu key: opens the game menu, or closes it. Nobody has to hear a scene out first.</summary>
    public void OpenGameMenu()
    {
        if (Mouse.IsHeld(MouseButton.Left) || CornerMenuButton.LeadsToTown) return;
        if (!ClosePanel(_gameMenuId) && WrackleInputManager.Front < Front.Menu) DisplayPanel(_gameMenuId);
    }

    public void RestartGame()
    {
        ClosePanel(PanelID.GameMenu);
        Clear();
        GameSpeedManager.SetGameSpeed(GameSpeed.One, sendEvent: true);
        LoadingScreen.LoadScene(Scenes.Active.Name);
    }

    public static void QuitToMainMenu()
    {
        if (Scenes.Active.Name == "_02_GameWorld") Session.SaveAndThen(() => Session.Profile?.EndRun());
    }

    public static void QuitGame() => GameManager.QuitToDesktop();

    protected override void OnFrame()
    {
        var isDoubleCancel = WrackleInputManager.GetButtonDoublePressUp(CtlmapConsts.Action.UICancel);
        if (isDoubleCancel && _state == UIState.Normal && !WrackleInputManager.IsPointerOverUI) CancelAllPanels();
    }

    protected override void OnLateFrame()
    {
        if (_updateFlags) UpdateFlags();
        if (_updateBlockers) UpdateBlockers();
    }
}

/// <summary>What the player has been shown once, and what he has put away.</summary>
[Flags]
public enum UIFlags
{
    None = 0,
    WorldMapMovementTutorialShow = 1,
    StoresFolded = 2,
}
