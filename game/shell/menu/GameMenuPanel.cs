namespace WrackleGame;

/// <summary>The pause menu. It hosts windows, such as saving and settings, of which one is shown at a time.</summary>
public sealed class GameMenuPanel : Panel
{
    [Authored] Button _resumeButton = null!;
    [Authored] Button _mainMenuButton = null!;
    [Authored] Button _quitButton = null!;
    [Authored] DialogProperties _exitToMainMenu = null!;
    [Authored] DialogProperties _exitToDesktop = null!;

    PauseMenuWindow? _activePauseMenuWindow;

    public override void Initialize()
    {
        _resumeButton.Clicked.Add(() => GameManager.UIManager?.ClosePanel(ID));
        _mainMenuButton.Clicked.Add(() => UIManager.PopupExitToMainMenuDialog(_exitToMainMenu));
        _quitButton.Clicked.Add(() => UIManager.PopupExitToDesktopDialog(_exitToDesktop));
    }

    public override bool Open(PanelID id, IPanelContext? context)
    {
        if (id != ID || !base.Open(id, context)) return false;
        GameManager.UIManager?.PauseGame(UIState.Paused);
        return true;
    }

    public override void Close()
    {
        if (_activePauseMenuWindow.Exists()) _activePauseMenuWindow.Disable();
        GameManager.UIManager?.UnpauseGame();
        base.Close();
    }

    public void OnPauseMenuWindowEnabled(PauseMenuWindow window)
    {
        var before = _activePauseMenuWindow;
        _activePauseMenuWindow = window;
        if (before.Exists() && before != window) before.Disable();
    }

    public void OnPauseMenuWindowDisabled(PauseMenuWindow window)
    {
        if (_activePauseMenuWindow == window) _activePauseMenuWindow = null;
    }
}

/// <summary>A window of the pause menu; the main menu shows the same ones without it.</summary>
public class PauseMenuWindow : UiElement, ICancelable
{
    GameMenuPanel? _gameMenuPanel;

    public void Enable() => SceneObject.SetActive(true);

    public virtual void Disable() => SceneObject.SetActive(false);

    public bool TryCancel()
    {
        Disable();
        return true;
    }

    protected override void OnCreated() => _gameMenuPanel = GetInParents<GameMenuPanel>();

    protected override void OnEnabled()
    {
        WrackleInputManager.PushCancelable(this);
        if (_gameMenuPanel.Exists()) _gameMenuPanel.OnPauseMenuWindowEnabled(this);
    }

    protected override void OnDisabled()
    {
        WrackleInputManager.RemoveCancelable(this);
        if (_gameMenuPanel.Exists()) _gameMenuPanel.OnPauseMenuWindowDisabled(this);
    }
}
