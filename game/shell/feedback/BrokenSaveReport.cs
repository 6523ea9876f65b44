namespace WrackleGame;

/// <summary>The report on a save that could not be loaded, with that file in it. Each save is reported once.</summary>
public sealed class BrokenSaveReport : FeedbackElement
{
    const string Urgent = "High Priority";

    static readonly PerProcess<HashSet<string>> Reported = new(() => []);

    [Authored] string _reportTitle = "Broken Save File";
    [Authored] int _reportListIndex = 2;

    Action? _onSucceededCallback, _onFailedCallback;

    /// <summary>By its path: every town has an "Autosave Day 4".</summary>
    public static bool CanReportSave(string savePath) => !Reported.Value.Contains(savePath);

    /// <summary>Opens the form. Closing it without a saved report counts as a failure.</summary>
    public void Submit(Action? onSucceeded, Action? onFailed)
    {
        (_onSucceededCallback, _onFailedCallback) = (onSucceeded, onFailed);
        Form.Enable();
    }

    public override void FormOpened(FeedbackReport report)
    {
        Form.SubmissionSucceeded.Add(OnSucceeded);
        report.Title = _reportTitle;
        if (Form.Labels.Contains(Urgent)) report.Labels.Add(Urgent);
        if (Form.Lists.Count > 0) report.ListName = Form.Lists[Math.Clamp(_reportListIndex, 0, Form.Lists.Count - 1)];
        report.AddSection("Detail", "The attached Save File was unable to be loaded.\n"
            + "Please see the attached logs and stack trace for more information.", position: 0);
    }

    public override void FormSubmitted(FeedbackReport report)
    {
        if (PersistenceManager.SaveMetaInfo is { } save)
            report.AttachFile($"[Broken - {save.CommunityName}] {save.Name}{SaveFolders.SaveExtension}", save.Path);
    }

    // After a failed write the form stays open for another try, so only its closing is the end.
    public override void FormClosed()
    {
        Form.SubmissionSucceeded.Remove(OnSucceeded);
        Finish(_onFailedCallback);
    }

    void OnSucceeded()
    {
        if (PersistenceManager.SaveMetaInfo is { } save) Reported.Value.Add(save.Path);
        Finish(_onSucceededCallback);
    }

    void Finish(Action? callback)
    {
        _onSucceededCallback = _onFailedCallback = null;
        callback?.Invoke();
    }
}
