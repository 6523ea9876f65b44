namespace WrackleGame;

/// <summary>Once, the saves of all towns lay together; this moves each into its town's folder.</summary>
public static class SaveFileMigration
{
    public static bool ReturnRequiresMigration() =>
        Settings.Instance is { HasMigratedSaves: false } && ReturnSaveRequiredMigrationAmount() > 0;

    public static int ReturnSaveRequiredMigrationAmount() => FindOldSaves().Count;

    /// <summary>Gives how many were moved. What can't be moved stays where it is.</summary>
    public static int MigrateFiles()
    {
        var moved = FindOldSaves().Count(TryMove);
        Session.Profile?.FindSaves();
        GameEvent.Dispatch(GameEventType.SavesMigrated);
        if (Settings.Instance is { } settings)
        {
            settings.HasMigratedSaves = true;
            settings.Save();
        }
        return moved;
    }

    public static string DescribeOutcome(int moved, int found) => moved < found
        ? $"Uh-oh, something went wrong. We managed to migrate <b>{moved}/{found}</b> saves. "
            + "Other saves may have duplicate or invalid names."
        : $"Succesfully migrated <b>{moved}/{found}</b> saves!";

    static List<SaveMetaInfo> FindOldSaves() =>
        [.. SaveMetaInfo.ReadFolder(SaveFolders.Root, SaveType.Manual).Where(IsReadable),
         .. SaveMetaInfo.ReadFolder(SaveFolders.OldAutosaves, SaveType.Autosave).Where(IsReadable)];

    static bool IsReadable(SaveMetaInfo save) => save.Problem is SaveProblem.None or SaveProblem.TooNew;

    static bool TryMove(SaveMetaInfo save)
    {
        try
        {
            // The town's name comes out of the file: the folder is made of what is usable in it.
            var folder = SaveFolders.Of(SaveFolders.Of(save.CommunityName), save.Type);
            var target = Path.Combine(folder, Path.GetFileName(save.Path));
            if (File.Exists(target))
            {
                Log.Error($"Unable to Migrate '{save.Path}' to '{target}' because a file already exists at that path.");
                return false;
            }
            Directory.CreateDirectory(folder);
            File.Move(save.Path, target);
            SaveFolders.RemoveIfEmpty(Path.GetDirectoryName(save.Path)!);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Error($"Unable to Migrate '{save.Path}' because of exception '{error.Message}'.");
            return false;
        }
    }
}
