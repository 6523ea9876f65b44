namespace WrackleGame;

/// <summary>
/// The buttons that lie over the game in touch mode, for what a finger can't do on the water: confirm and cancel a tool, turn the
/// camera, steer. It outlives the scenes and decides each frame which of its pages show.
/// </summary>
// Before the input manager: the layout editor takes "cancel" first.
[Order(-950)]
public sealed partial class WrackleMobileControls : UiElement
{
    public enum Page { World = 0, Town = 1, Placement = 2, Map = 3 }

    static readonly PerProcess<WrackleMobileControls?> Current = new(() => null);

    [Authored] Canvas _canvas = null!;
    [Authored] RectTransform _safeArea = null!;
    /// <summary>The faces of a button that is off and on.</summary>
    [Authored] BoxStyle _ivory = null!, _amber = null!;

    List<TouchControl> _controls = [];
    List<WrackleMobilePointer> _pointers = [];
    (Vector2 Size, Padding Insets) _lastScreen;
    bool _townMenu;

    [OnlyAlive] public static WrackleMobileControls? Instance => Current.Value.OrNull();

    public IReadOnlyList<TouchControl> Controls => _controls;

    /// <summary>Where the controls lie on the screen. None while the player has no use for them.</summary>
    public static IEnumerable<Rect> ShownAreas => Instance is { _canvas.Enabled: true } overlay
        ? overlay._controls.Where(control => control.IsActiveAndEnabled).Select(control => control.RectTransform.ScreenRect)
        : [];

    static bool IsInGame =>
        GameManager.Initialized && !LoadingScreen.IsLoading && Construction.Townheart.Exists() && GameManager.UIManager is { };

    protected override void OnCreated()
    {
        Current.Value = this;
        _controls = GetAllInChildren<TouchControl>(includeInactive: true);
        _pointers = GetAllInChildren<WrackleMobilePointer>(includeInactive: true);
        foreach (var control in _controls)
        {
            foreach (var pointer in control.GetAllInChildren<WrackleMobilePointer>(includeInactive: true))
                pointer.Configure(this, control);
            control.Get<Button>()?.Clicked.Add(() =>
            {
                if (!IsEditing) control.Run(this);
            });
        }
        CreateEditor();
        LoadLayout();
        _canvas.Enabled = false;
        Scenes.ActiveChanged.Value.Add(OnSceneChanged);
    }

    protected override void OnFrame()
    {
        if (IsEditing && WrackleInputManager.TryTakeUICancel()) EndLayoutEdit(save: false);
    }

    protected override void OnLateFrame()
    {
        WrackleMobileNativeUI.Adapt(WrackleInputManager.IsTouch);
        var isFree = WrackleInputManager.IsTouch && IsInGame && !WrackleMobileNativeUI.BlocksTouchHUD();
        var isMap = isFree && UIManager.State == UIState.Map;
        var isHud = isFree && UIManager.State is UIState.Normal or UIState.Paused or UIState.Building or UIState.Architect;
        var isShown = IsEditing || isHud || isMap;
        // A question only interrupts: the town's menu is still open after it.
        if (!isShown && WrackleInputManager.Front != Front.Question) _townMenu = false;
        if (!isShown && !_canvas.Enabled) return;

        _canvas.Enabled = isShown;
        if (isShown)
        {
            UpdateSafeArea();
            UpdateNativeObstacles(isMap);
        }
        else ResetInputs();
        foreach (var control in _controls)
        {
            control.SceneObject.SetActive(IsEditing ? control.Page == _editPage
                : isShown && IsWanted(control, isMap) && !WrackleMobileNativeUI.IsCovered(control.RectTransform.ScreenRect));
            if (control.OpensTownMenu) ShowOn(control, _townMenu);
        }
    }

    protected override void OnAppPaused(bool paused)
    {
        if (paused) ResetInputs();
    }

    protected override void OnAppFocusChanged(bool focused)
    {
        if (!focused) ResetInputs();
    }

    /// <summary>Opens or closes the town's menu. It hides while a tool is in hand, so the tool is put away.</summary>
    public void ToggleTownMenu()
    {
        var hasTool = GameManager.CursorManager is { Properties: not null };
        if (hasTool) GameManager.CursorManager!.Deactivate(cancelled: true);
        _townMenu = hasTool || !_townMenu;
    }

    bool IsWanted(TouchControl control, bool isMap)
    {
        if (isMap) return control.Page == Page.Map;
        var tool = GameManager.CursorManager?.Properties;
        return control.Page switch
        {
            Page.World => UIManager.State != UIState.Architect || control.ServesArchitect,
            Page.Town => _townMenu && tool is null && control.HasSomethingToOpen,
            Page.Placement => UIManager.State != UIState.Paused && tool is not null && control.Serves(tool),
            _ => false,
        };
    }

    void ShowOn(UiElement button, bool isOn) => button.Get<Image>()!.Style = isOn ? _amber : _ivory;

    void UpdateSafeArea()
    {
        if (_lastScreen == (Screen.Size, Screen.Insets)) return;
        _lastScreen = (Screen.Size, Screen.Insets);
        ResetInputs();
        Ui.UpdateLayout();
        _safeArea.AnchorMin = Screen.SafeArea.Min / Screen.Size;
        _safeArea.AnchorMax = Screen.SafeArea.Max / Screen.Size;
        RefreshPositions();
    }

    void ResetInputs()
    {
        WrackleTouchInput.ResetContinuous();
        foreach (var pointer in _pointers) pointer.Release();
    }

    void OnSceneChanged(Scene scene)
    {
        _townMenu = false;
        EndLayoutEdit(save: false);
        ResetInputs();
    }
}
