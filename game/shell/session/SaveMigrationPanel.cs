/*
 * Counts the saves awaiting migration each time the panel is enabled, and shows the number beside
 * a button that moves them. Counting and moving are left to SaveFileMigration; the panel turns the
 * results into text.
 */
namespace WrackleGame;

/// <summary>Offers to move the saves that an older version left.</summary>
public sealed class SaveMigrationPanel : PauseMenuWindow
{
    [Authored] Label _saveThatRequireMigration = null!;
    [Authored] Label _savesThatMigrated = null!;
    [Authored] Button _migrate = null!;
    [Authored] Button _showFolder = null!;
    [Authored] Label _folder = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _migrate.Clicked.Add(Migrate);
        _showFolder.Clicked.Add(ShowSaveExplorer);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        var found = SaveFileMigration.ReturnSaveRequiredMigrationAmount();
        _saveThatRequireMigration.Text = $"Found <b>{found}</b> saves that require migration.";
        // Migrate hides the button, so each opening has to bring it back.
        _migrate.SceneObject.SetActive(true);
    }

    public void Migrate()
    {
        // Taken before MigrateFiles runs, so that the outcome is set against the count from before
        // the move.
        var found = SaveFileMigration.ReturnSaveRequiredMigrationAmount();
        _savesThatMigrated.Text = SaveFileMigration.DescribeOutcome(SaveFileMigration.MigrateFiles(), found);
        // What couldn't be moved now can't at a second click either.
        _migrate.SceneObject.SetActive(false);
    }

    public void ShowSaveExplorer() => SaveFolders.Root.ShowExplorer(_folder);
}
