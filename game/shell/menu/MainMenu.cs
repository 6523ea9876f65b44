/*
 * Runs the menu's buttons, its sounds and the news shown on arrival. OnCreated wires clicks and
 * listeners; OnStarted waits for the settings, then looks for saves, sets the buttons and queues
 * notifications, which a single routine shows in turn. UpdateSaveButtons works from the run that
 * can be continued, TellOfUnreadableNewest from the newest save, readable or not, so the two can
 * mean different saves. The first has to run before the second, whose message quotes the label on
 * the continue button.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>The first screen: go on with a town, load one, begin anew.</summary>
public sealed class MainMenu : UiElement
{
    [Authored] AudioSettings _audioSettings = null!;
    [Authored] CanvasGroup _buttons = null!;
    [Authored] Button _continueButton = null!;
    [Authored] Label _continueSaveName = null!;
    [Authored] TermRef _continueSaveTerm;
    [Authored] Button _loadButton = null!;
    [Authored] Button _newGameButton = null!;
    [Authored] GameSetupPanel _gameSetupPanel = null!;
    [Authored(Default = "teal")] BoxStyle _firstStyle = null!;
    [Authored(Default = "button")] BoxStyle _laterStyle = null!;
    [Authored] Button _quitButton = null!;
    [Authored] Button _changeLogButton = null!;
    [Authored] ChangeLog _changeLog = null!;
    [Authored] SaveMigrationPanel _saveMigrationNotification = null!;
    [Authored] DialogProperties _secondGame = null!;
    [Authored] SaveDialogProperties _newestUnreadable = null!;
    [Authored] TermRef _leadsBackTerm;

    readonly Queue<object> _notificationQueue = [];
    /// <summary>
    /// Null until something is queued. The routine ends once the last dialog is opened, not closed,
    /// which is why HasToldNews also asks PopUpDialog.CanPopup.
    /// </summary>
    Routine? _notifications;
    SoundInstance? _musicEvent, _ambienceEvent;
    /// <summary>
    /// Refreshed by UpdateSaveButtons alone, so it can be out of date when the player clicks
    /// Continue.
    /// </summary>
    PlayerRun? _mostRecentlySavedRun;

    /// <summary>The player has read and closed all that he should know before he goes on.</summary>
    public bool HasToldNews => _notifications is { IsDone: true } && PopUpDialog.CanPopup;

    protected override void OnCreated()
    {
        _continueButton.Clicked.Add(ContinueMostRecentSave);
        _newGameButton.Clicked.Add(() => StartGame(new()));
        _quitButton.Clicked.Add(GameManager.QuitToDesktop);
        _changeLogButton.Clicked.Add(_changeLog.Display);
        foreach (var type in SaveChanges) GameEventDispatcher.AddListener(type, UpdateSaveButtons);
        GameEventDispatcher.AddListener(GameEventType.GameStartedLoading, OnGameStartedLoading);
    }

    static GameEventType[] SaveChanges =>
        [GameEventType.SessionInitialized, GameEventType.SavesMigrated, .. SaveEvent.Types];

    protected override void OnStarted()
    {
        _musicEvent = Sounds.Play(_audioSettings.MenuMusic);
        _ambienceEvent = Sounds.Play(_audioSettings.MenuAmbience);
        _changeLog.Initialize();
        Settings.InvokeOnInitialized(() =>
        {
            if (App.IsDataFolderShared) QueueNotification(AskAboutSecondGame);
            if (SaveFileMigration.ReturnRequiresMigration()) QueueNotification(_saveMigrationNotification);
            Session.Profile?.FindSaves();
            UpdateSaveButtons(null);
            // Queued even if every save is fine, as HasToldNews stays false until a notification
            // routine has finished. The saves are examined when its turn comes, after an earlier
            // migration window has closed.
            QueueNotification(TellOfUnreadableNewest);
        });
    }

    protected override void OnLateFrame()
    {
        // A large interface leaves no room for both: the window takes it all.
        var isCovered = PauseMenuWindow.Covers(_buttons.RectTransform);
        (_buttons.Alpha, _buttons.CatchesPointer) = (isCovered ? 0 : 1, !isCovered);
    }

    public void ContinueMostRecentSave()
    {
        if (_mostRecentlySavedRun is not { } run) return;
        // Whether this worked is read from LoadingScreen.IsLoading, which a scene load sets before
        // its call returns.
        run.Continue();
        if (LoadingScreen.IsLoading) return;
        // It was damaged or deleted while the menu was open: nobody goes back to an older one unawares.
        UpdateSaveButtons(null);
        TellOfUnreadableNewest();
    }

    public void StartGame(GameSetup setup)
    {
        // If the setup panel doesn't take over, the run starts at once, with the story on whatever
        // the setup said.
        if (!_gameSetupPanel.Activate(setup)) Session.Profile?.StartRun(setup with { HasStory = true });
    }

    void AskAboutSecondGame() => PopUpDialog.Instance?.TryOpenPopUpDialog(_secondGame, answered: isPlaying =>
    {
        // Cleared whatever the answer, so that OnStarted doesn't ask again when the player comes
        // back to the menu.
        App.IsDataFolderShared = false;
        if (!isPlaying) GameManager.QuitToDesktop();
    });

    // Continue passes over it: who isn't told misses what he did last.
    void TellOfUnreadableNewest()
    {
        // Relies on the saves' own ordering to put the newest first; null when there are none.
        var newest = Session.Runs.SelectMany(run => run.Saves).Order().FirstOrDefault();
        if (newest is null || newest.FindProblem() == SaveProblem.None) return;
        // Find can't come back empty here: the save was taken from one of these same runs.
        var message = _newestUnreadable.ReturnMessage(newest)
            .Replace("%TOWN%", Session.Runs.Find(run => run.Saves.Contains(newest))!.CommunityName, StringComparison.Ordinal)
            .Replace("%PROBLEM%", newest.FindProblem().Reason().Text, StringComparison.Ordinal);
        // Names the save that Continue leads to instead, and is left out when there is nothing to
        // continue.
        if (_mostRecentlySavedRun is not null)
            message += "\n\n" + _leadsBackTerm.Text.Replace("%CONTINUE%", _continueSaveName.Text, StringComparison.Ordinal);
        PopUpDialog.Instance?.TryOpenPopUpDialog(_newestUnreadable, message);
    }

    /// <summary>
    /// The cast selects the overload below; without it this method would call itself endlessly.
    /// </summary>
    void QueueNotification(Action open) => QueueNotification((object)open);

    /// <summary>
    /// Queues a window, a dialog's properties or what opens one. Each is shown when the one before it has been closed.
    /// </summary>
    public void QueueNotification(object notification)
    {
        _notificationQueue.Enqueue(notification);
        // A routine still at work picks up the new entry by itself. A second one beside it would
        // show two notifications at once.
        if (_notifications is not { IsDone: false }) _notifications = StartRoutine(ShowNotifications());
    }

    IEnumerator ShowNotifications()
    {
        while (_notificationQueue.TryDequeue(out var next))
        {
            while (!PopUpDialog.CanPopup) yield return null;
            if (next is Action open) open();
            if (next is DialogProperties dialog) PopUpDialog.Instance?.TryOpenPopUpDialog(dialog);
            // After an action or a dialog the loop goes straight on, and the wait for CanPopup at
            // its top holds back the next entry. A window gets its own wait below, until it is
            // hidden or destroyed.
            if (next is not PauseMenuWindow window) continue;
            window.Enable();
            while (window is { IsAlive: true, SceneObject.ActiveSelf: true }) yield return null;
        }
    }

    void UpdateSaveButtons(GameEvent? gameEvent)
    {
        var canContinue = Session.TryGetMostRecentlySavedRun(out _mostRecentlySavedRun);
        _continueButton.SceneObject.SetActive(canContinue);
        _newGameButton.Get<Image>()!.Style = canContinue ? _laterStyle : _firstStyle;
        // Also for saves that can't be read: their window says why.
        _loadButton.SceneObject.SetActive(Session.Runs.Count > 0);
        // Leaves the old label in place when there is no save to name.
        if (_mostRecentlySavedRun?.MostRecentSave is not { } save) return;
        var day = _continueSaveTerm.Text.Replace("%DAY%", save.DayAndHour, StringComparison.OrdinalIgnoreCase);
        _continueSaveName.Text = $"{_mostRecentlySavedRun.CommunityName}: {day}";
    }

    void OnGameStartedLoading(GameEvent? gameEvent)
    {
        // LoadSceneRoutine dispatches this event before it removes all listeners; in the other
        // order the menu would not hear of the load and its music would not be stopped here.
        _musicEvent?.Stop();
        _ambienceEvent?.Stop();
        Sounds.Play(_audioSettings.GameStartSound);
    }
}
