namespace WrackleGame;

/// <summary>
/// One control of the touch overlay, which the player can move. Its object's name is its key in the preferences.
/// </summary>
public sealed class TouchControl : UiElement
{
    public enum Command { None, Center, TogglePanel, TownMenu, GameMenu, TogglePause, SetSpeed, PressAction, MarkerRadius }

    /// <summary>The kind of tool that it serves.</summary>
    public enum Tool { Any, Decoration, Marker }

    [Authored] WrackleMobileControls.Page _page;
    /// <summary>A point of the safe area, 0 to 1 from its lower left corner.</summary>
    [Authored] Vector2 _defaultAnchor;
    /// <summary>From that point to the control's centre.</summary>
    [Authored] Vector2 _defaultOffset;
    [Authored] Tool _tool;
    [Authored] Command _command;
    [Authored] PanelID _panel = PanelID.None;
    [Authored] GameSpeed _speed;
    [Authored] ActionRef _action;
    [Authored] int _radiusStep;

    public string Id => Name;
    public WrackleMobileControls.Page Page => _page;
    public bool OpensTownMenu => _command == Command.TownMenu;

    /// <summary>The architect needs no menu of the town, and builds only what lies in his store.</summary>
    public bool ServesArchitect => !OpensTownMenu
        && (_action != CtlmapConsts.Action.Open_Build_Menu || ArchitectBottomBar.StoredBuildableCount > 0);

    /// <summary>A town without quests has no log of them, for one.</summary>
    public bool HasSomethingToOpen => _command != Command.TogglePanel || GameManager.UIManager?.CanDisplayPanel(_panel) == true;

    public Vector2 DefaultCenter(Rect safeArea) => safeArea.Min + safeArea.Size * _defaultAnchor + _defaultOffset;

    public bool Serves(CursorProperties tool) => _tool switch
    {
        Tool.Decoration => tool is DecorationCursorProperties,
        Tool.Marker => tool is MarkerCursorProperties,
        _ => true,
    };

    /// <summary>
    /// The town's menu hides while a tool is in hand, of which there is only one, and the chart has only its own page.
    /// </summary>
    public bool CanShowWith(TouchControl other) => (Page, other.Page) switch
    {
        (WrackleMobileControls.Page.Town, WrackleMobileControls.Page.Placement) => false,
        (WrackleMobileControls.Page.Placement, WrackleMobileControls.Page.Town) => false,
        _ when _tool != Tool.Any && other._tool != Tool.Any => _tool == other._tool,
        _ => Page == WrackleMobileControls.Page.Map == (other.Page == WrackleMobileControls.Page.Map),
    };

    /// <summary>The buttons of the tool in hand are called what it calls its actions.</summary>
    protected override void OnLateFrame()
    {
        if (_page != WrackleMobileControls.Page.Placement || GameManager.CursorManager?.Properties is not { } tool) return;
        if (_action == tool.Interact.ActionId) GetInChildren<Label>()!.Term = tool.Interact.Description;
        else if (_action == tool.Cancel.ActionId) GetInChildren<Label>()!.Term = tool.Cancel.Description;
    }

    public void Run(WrackleMobileControls overlay)
    {
        switch (_command)
        {
            case Command.Center:
                CameraController.Instance?.RecenterMobileView();
                break;
            case Command.TogglePanel:
                TogglePanel(_panel);
                break;
            case Command.TownMenu:
                overlay.ToggleTownMenu();
                break;
            case Command.GameMenu:
                GameManager.UIManager?.OpenGameMenu();
                break;
            case Command.TogglePause:
                GameSpeedManager.ToggleGameSpeedZero();
                break;
            case Command.SetSpeed:
                GameSpeedManager.SetGameSpeed(_speed, sendEvent: true);
                break;
            case Command.PressAction:
                WrackleTouchInput.Press(_action);
                break;
            case Command.MarkerRadius:
                ChangeMarkerRadius(_radiusStep);
                break;
        }
    }

    static void TogglePanel(PanelID panel)
    {
        if (GameManager.UIManager is { } ui && !ui.ClosePanel(panel)) ui.DisplayPanel(panel);
        EventSystem.SpendPress(hasTurned: true);
    }

    static void ChangeMarkerRadius(int direction) =>
        (GameManager.CursorManager?.Properties as MarkerCursorProperties)?.ChangeRadiusInterval(direction);
}
