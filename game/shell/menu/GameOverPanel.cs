namespace WrackleGame;

/// <summary>The town is lost. The player goes back to one of its saves, or to the menu.</summary>
public sealed class GameOverPanel : Panel
{
    [Authored] Button _mainMenuButton = null!;

    public override void Initialize() => _mainMenuButton.Clicked.Add(UIManager.QuitToMainMenu);

    protected override void OnOpen(IPanelContext? context)
    {
        if (!IsOpen()) GameManager.UIManager?.PauseGame(UIState.Paused);
    }

    protected override void OnClose()
    {
        PauseMenuWindow.DisableShown();
        if (IsOpen()) GameManager.UIManager?.UnpauseGame(UIState.Paused);
    }
}
