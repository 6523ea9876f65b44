namespace WrackleGame;

/// <summary>Time stands while it is open, and the window that it hosts closes with it.</summary>
public abstract class PausingPanel : Panel
{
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
