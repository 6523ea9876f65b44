namespace WrackleGame;

/// <summary>Where saves lie: a folder for each town, its autosaves in one below.</summary>
public static class SaveFolders
{
    public const string SaveExtension = ".wv";
    /// <summary>Of early versions; read like any other save.</summary>
    public const string OldSaveExtension = ".smi";
    public const string WorldExtension = ".wpd";
    public const string Autosaves = "Autosaves";

    /// <summary>A disk that knows only capitals makes them of the ending too.</summary>
    static readonly EnumerationOptions AnyCase = new()
    {
        MatchCasing = MatchCasing.CaseInsensitive,
        AttributesToSkip = 0,
        IgnoreInaccessible = false,
    };

    public static string Root => Path.Combine(App.DataFolder, "Saves");

    /// <summary>Once, the autosaves of all towns lay here.</summary>
    public static string OldAutosaves => Path.Combine(Root, Autosaves);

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

    /// <summary>The save files that lie in the folder itself.</summary>
    public static IEnumerable<string> SavesIn(string folder) => List(folder, static folder =>
    [
        .. Directory.GetFiles(folder, "*" + SaveExtension, AnyCase),
        .. Directory.GetFiles(folder, "*" + OldSaveExtension, AnyCase),
    ]);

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
        while (folder.StartsWith(Root + Path.DirectorySeparatorChar, StringComparison.Ordinal) && folder.TryDeleteDirectory())
            folder = Path.GetDirectoryName(folder)!;
    }
}
