namespace WrackleGame;

/// <summary>
/// Says what could not be loaded and where the log is, offers a report on a broken save, and leads back to the menu.
/// </summary>
public sealed class LoadingFailureView : UiElement
{
    [Authored] Label _message = null!;
    [Authored] Label _details = null!;
    [Authored] Button _mainMenuButton = null!;
    [Authored] Button _submitBrokenSaveReportButton = null!;
    [Authored] BrokenSaveReport _brokenSaveFileReport = null!;

    protected override void OnCreated()
    {
        _mainMenuButton.Clicked.Add(MainMenuButtonClick);
        _submitBrokenSaveReportButton.Clicked.Add(SubmitBrokenSaveReportClick);
    }

    public void Show(SaveInfo? save)
    {
        SceneObject.SetActive(true);
        _message.Text = save is null ? Texts.Get("Loading_Failed") : Say("Loading_SaveFailed", save.Name);
        string?[] details =
        [
            save is null ? null : Say("Loading_File", save.Path),
            Log.FilePath is { } log ? Say("Loading_Log", log) : null,
        ];
        _details.Text = string.Join('\n', details.OfType<string>());
        _submitBrokenSaveReportButton.SceneObject.SetActive(save is not null);
        ShowReportButton(canReport: save is not null && BrokenSaveReport.CanReportSave(save.Path));
    }

    public static void MainMenuButtonClick()
    {
        PersistenceManager.ClearSnapShot();
        LoadingScreen.LoadMainMenu();
    }

    public void SubmitBrokenSaveReportClick() =>
        _brokenSaveFileReport.Submit(onSucceeded: () => ShowReportButton(false), onFailed: () => ShowReportButton(true));

    // The button itself says why it is grey: tooltips lie below the loading screen.
    void ShowReportButton(bool canReport)
    {
        _submitBrokenSaveReportButton.Interactable = canReport;
        _submitBrokenSaveReportButton.GetInChildren<Label>(includeInactive: true)!.Term =
            new(canReport ? "Loading_Report" : "Loading_Reported");
    }

    static string Say(string term, string what) => Texts.Get(term).Replace("%NAME%", what);
}
