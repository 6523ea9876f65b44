namespace WrackleGame;

/// <summary>Whoever leaves a town, by whatever way, has it saved first. A crash costs a few minutes.</summary>
public sealed partial class Session
{
    /// <summary>Seconds of play between two saves.</summary>
    const float LongestPlay = 180;

    float _played;

    /// <summary>
    /// For every way out of a town. If it can't be saved, the player decides whether he leaves; each new try saves again.
    /// </summary>
    internal static void SaveAndThen(Action leave)
    {
        var fault = SaveTown();
        if (fault.IsFailure() && PopUpDialog.Instance is { } dialog && GameSettings.Installed is { } settings)
        {
            while (!PopUpDialog.CanPopup) dialog.ClosePopUp();
            var question = settings.UISettings.LeaveUnsavedDialogProperties;
            dialog.TryOpenPopUpDialog(question, $"{fault.Reason()}\n\n{question.ReturnMessage()}", isLeaving =>
            {
                if (isLeaving) leave();
            });
        }
        else leave();
    }

    /// <summary>The window is minimised, the machine goes to sleep or the system ends the game.</summary>
    protected override void OnAppPaused(bool paused)
    {
        if (!paused || GameManager.IsQuittingToDesktop) return;
        var fault = SaveTown();
        if (fault.IsFailure()) SaveTexts.ShowDialog(fault);
    }

    protected override void OnAppQuit()
    {
        WrackleSaveTask.FinishRunning();
        _playerProfile?.Save();
    }

    void KeepPlay()
    {
        if (TownToSave is not { } run || GameSpeedManager.GameSpeed == GameSpeed.Paused) return;
        _played += Clock.UnscaledDelta;
        if (_played <= LongestPlay) return;
        _played = 0;
        if (!GeneralDevTools.DisableAutosave) run.SaveMeanwhile();
    }

    static SaveFault SaveTown() => TownToSave?.SaveBeforeSuspend() ?? SaveFault.None;

    /// <summary>Without a name it has no folder yet.</summary>
    internal static PlayerRun? TownToSave => IsTownAtStake && Profile?.ActiveRun is { IsNamed: true } run ? run : null;

    /// <summary>
    /// A town is being played in which somebody lives. A lost one isn't kept: Continue leads back to when there was hope.
    /// </summary>
    public static bool IsTownAtStake =>
        GameManager.Initialized && !LoadingScreen.IsLoading && Community.PlayerCommunity is { Agents.Count: > 0 };
}
