/*
 * Runs the form from opening to closing. Enabling it starts a fresh draft, which the elements on
 * the same object may fill in; Submit completes a copy with the player's text, the elements' files
 * and the log, and writes it to disk. SavedFolder is the state that matters: null means that the
 * form can be submitted, a path that it is done. Disabling tells the elements that the form has
 * closed.
 */
namespace WrackleGame;

/// <summary>The window in which a player describes a problem. Submitting saves the report in a folder; nothing is sent.</summary>
public sealed class FeedbackForm : PauseMenuWindow
{
    /// <summary>What reports are filed under; the first unless an element says otherwise.</summary>
    [Authored] string[] _lists = [];
    [Authored] string[] _labels = [];
    [Authored] InputField _title = null!;
    [Authored] InputField _description = null!;
    [Authored] Label _outcome = null!;
    [Authored] Button _submit = null!;
    [Authored] Button _showFolder = null!;

    /// <summary>
    /// Gathered once at creation; an element added to the object later gets no calls.
    /// </summary>
    FeedbackElement[] _elements = [];
    /// <summary>
    /// Submitting never alters it, so each attempt starts from what the elements set at opening.
    /// </summary>
    FeedbackReport _draft = new();

    public IReadOnlyList<string> Lists => _lists;

    public IReadOnlyList<string> Labels => _labels;

    public Signal SubmissionSucceeded { get; } = new();

    public Signal SubmissionFailed { get; } = new();

    /// <summary>Where the report lies, once it is saved.</summary>
    public string? SavedFolder { get; private set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        _elements = [.. SceneObject.Components.ToArray().OfType<FeedbackElement>()];
        _title.KeepsText = true;
        _submit.Clicked.Add(Submit);
        _showFolder.Clicked.Add(() => SavedFolder?.ShowExplorer());
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Makes a reopened form ready for another report.
        SavedFolder = null;
        // With no lists authored the name is empty.
        _draft = new() { ListName = _lists.FirstOrDefault("") };
        // Comes before the title field is filled, so a title set by an element is what the player
        // sees.
        foreach (var element in _elements) element.FormOpened(_draft);
        (_title.Text, _description.Text) = (_draft.Title, "");
        ShowOutcome(Texts.Get("Feedback_Note"));
    }

    // Cancel doesn't reach windows while the player types, nor those on the loading screen.
    protected override void OnFrame()
    {
        if (PopUpDialog.CanPopup && WrackleInputManager.TryTakeUICancel()) Disable();
    }

    protected override void OnDisabled()
    {
        foreach (var element in _elements) element.FormClosed();
        base.OnDisabled();
    }

    /// <summary>
    /// Switching the object on or off leads to OnEnabled or OnDisabled, where the draft is started
    /// and the elements are told.
    /// </summary>
    public void Toggle() => SceneObject.SetActive(!SceneObject.ActiveSelf);

    public void Submit()
    {
        // One opening saves one report at most.
        if (SavedFolder is not null) return;
        // On a copy, a second try after a failed write doesn't repeat sections, attachments or
        // title prefixes.
        var report = _draft.Copy();
        report.Title = _title.Text.Trim().GetOrDefault("Report");
        report.AddSection("Description", _description.Text);
        // The elements come after the player's title, so they can extend it: "Crash" gets the
        // version in front.
        foreach (var element in _elements) element.FormSubmitted(report);
        // Last, so that what the elements logged while attaching files can still be in the log.
        FeedkitLogCollector.AttachLogTo(report);
        // Only file faults are turned into a message; any other exception passes through to the
        // caller.
        try { SavedFolder = report.Write(); }
        catch (Exception error) when (error.IsFileFault())
        {
            Log.Warning($"The report could not be saved: {error.Message}");
            ShowOutcome($"{Texts.Get("Feedback_Failed")} {SaveTexts.Reason(error)}");
            SubmissionFailed.Raise();
            return;
        }
        ShowOutcome($"{Texts.Get("Feedback_Saved")}\n{SavedFolder}");
        SubmissionSucceeded.Raise();
    }

    /// <summary>
    /// Reads SavedFolder, which must therefore be set or cleared first. After a failure the fields
    /// stay editable and the submit button stays visible.
    /// </summary>
    void ShowOutcome(string text)
    {
        var isSaved = SavedFolder is not null;
        _outcome.Text = text;
        _title.Interactable = _description.Interactable = !isSaved;
        _submit.SceneObject.SetActive(!isSaved);
        _showFolder.SceneObject.SetActive(isSaved);
    }
}
