namespace WrackleGame;

/// <summary>The town is lost. The player goes back to one of its saves, or to the menu.</summary>
public sealed class GameOverPanel : PausingPanel
{
    [Authored] Button _mainMenuButton = null!;

    public override void Initialize() => _mainMenuButton.Clicked.Add(UIManager.QuitToMainMenu);
}
