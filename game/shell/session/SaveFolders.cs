namespace WrackleGame;

/// <summary>Where saves lie: a folder for each town, its autosaves in one below.</summary>
public static class SaveFolders
{
    public const string SaveExtension = ".wv";
    /// <summary>Of early versions; read like any other save.</summary>
    public const string OldSaveExtension = ".smi";
    public const string WorldExtension = ".wpd";
    public const string Autosaves = "Autosaves";
    public const string PauseSave = "Mobile Resume";
    public const string QuickSave = "Quick save";
    const string Turn = "saving", Trial = "trial";
    const int TrialSize = 4096;

    /// <summary>A disk that knows only capitals makes them of the ending too.</summary>
    static readonly EnumerationOptions AnyCase = new()
    {
        MatchCasing = MatchCasing.CaseInsensitive,
        AttributesToSkip = 0,
        IgnoreInaccessible = false,
    };

    /// <summary>Deep enough for a copy of the whole folder in a town's. No link leads round and round.</summary>
    static readonly EnumerationOptions AnyDepth = new()
    {
        AttributesToSkip = 0,
        RecurseSubdirectories = true,
        MaxRecursionDepth = 4,
    };

    const string MorningOf = "Autosave Day ";
    const string During = "During Day ";
    /// <summary>Of earlier versions.</summary>
    const string PausedOn = "Paused on Day ", LeftOn = "Left on Day ";

    public static string Root => Path.Combine(App.DataFolder, "Saves");

    /// <summary>Once, the autosaves of all towns lay here.</summary>
    public static string OldAutosaves => Path.Combine(Root, Autosaves);

    /// <summary>
    /// To hold from the choice of a save's name until the file is written: two games on the same folder would else both find it
    /// free.
    /// </summary>
    public static FolderClaim AwaitTurn() => FolderClaim.Await(App.DataFolder, Turn);

    public static string MorningOfDay(int day) => $"{MorningOf}{day}";

    /// <summary>For who leaves or plays on, when the pause save has to stay.</summary>
    public static string DuringDay(int day) => $"{During}{day}";

    /// <summary>And not in the morning.</summary>
    public static bool WasMadeDuringDay(string autosave) => autosave == PauseSave
        || new[] { During, PausedOn, LeftOn }.Any(start => autosave.StartsWith(start, StringComparison.Ordinal));

    /// <summary>Perhaps numbered. A longer name is the player's own.</summary>
    public static bool IsQuickSave(string name) =>
        name == QuickSave || name.StartsWith(QuickSave + " (", StringComparison.Ordinal);

    /// <summary>Names come from players and from files: whatever they say, the folder lies within the root.</summary>
    public static string Of(string communityName) => SaveNames.Check(communityName) == NameFault.None
        ? Path.Combine(Root, SaveNames.Clean(communityName))
        : throw new ArgumentException($"'{communityName}' can't name a folder", nameof(communityName));

    public static string Of(string folder, SaveType type) => type == SaveType.Autosave ? Path.Combine(folder, Autosaves) : folder;

    public static string FileIn(string folder, string name, SaveType type) => SaveNames.Check(name) == NameFault.None
        ? Path.Combine(Of(folder, type), SaveNames.Clean(name) + SaveExtension)
        : throw new ArgumentException($"'{name}' can't name a save", nameof(name));

    /// <summary>The autosaves of all towns once lay together in one of them: no town bears that name.</summary>
    public static IEnumerable<string> OfAllTowns() =>
        List(Root, Directory.GetDirectories).Where(folder => !SaveNames.Same(folder, OldAutosaves));

    /// <summary>The save files that lie in the folder itself; what killed writes left there goes.</summary>
    public static IEnumerable<string> SavesIn(string folder) => List(folder, _ =>
    {
        RemoveLeftovers(folder);
        return
        [
            .. Directory.GetFiles(folder, "*" + SaveExtension, AnyCase),
            .. Directory.GetFiles(folder, "*" + OldSaveExtension, AnyCase),
        ];
    });

    /// <summary>
    /// What belongs to no town: folders of backups that were laid one too deep, and saves beside the towns that don't say to
    /// which they belong.
    /// </summary>
    public static IEnumerable<string> FindStrays()
    {
        var listed = OfAllTowns().SelectMany(town => new[] { town, Of(town, SaveType.Autosave) })
            .ToHashSet(StringComparer.OrdinalIgnoreCase);
        return List(Root, root => Directory.GetFiles(root, "*", AnyDepth)).Where(IsSave)
            .Select(path => (Path: path, Folder: Path.GetDirectoryName(path)!))
            .Where(save => !listed.Contains(save.Folder))
            .Select(save => save.Folder == Root || SaveNames.Same(save.Folder, OldAutosaves) ? save.Path : save.Folder)
            .Distinct();
    }

    /// <summary>Another number as soon as a save comes, goes or changes.</summary>
    public static int ReturnState()
    {
        var state = new HashCode();
        foreach (var save in List(Root, root => Directory.GetFiles(root, "*", AnyDepth)).Where(IsSave))
            state.Add((save, SaveMetaInfo.LastWritten(save)));
        return state.ToHashCode();
    }

    static bool IsSave(string path) => Path.GetExtension(path) is var ending
        && (SaveNames.Same(ending, SaveExtension) || SaveNames.Same(ending, OldSaveExtension));

    static void RemoveLeftovers(string folder)
    {
        if (!SafeFile.FindLeftovers(folder).Any()) return;
        // Whoever writes a save has the turn: while it is ours, nobody goes on with what lies there.
        using var turn = new FolderClaim(App.DataFolder, Turn);
        if (turn.IsHeld) SafeFile.RemoveLeftovers(folder, IsWholeAndNewer);

        // The game was killed before it could give the save its name.
        static bool IsWholeAndNewer(string left, string path) =>
            SaveMetaInfo.ReadFacts(left, SaveType.Manual) is var save && save.CheckWorld() && (!File.Exists(path)
                || SaveMetaInfo.ReadFacts(path, SaveType.Manual) is { Problem: SaveProblem.None } old && old.Order < save.Order);
    }

    /// <summary>Why no save can be written there. Such a folder looks like any other: one file is tried.</summary>
    public static SaveFault FindFault(string folder)
    {
        // Before the first save there is only a folder above it.
        while (folder != App.DataFolder && !Path.Exists(folder) && new DirectoryInfo(folder).LinkTarget is null)
            folder = Path.GetDirectoryName(folder)!;
        var trial = Path.Combine(folder, Trial);
        try
        {
            SafeFile.Write(trial, new byte[TrialSize]);
            File.Delete(trial);
            return SaveFault.None;
        }
        catch (Exception error) when (error.IsFileFault())
        {
            Log.Warning($"Nothing can be saved: {error.Message}");
            return SaveTexts.FaultOf(error, trial);
        }
    }

    /// <summary>For notes about a save, which hold wherever the data folder lies.</summary>
    public static string PlaceOf(string path) => Path.GetRelativePath(Root, path);

    public static bool Holds(string path) => path.StartsWith(Root + Path.DirectorySeparatorChar, StringComparison.Ordinal);

    /// <summary>Whether something lies where a town of that name would save, perhaps of another running game.</summary>
    public static bool IsTaken(string communityName) =>
        OfAllTowns().Any(folder => SaveNames.Same(Path.GetFileName(folder), communityName) && !IsEmpty(folder));

    /// <summary>What is saved in them is missing from all lists.</summary>
    public static IEnumerable<string> FindUnreadable() => OfAllTowns()
        .Select(town => IsUnreadable(town) ? town : Of(town, SaveType.Autosave)).Prepend(Root).Where(IsUnreadable)
        .Concat(List(Root, Directory.GetFileSystemEntries).Prepend(Root).Where(LeadsNowhere));

    /// <summary>Nobody knows what is saved: a folder can't be read, or a file lies in its place.</summary>
    public static bool IsOutOfReach => File.Exists(Root) || FindUnreadable().Any();

    /// <summary>Nothing can be written there: one of the folders above it leads nowhere.</summary>
    public static bool IsMissing(string path)
    {
        while (Holds(path))
        {
            path = Path.GetDirectoryName(path)!;
            if (LeadsNowhere(path)) return true;
        }
        return false;
    }

    /// <summary>A link to a drive that isn't there, for instance.</summary>
    static bool LeadsNowhere(string path)
    {
        try { return File.ResolveLinkTarget(path, returnFinalTarget: true) is { } target && !Path.Exists(target.FullName); }
        catch (Exception error) when (error.IsFileFault()) { return false; }
    }

    static bool IsUnreadable(string folder)
    {
        try
        {
            Directory.GetFiles(folder);
            return false;
        }
        catch (DirectoryNotFoundException) { return false; }
        catch (Exception error) when (error.IsFileFault()) { return true; }
    }

    static bool IsEmpty(string folder)
    {
        try { return !Directory.EnumerateFileSystemEntries(folder).Any(); }
        catch (Exception error) when (error.IsFileFault()) { return false; }
    }

    // One folder that can't be read must not hide the other towns.
    static IEnumerable<string> List(string folder, Func<string, string[]> read)
    {
        try { return Directory.Exists(folder) ? read(folder).Order(StringComparer.Ordinal) : []; }
        catch (Exception error) when (error.IsFileFault())
        {
            Log.Warning($"'{folder}' is skipped: {error.Message}");
            return [];
        }
    }

    /// <summary>A town whose last save went leaves no folder behind.</summary>
    public static void RemoveIfEmpty(string folder)
    {
        while (Holds(folder) && folder.TryDeleteDirectory())
            folder = Path.GetDirectoryName(folder)!;
    }
}
