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
        var moved = FindOldSaves().Count(save => TryMove(save));
        Session.Profile?.OnSaveFilesMigrated();
        GameEvent.Dispatch(GameEventType.SavesMigrated);
        if (Settings.Instance is { } settings)
        {
            settings.HasMigratedSaves = true;
            settings.Save();
        }
        return moved;
    }

    /// <summary>
    /// Players lay a friend's save beside the towns' folders. It joins the town that it names, under a name of its own.
    /// </summary>
    public static void TakeInNewcomers()
    {
        foreach (var save in FindOldSaves()) TryMove(save, isRenamed: true);
    }

    public static string DescribeOutcome(int moved, int found) => moved < found
        ? $"Uh-oh, something went wrong. We managed to migrate <b>{moved}/{found}</b> saves. "
            + "Other saves may have duplicate or invalid names."
        : $"Succesfully migrated <b>{moved}/{found}</b> saves!";

    static List<SaveMetaInfo> FindOldSaves() =>
        [.. SaveMetaInfo.ReadFolder(SaveFolders.Root, SaveType.Manual).Where(IsReadable),
         .. SaveMetaInfo.ReadFolder(SaveFolders.OldAutosaves, SaveType.Autosave).Where(IsReadable)];

    static bool IsReadable(SaveMetaInfo save) => save.Problem is SaveProblem.None or SaveProblem.TooNew;

    static bool TryMove(SaveMetaInfo save, bool isRenamed = false)
    {
        try
        {
            // The town's name comes out of the file: the folder is made of what is usable in it.
            var folder = SaveFolders.Of(SaveFolders.Of(save.CommunityName), save.Type);
            var extension = Path.GetExtension(save.Path);
            var target = Path.Combine(folder, save.Name + extension);
            for (var number = 2; isRenamed && File.Exists(target); number++)
                target = Path.Combine(folder, SaveNames.Number(save.Name, number) + extension);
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
