namespace WrackleGame;

/// <summary>
/// The root of the game's UI. It knows what the player is doing, which windows are open, and what they forbid meanwhile.
/// </summary>
public sealed partial class UIManager : UiElement
{
    /// <summary>What the player was shown once. Saves don't hold it yet.</summary>
    public UIFlags Flags { get; set; }

    [Authored] PanelID _gameMenuId = PanelID.GameMenu;

    // How the game is paused, once for each window that does; the last counts.
    readonly List<UIState> _pauses = [];
    UIState _state, _stateBeforePause;
    CanvasGroup? _canvasGroup;

    public static UIState State => GameManager.UIManager?._state ?? UIState.Normal;

    public static bool IsPaused => State is UIState.Paused or UIState.Typing or UIState.GameTimePaused;

    /// <summary>Of the canvas, in its own units.</summary>
    public Vector2 CanvasResolution => RectTransform.Size;

    /// <summary>Where the pointer is, from the middle of the canvas and in its units.</summary>
    public static Vector2 CanvasMousePosition
    {
        get
        {
            var pointer = WrackleInputManager.MousePosition;
            if (GameManager.UIManager is not { } ui) return pointer;
            return (Vector2.Clamp(pointer / Screen.Size, Vector2.Zero, Vector2.One) - new Vector2(0.5f)) * ui.CanvasResolution;
        }
    }

    public void Initialize()
    {
        _canvasGroup = GetInChildren<CanvasGroup>(includeInactive: true);
        PopulatePanels();
        ActivateGameUILayers();
        GameEventDispatcher.AddListener(GameEventType.GameStart, ShowQueuedPopUps);
        GameEventDispatcher.AddListener(GameEventType.MapActivated, _ => ActivateWorldMapUILayers());
        GameEventDispatcher.AddListener(GameEventType.MapDeactivated, _ => ActivateGameUILayers());
    }

    /// <summary>A way of playing, such as building; it doesn't stop time.</summary>
    public static void SetState(UIState state)
    {
        if (GameManager.UIManager is not { } ui || ui._state == state) return;
        ui._state = state;
        GameEventDispatcher.Dispatch(GameEventType.UIStateChanged);
    }

    /// <summary>
    /// The player no longer types or the like, also when a menu has opened over it. What somebody else began meanwhile goes on.
    /// </summary>
    public static void EndState(UIState ended, UIState next)
    {
        if (GameManager.UIManager is { _pauses.Count: > 0 } ui && ui._stateBeforePause == ended) ui._stateBeforePause = next;
        else if (State == ended) SetState(next);
    }

    public void PauseGame(UIState state)
    {
        // The map or a tool in hand: what the player returns to.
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
        _state = _pauses.Count > 0 ? _pauses[^1] : _stateBeforePause;
        if (_pauses.Count == 0 && GameSpeedManager.GameSpeed == GameSpeed.Paused) GameSpeedManager.Unpause();
    }

    public void Clear()
    {
        _pauses.Clear();
        _state = UIState.Normal;
        GameSpeedManager.Reset();
    }

    public void DisableUI() => SetUIEnabled(false);

    public void EnableUI() => SetUIEnabled(true);

    void SetUIEnabled(bool enabled)
    {
        if (!_canvasGroup.Exists()) return;
        _canvasGroup.Alpha = enabled ? 1 : 0;
        _canvasGroup.Interactable = _canvasGroup.CatchesPointer = enabled;
    }

    /// <summary>The menu key: opens the game menu, or closes it.</summary>
    public void OpenGameMenu()
    {
        if (Mouse.IsHeld(MouseButton.Left) || State == UIState.Map) return;
        if (!ClosePanel(_gameMenuId) && State != UIState.Paused) DisplayPanel(_gameMenuId);
    }

    public static void QuitToMainMenu()
    {
        if (Scenes.Active.Name == "_02_GameWorld") Session.Profile?.EndRun();
    }

    public static void QuitGame() => GameManager.QuitToDesktop();

    protected override void OnLateFrame()
    {
        if (_updateFlags) UpdateFlags();
        if (_updateBlockers) UpdateBlockers();
    }
}

/// <summary>What the player has been shown once.</summary>
[Flags]
public enum UIFlags
{
    None = 0,
    WorldMapMovementTutorialShow = 1,
}
