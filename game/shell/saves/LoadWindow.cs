namespace WrackleGame;

/// <summary>First the towns that have saves, then the saves of one of them.</summary>
public sealed class LoadWindow : PauseMenuWindow
{
    [Authored] CommunitySavesOverview _communitySavesOverview = null!;
    [Authored] CommunitySaveGroupOverview _communitySaveGroupOverview = null!;
    [Authored] Button _openSaveFolder = null!;
    [Authored] Label _folder = null!;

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
        Session.Profile?.FindSaves();
        ShowTowns();
        _folder.SceneObject.SetActive(false);
    }

    /// <summary>Before the first save there is only the folder above it.</summary>
    void OpenSaveFolder() => (Directory.Exists(SaveFolders.Root) ? SaveFolders.Root : App.DataFolder).ShowExplorer(_folder);

    void ShowTowns() => _communitySavesOverview.Open(Session.Profile?.SavedRuns ?? []);
}
