namespace WrackleGame;

/// <summary>Offers to move the saves that an older version left.</summary>
public class SaveMigrationPanel : UiElement
{
    [Authored] Label _saveThatRequireMigration = null!;
    [Authored] Label _savesThatMigrated = null!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        var found = SaveFileMigration.ReturnSaveRequiredMigrationAmount();
        _saveThatRequireMigration.Text = $"Found <b>{found}</b> saves that require migration.";
    }

    public void Migrate()
    {
        var found = SaveFileMigration.ReturnSaveRequiredMigrationAmount();
        _savesThatMigrated.Text = SaveFileMigration.DescribeOutcome(SaveFileMigration.MigrateFiles(), found);
    }

    public void ShowSaveExplorer() => SaveFolders.Root.ShowExplorer();
}
