/*
 * Attaches up to three saves to a report: the loaded one, the latest autosave and a snapshot. The
 * snapshot is taken when the form opens, so it shows the town at that moment, however long the
 * player writes.
 */
namespace WrackleGame;

/// <summary>Adds the running town to a report: the save it came from, its last autosave, and how it stands now.</summary>
public sealed class WrackleFields : FeedbackElement
{
    UIState _uiState;
    byte[]? _snapshotData;

    public void InitializeSaveData() => PersistenceManager.TryGetSaveData(out _snapshotData);

    public override void FormOpened(FeedbackReport report)
    {
        InitializeSaveData();
        // Remembered before Typing replaces it, so that FormClosed can hand it back.
        _uiState = UIManager.State;
        UIManager.SetState(UIState.Typing);
    }

    public override void FormSubmitted(FeedbackReport report)
    {
        const string Extension = SaveFolders.SaveExtension;
        report.Title = $"[{App.Version}] {report.Title}";
        // Without a run only the version is added to the title.
        if (Session.Profile?.ActiveRun is not { } run) return;
        if (run.LoadedSave is { } loaded) report.AttachFile(loaded.Name + Extension, loaded.Path);
        if (run.TryGetMostRecentSave(out var autosave, SaveType.Autosave))
            report.AttachFile($"{run.CommunityName}_{autosave.Name}{Extension}", autosave.Path);
        // Left out when no save data could be had.
        if (_snapshotData is { Length: > 0 }) report.AttachFile($"{run.CommunityName}_snapshot{Extension}", _snapshotData);
    }

    public override void FormClosed()
    {
        // Frees the bytes, which the next opening fetches anew.
        _snapshotData = null;
        UIManager.EndState(UIState.Typing, _uiState);
    }
}
