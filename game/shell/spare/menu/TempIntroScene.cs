/*
 * Switches between the pages while the game scene loads behind them, held back until it may
 * activate. OnStarted begins the load, and StartMainLevel starts a run and releases the scene.
 * OnFrame turns presses on the other pages into a way back to the menu or, on the controls page,
 * into the start.
 */
namespace WrackleGame;

/// <summary>
/// The prototype's first screen: three plain pages, and a game scene that waits behind them without a loading bar.
/// </summary>
public sealed class TempIntroScene : UiElement
{
    /// <summary>The pages are the children of these names.</summary>
    public enum CanvasElement { MENU = 0, CONTROLS = 1, STATISTICS = 2 }

    [Authored] ChangeLog? _changeLog;
    [Authored] Button _continueButton = null!;
    [Authored] Button _controlsButton = null!;
    [Authored] Button _statisticsButton = null!;
    [Authored] Button _quitButton = null!;
    [Authored] Transform _pages = null!;

    SceneLoad? _asyncLoad;
    /// <summary>
    /// The frame in which the page last changed; OnFrame ignores input during it.
    /// </summary>
    int _shownIn;

    public CanvasElement ActiveCanvasElement { get; private set; }

    protected override void OnCreated()
    {
        _continueButton.Clicked.Add(Continue);
        _controlsButton.Clicked.Add(() => ShowOneDisableOthers(CanvasElement.CONTROLS));
        _statisticsButton.Clicked.Add(() => ShowOneDisableOthers(CanvasElement.STATISTICS));
        _quitButton.Clicked.Add(GameManager.QuitToDesktop);
        ShowOneDisableOthers(CanvasElement.MENU);
        _changeLog.OrNull()?.Initialize();
    }

    protected override void OnStarted()
    {
        // Whether there is a run to continue can be asked only after the settings are ready.
        Settings.InvokeOnInitialized(() => _continueButton.SceneObject.SetActive(Session.TryGetMostRecentlySavedRun(out _)));
        _asyncLoad = Scenes.LoadInSteps("_02_GameWorld");
        _asyncLoad.MayActivate = false;
    }

    protected override void OnFrame()
    {
        // The press that turned the page isn't "any key".
        if (ActiveCanvasElement == CanvasElement.MENU || _shownIn == Frame.Number) return;
        // Cancel is asked first, since it would also count as any button and start the level from
        // the controls page.
        if (WrackleInputManager.GetUICancel(ignoreAllowCancel: true)) ShowOneDisableOthers(CanvasElement.MENU);
        else if (ActiveCanvasElement == CanvasElement.CONTROLS && WrackleInputManager.GetAnyButtonDown()) StartMainLevel();
    }

    public void ShowOneDisableOthers(CanvasElement element)
    {
        (ActiveCanvasElement, _shownIn) = (element, Frame.Number);
        foreach (var page in _pages.Children)
            page.SceneObject.SetActive(page.SceneObject.Name.Equals(element.ToString(), StringComparison.OrdinalIgnoreCase));
    }

    public void StartMainLevel()
    {
        // Does nothing before the load has begun or once the scene was released, so a second press
        // can't start a second run.
        if (_asyncLoad is not { MayActivate: false }) return;
        // The scene is already loading here, so the run mustn't load it too. It is started before
        // the scene wakes.
        Session.Profile?.StartDebugRun(loadGameScene: false);
        _asyncLoad.MayActivate = true;
    }

    public static void Continue()
    {
        if (Session.TryGetMostRecentlySavedRun(out var run)) run.Continue();
    }
}
