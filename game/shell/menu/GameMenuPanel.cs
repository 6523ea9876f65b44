namespace WrackleGame;

/// <summary>The pause menu. It hosts windows, such as saving and settings, of which one is shown at a time.</summary>
public sealed class GameMenuPanel : PausingPanel
{
    [Authored] Button _resumeButton = null!;
    [Authored] Button _mainMenuButton = null!;
    [Authored] Button _quitButton = null!;
    [Authored] DialogProperties _exitToMainMenu = null!;
    [Authored] DialogProperties _exitToDesktop = null!;

    int _openedIn;

    /// <summary>Since the menu stopped the time: the town still is as it was saved.</summary>
    public bool IsTownSaved => IsOpen() && Session.Profile?.ActiveRun?.IsSavedSince(_openedIn) == true;

    public override void Initialize()
    {
        _resumeButton.Clicked.Add(() => GameManager.UIManager?.ClosePanel(ID));
        _mainMenuButton.Clicked.Add(() => Leave(UIManager.PopupExitToMainMenuDialog, _exitToMainMenu, UIManager.QuitToMainMenu));
        _quitButton.Clicked.Add(() => Leave(UIManager.PopupExitToDesktopDialog, _exitToDesktop, UIManager.QuitGame));
    }

    // The question promises a save, which a town without a name can't have: leaving it asks another one.
    static void Leave(Action<DialogProperties> ask, DialogProperties question, Action leave)
    {
        if (Session.Profile?.ActiveRun is { IsNamed: true }) ask(question);
        else leave();
    }

    protected override void OnOpen(IPanelContext? context)
    {
        if (!IsOpen()) _openedIn = Frame.Number;
        base.OnOpen(context);
    }

    /// <summary>A tool that can't simply be put away asks its own question instead.</summary>
    public override bool Open(PanelID id, IPanelContext? context) =>
        id == ID && GameManager.CursorManager?.TryDisplayExitPanel() != true && base.Open(id, context);
}
