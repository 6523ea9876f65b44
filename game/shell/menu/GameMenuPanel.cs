namespace WrackleGame;

/// <summary>The pause menu. It hosts windows, such as saving and settings, of which one is shown at a time.</summary>
public sealed class GameMenuPanel : Panel
{
    [Authored] Button _resumeButton = null!;
    [Authored] Button _mainMenuButton = null!;
    [Authored] Button _quitButton = null!;
    [Authored] DialogProperties _exitToMainMenu = null!;
    [Authored] DialogProperties _exitToDesktop = null!;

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
        PauseMenuWindow.DisableShown();
        GameManager.UIManager?.UnpauseGame();
        base.Close();
    }
}
