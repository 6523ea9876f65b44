namespace WrackleGame;

/// <summary>First the towns that have saves, then the saves of one of them.</summary>
public sealed class LoadWindow : PauseMenuWindow
{
    [Authored] CommunitySavesOverview _communitySavesOverview = null!;
    [Authored] CommunitySaveGroupOverview _communitySaveGroupOverview = null!;
    [Authored] Button _openSaveFolder = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _communitySavesOverview.Selected.Add(run =>
        {
            _communitySavesOverview.SceneObject.SetActive(false);
            _communitySaveGroupOverview.Open(run);
        });
        _communitySaveGroupOverview.Closed.Add(ShowTowns);
        _openSaveFolder.Clicked.Add(OpenSaveFolder);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _communitySaveGroupOverview.SceneObject.SetActive(false);
        ShowTowns();
    }

    /// <summary>Before the first save there is only the folder above it.</summary>
    public static void OpenSaveFolder() =>
        (Directory.Exists(SaveFolders.Root) ? SaveFolders.Root : App.DataFolder).ShowExplorer();

    void ShowTowns() => _communitySavesOverview.Open(Session.Runs);
}

public sealed class CommunitySavesOverview : UiElement
{
    [Authored] ChildBehaviourCache<CommunitySavesOverviewSlot> _slots = null!;
    [Authored] SelectableGroup _selectableGroup = null!;
    [Authored] SceneObject _emptyNote = null!;

    public Signal<PlayerRun> Selected { get; } = new();

    /// <summary>The town with the newest save first; those whose saves can't be read come last.</summary>
    public void Open(IEnumerable<PlayerRun> runs)
    {
        SceneObject.SetActive(true);
        _slots.Reset();
        foreach (var run in runs.Where(run => run.Saves.Count > 0).Order()) _slots.Get(active: true).Show(run, Selected);
        _slots.Trim();
        _emptyNote.SetActive(_slots.Count == 0);
        _selectableGroup.Initialize(clearSelected: true);
    }
}

public sealed class CommunitySavesOverviewSlot : UiElement
{
    [Authored] Label _name = null!;
    [Authored] Label _date = null!;
    [Authored] Label _extraInfo = null!;
    [Authored] TermRef _extraInfoTerm;

    PlayerRun _run = null!;
    Signal<PlayerRun> _selected = null!;

    protected override void OnCreated() => Get<Button>()!.Clicked.Add(() => _selected.Raise(_run));

    public void Show(PlayerRun run, Signal<PlayerRun> selected)
    {
        (_run, _selected) = (run, selected);
        var (saves, autosaves, bytes) = run.ReturnSaveSummary();
        _name.Text = run.CommunityName;
        _date.Text = run.MostRecentSave?.TimeStamp.ToString("g", Texts.Language.Culture) ?? "";
        _extraInfo.Text = _extraInfoTerm.Text
            .Replace("%SAVES%", saves.ToString()).Replace("%AUTOSAVES%", autosaves.ToString())
            .Replace("%FILESIZE%", bytes.ToByteString());
    }
}
