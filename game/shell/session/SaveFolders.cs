namespace WrackleGame;

/// <summary>Where saves lie: a folder for each town, its autosaves in one below.</summary>
public static class SaveFolders
{
    public const string SaveExtension = ".wv";
    public const string WorldExtension = ".wpd";
    public const string Autosaves = "Autosaves";
    public const string PauseSave = "Mobile Resume";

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

    /// <summary>A town whose last save went leaves no folder behind.</summary>
    public static void RemoveIfEmpty(string folder)
    {
        while (folder.StartsWith(Root + Path.DirectorySeparatorChar) && folder.TryDeleteDirectory())
            folder = Path.GetDirectoryName(folder)!;
    }
}
