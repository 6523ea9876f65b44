namespace WrackleGame;

/// <summary>
/// Whoever minimises or closes the game finds it as he left it, or is told that he won't. A crash costs a few minutes.
/// </summary>
public sealed partial class Session
{
    /// <summary>Seconds of play between two saves. After one that failed the next is tried as soon.</summary>
    const float LongestPlay = 180;

    float _played;
    bool _hasPlayed;
    SaveFault _pauseFault;

    /// <summary>
    /// Makes the pause save, or asks about a failed one. Who closes the window again tries once more and is asked anew: an
    /// impatient second press is no answer.
    /// </summary>
    internal static void SaveAndThen(Action leave)
    {
        if (Instance is not { } session)
        {
            leave();
            return;
        }
        var fault = session.SaveBeforeSuspend();
        var isLost = fault == SaveFault.Unnamed || fault.IsFailure() && !IsTownSaved;
        if (isLost && PopUpDialog.Instance is { } dialog && GameSettings.Installed is { } settings)
        {
            // Behind the one that is up may wait a notice of a failed save, which this question tells too.
            while (!PopUpDialog.CanPopup) dialog.ClosePopUp();
            var question = settings.UISettings.LeaveUnsavedDialogProperties;
            var loss = session._playerProfile?.ActiveRun?.LastKept is { } last
                ? Texts.Get("Dialog_LeaveUnsaved_Since").Replace("%DAY%", last.DayAndHour, StringComparison.Ordinal)
                : question.ReturnMessage();
            var message = $"{fault.Reason()}\n\n{loss}";
            dialog.TryOpenPopUpDialog(question, message, isLeaving =>
            {
                if (isLeaving) leave();
            });
        }
        else leave();
    }

    /// <summary>The window is minimised, the machine goes to sleep or the system ends the game: Continue resumes here.</summary>
    protected override void OnAppPaused(bool paused)
    {
        if (!paused || GameManager.IsQuittingToDesktop) return;
        _pauseFault = SaveBeforeSuspend();
        if (_pauseFault.IsFailure()) SaveTexts.ShowDialog(_pauseFault);
    }

    // In a standing town only after the player did something: who has left the table changes nothing more.
    void KeepPlay()
    {
        var sinceLast = IsTownAtStake ? WrackleSaveTask.SecondsSinceLast : 0;
        if (sinceLast < _played) (_played, _hasPlayed) = (sinceLast, false);
        if (GameSpeedManager.GameSpeed == GameSpeed.Paused && !WrackleSaveTask.HasFailed) return;
        _played += Clock.UnscaledDelta;
        _hasPlayed |= GameSpeedManager.GameSpeed != GameSpeed.Zero || Devices.Events.Count > 0;
        if (_played <= LongestPlay || !_hasPlayed) return;
        (_played, _hasPlayed) = (0, false);
        _playerProfile?.ActiveRun?.SaveMeanwhile();
    }

    void RememberPlace()
    {
        if (!IsTownAtStake || LoadingScreen.IsLoading || _playerProfile?.ActiveRun is not { } run) return;
        // Who pressed something in an older save wants to find it again, however soon he leaves.
        if (run.LookedAt is not null && HasPressed()) run.EndLook();
        run.Remember();

        static bool HasPressed() =>
            EventSystem.Current is { WasUiPressed: true } or { HasUsedSubmit: true } || WrackleInputManager.HasActed();
    }

    // Back at the window, perhaps from the folder of saves. An open question may be about one in the list, which so stays.
    protected override void OnAppFocusChanged(bool focused)
    {
        if (focused && PopUpDialog.CanPopup) _playerProfile?.FindSaves();
        // He may have made room for what could not be saved.
        if (focused && WrackleSaveTask.HasFailed && IsTownAtStake) _playerProfile?.ActiveRun?.SaveMeanwhile();
    }

    /// <summary>The system ended the game, and nobody could be asked about a save that failed.</summary>
    public static bool WasLeftUnsaved
    {
        get => Current.Value.WasLeftUnsaved;
        private set => Current.Value.WasLeftUnsaved = value;
    }

    protected override void OnAppQuit()
    {
        WrackleSaveTask.FinishRunning();
        Settings.Instance?.SaveUnwritten();
        _playerProfile?.Save();
        if (_playerProfile?.ActiveRun is not { } run) return;
        if (GameManager.IsQuittingToDesktop || !_pauseFault.IsFailure()) run.ForgetLoss();
        else WasLeftUnsaved = true;
    }

    /// <summary>
    /// A town is being played in which somebody lives. A lost one isn't kept: Continue leads back to when there was hope. Before
    /// the crew is aboard there is nothing to lose.
    /// </summary>
    public static bool IsTownAtStake =>
        GameManager.Initialized && !IsOpen(PanelID.GameOver) && !IsOpen(PanelID.GameStart);

    /// <summary>By hand, in the menu that stopped the time: Continue leads to this moment also without a pause save.</summary>
    static bool IsTownSaved => GameManager.UIManager is { } ui && ui.TryGetPanel(PanelID.GameMenu, out var panel)
        && panel is GameMenuPanel { IsTownSaved: true };

    static bool IsOpen(PanelID panel) => GameManager.UIManager?.IsPanelOpen(panel) == true;

    SaveFault SaveBeforeSuspend() => IsTownAtStake && !LoadingScreen.IsLoading && _playerProfile?.ActiveRun is { } run
        ? run.SaveBeforeSuspend()
        : SaveFault.Loading;
}
