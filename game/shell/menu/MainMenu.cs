using System.Collections;

namespace WrackleGame;

/// <summary>The first screen: go on with a town, load one, begin anew.</summary>
public sealed class MainMenu : UiElement
{
    const string ToldUnreadable = "Wrackle.ToldUnreadable";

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
    [Authored] DialogProperties _lastUnsaved = null!;
    [Authored] DialogProperties _savingFails = null!;
    [Authored] DialogProperties _autosavingFails = null!;
    [Authored] DialogProperties _filesSetAside = null!;
    [Authored] TermRef _settingsReset, _achievementsLost, _preferencesReset;
    [Authored] DialogProperties _newestUnreadable = null!;
    [Authored] DialogProperties _allUnreadable = null!;
    [Authored] DialogProperties _unreadableFolders = null!;
    [Authored] DialogProperties _strays = null!;
    [Authored] TermRef _unreadableSaveTerm;
    [Authored] SaveDialogProperties _saveGone = null!;
    [Authored] DialogProperties _nothingSaved = null!;

    readonly Queue<object> _notificationQueue = [];
    Routine? _notifications;
    SoundInstance? _musicEvent, _ambienceEvent;
    PlayerRun? _mostRecentlySavedRun;
    bool _wasBelowMessage;

    /// <summary>Saves, each with its order, and folders: the player knows that Continue passes over them.</summary>
    readonly HashSet<string> _toldUnreadable = [];

    /// <summary>The player has read and closed all that he should know before he goes on.</summary>
    public bool HasToldNews => _notifications is { IsDone: true } && PopUpDialog.CanPopup;

    protected override void OnCreated()
    {
        _continueButton.Clicked.Add(ContinueMostRecentSave);
        _newGameButton.Clicked.Add(() => StartGame(new()));
        _quitButton.Clicked.Add(GameManager.QuitToDesktop);
        _changeLogButton.Clicked.Add(_changeLog.Display);
        _toldUnreadable.UnionWith(Preferences.GetString(ToldUnreadable).Split('\n'));
        UpdateSaveButtons(null);
        foreach (var type in SaveChanges) GameEventDispatcher.AddListener(type, UpdateSaveButtons);
        GameEventDispatcher.AddListener(GameEventType.GameStartedLoading, OnGameStartedLoading);
    }

    protected override void OnDestroyed()
    {
        foreach (var type in SaveChanges) GameEventDispatcher.RemoveListener(type, UpdateSaveButtons);
        GameEventDispatcher.RemoveListener(GameEventType.GameStartedLoading, OnGameStartedLoading);
    }

    static GameEventType[] SaveChanges =>
        [GameEventType.SessionInitialized, GameEventType.SavesMigrated, GameEventType.SavesFound, .. SaveEvent.Types];

    protected override void OnStarted()
    {
        _musicEvent = Sounds.Play(_audioSettings.MenuMusic);
        _ambienceEvent = Sounds.Play(_audioSettings.MenuAmbience);
        _changeLog.Initialize();
        Settings.InvokeOnInitialized(() =>
        {
            // What could not be saved until now may be the other game's, which is still being played.
            if (App.IsDataFolderShared) QueueNotification(AskAboutSecondGame);
            else if (LostPlay.Take() is { } lost)
                QueueNotification(() => PopUpDialog.Instance?.TryOpenPopUpDialog(_lastUnsaved, lost.Text));
            // Of a save nothing is read in part, and its card says why it can't be loaded.
            var files = UnreadFiles.TakeNews().Where(path => !SaveFolders.Holds(path)).ToArray();
            if (files.Length > 0) QueueNotification(() => TellOfUnread(files));
            StartRoutine(Session.WatchSaves());
            if (SaveFileMigration.ReturnRequiresMigration()) QueueNotification(_saveMigrationNotification);
            else if (Session.Profile is { } profile)
            {
                profile.MayHaveOldSaves = false;
                profile.FindSaves();
            }
            QueueNotification(() => TellOfUnreadableFolders());
            QueueNotification(() => TellThatSavingFails());
            QueueNotification(() => _ = TellOfUnreadableNewest() || TellOfStrays());
        });
    }

    protected override void OnLateFrame()
    {
        // A large interface leaves no room for both: the window takes it all.
        var isCovered = PauseMenuWindow.Covers(_buttons.RectTransform);
        (_buttons.Alpha, _buttons.CatchesPointer) = (isCovered ? 0 : 1, !isCovered);
        // The player may have mended the folder of saves while he read that something is wrong.
        if (_wasBelowMessage && PopUpDialog.CanPopup) Session.Profile?.FindSaves();
        _wasBelowMessage = !PopUpDialog.CanPopup;
    }

    public void ContinueMostRecentSave()
    {
        var (run, offered) = (_mostRecentlySavedRun, _mostRecentlySavedRun?.SaveToContinue);
        // It may have been damaged or deleted while the menu was open: nobody goes back to an older one unawares.
        Session.Profile?.FindSaves();
        if (TellOfUnreadableFolders() || TellOfUnreadableNewest()) return;
        if (offered is { Problem: not SaveProblem.None } && run!.Saves.Contains(offered) && TellOfUnreadable([offered])) return;
        if (offered is not null && !run!.Saves.Contains(offered))
            PopUpDialog.Instance?.TryOpenPopUpDialog(_saveGone, _saveGone.ReturnMessage(offered));
        else if (Session.Runs.Count == 0 && !HasUnusableSaves) PopUpDialog.Instance?.TryOpenPopUpDialog(_nothingSaved);
        else _mostRecentlySavedRun?.Continue();
    }

    /// <summary>The title has told of them, or has offered to convert them.</summary>
    static bool HasUnusableSaves => SaveFolders.FindUnreadable().Any() || SaveFolders.FindStrays().Any();

    public void StartGame(GameSetup setup)
    {
        if (!_gameSetupPanel.Activate(setup)) Session.Profile?.StartRun(setup with { HasStory = true });
    }

    void AskAboutSecondGame() => PopUpDialog.Instance?.TryOpenPopUpDialog(_secondGame, answered: isPlaying =>
    {
        App.IsDataFolderShared = false;
        if (!isPlaying) GameManager.QuitToDesktop();
    });

    void TellOfUnread(string[] files)
    {
        var names = files.Select(Path.GetFileName).ToArray();
        var losses = names.Select(name => ReturnLoss(name).Text);
        PopUpDialog.Instance?.TryOpenPopUpDialog(_filesSetAside, _filesSetAside.ReturnMessage()
            .Replace("%FILES%", string.Join(", ", names)).Replace("%LOSS%", string.Join(' ', losses)));
    }

    TermRef ReturnLoss(string? file) => file switch
    {
        Settings.FILENAME => _settingsReset,
        PlayerProfile.StatisticsFileName => _achievementsLost,
        _ => _preferencesReset,
    };

    bool TellOfUnreadableFolders() => TellOfUnreadable(_unreadableFolders, SaveFolders.FindUnreadable());

    // Else the list of towns names them, or the player has just left them unconverted.
    bool TellOfStrays() => Session.Runs.Count == 0 && !SaveFileMigration.ReturnRequiresMigration()
        && TellOfUnreadable(_strays, SaveFolders.FindStrays());

    // Who hears of it only from the first save that fails has played for nothing until then.
    bool TellThatSavingFails()
    {
        // The folder of one town may be read-only, and all others not. Where only that of its autosaves is, saving by hand works.
        var town = _mostRecentlySavedRun;
        string[] folders = [SaveFolders.Root, town?.Folder ?? SaveFolders.Root, town?.AutosaveFolder ?? SaveFolders.Root];
        var (folder, fault) = folders.Distinct().Select(folder => (folder, SaveFolders.FindFault(folder)))
            .FirstOrDefault(found => found.Item2 != SaveFault.None);
        if (fault == SaveFault.None) return false;
        var dialog = folder == town?.AutosaveFolder ? _autosavingFails : _savingFails;
        var reason = $"{SaveTexts.Place(folder)}: {fault.Reason()}";
        return PopUpDialog.Instance?.TryOpenPopUpDialog(dialog,
            dialog.ReturnMessage().Replace("%REASON%", reason, StringComparison.Ordinal)) == true;
    }

    bool TellOfUnreadableNewest()
    {
        // Of all towns, and of the one where Continue leads.
        IEnumerable<SaveInfo>[] lists = [Session.Runs.SelectMany(run => run.Saves).Order(), _mostRecentlySavedRun?.Saves ?? []];
        return TellOfUnreadable(lists.SelectMany(saves => saves.TakeWhile(save => save.Problem != SaveProblem.None)).Distinct());
    }

    bool TellOfUnreadable(IEnumerable<SaveInfo> saves)
    {
        var isTold = TellOfUnreadable(_mostRecentlySavedRun is null ? _allUnreadable : _newestUnreadable, saves, KeyOf,
            save => _unreadableSaveTerm.Text
                .Replace("%PROBLEM%", save.Problem.Reason().Text)
                .Replace("%SAVE%", save.Title)
                .Replace("%TOWN%", Session.Runs.Find(run => run.Saves.Contains(save))!.CommunityName));
        if (!isTold) return false;
        // The next start needn't tell it again.
        var told = Session.Runs.SelectMany(run => run.Saves).Select(KeyOf).Where(_toldUnreadable.Contains);
        Preferences.Set(ToldUnreadable, string.Join('\n', told));
        Preferences.Flush();
        return true;

        static string KeyOf(SaveInfo save) => $"{save.Order} {SaveFolders.PlaceOf(save.Path)}";
    }

    bool TellOfUnreadable(DialogProperties dialog, IEnumerable<string> paths) =>
        TellOfUnreadable(dialog, paths, path => path, SaveTexts.Place);

    // Continue passes over them: who isn't told misses what he did last.
    bool TellOfUnreadable<T>(DialogProperties dialog, IEnumerable<T> found, Func<T, string> keyOf, Func<T, string> describe)
    {
        T[] all = [.. found];
        if (all.Select(keyOf).All(_toldUnreadable.Contains)) return false;
        _toldUnreadable.UnionWith(all.Select(keyOf));
        return PopUpDialog.Instance?.TryOpenPopUpDialog(dialog,
            dialog.ReturnMessage()
                .Replace("%LIST%", SaveTexts.ListSome(all.Select(describe)))
                .Replace("%CONTINUE%", _continueSaveName.Text)) == true;
    }

    void QueueNotification(Action open) => QueueNotification((object)open);

    /// <summary>
    /// A window, a dialog's properties or what opens one. Each is shown when the one before it has been closed.
    /// </summary>
    public void QueueNotification(object notification)
    {
        _notificationQueue.Enqueue(notification);
        if (_notifications is not { IsDone: false }) _notifications = StartRoutine(ShowNotifications());
    }

    IEnumerator ShowNotifications()
    {
        while (_notificationQueue.TryDequeue(out var next))
        {
            while (!PopUpDialog.CanPopup) yield return null;
            if (next is Action open) open();
            if (next is DialogProperties dialog) PopUpDialog.Instance?.TryOpenPopUpDialog(dialog);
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
        if (_mostRecentlySavedRun?.SaveToContinue is not { } save) return;
        var day = _continueSaveTerm.Text.Replace("%DAY%", save.DayAndHour, StringComparison.OrdinalIgnoreCase);
        _continueSaveName.Text = $"{_mostRecentlySavedRun.CommunityName}: {day}";
    }

    void OnGameStartedLoading(GameEvent? gameEvent)
    {
        _musicEvent?.Stop();
        _ambienceEvent?.Stop();
        Sounds.Play(_audioSettings.GameStartSound);
    }
}
