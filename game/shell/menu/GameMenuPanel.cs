namespace WrackleGame;

/// <summary>The pause menu. It hosts windows, such as saving and settings, of which one is shown at a time.</summary>
public sealed class GameMenuPanel : PausingPanel
{
    [Authored] Button _resumeButton = null!;
    [Authored] Button _mainMenuButton = null!;
    [Authored] Button _quitButton = null!;

    public override void Initialize()
    {
        _resumeButton.Clicked.Add(() => GameManager.UIManager?.ClosePanel(ID));
        _mainMenuButton.Clicked.Add(UIManager.QuitToMainMenu);
        _quitButton.Clicked.Add(UIManager.QuitGame);
    }

    /// <summary>A tool that can't simply be put away asks its own question instead.</summary>
    public override bool Open(PanelID id, IPanelContext? context) =>
        id == ID && GameManager.CursorManager?.TryDisplayExitPanel() != true && base.Open(id, context);
}
