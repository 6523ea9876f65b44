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
    public static string Of(string communityName, SaveType type = SaveType.Manual)
    {
        if (SaveNames.Check(communityName) != NameFault.None)
            throw new ArgumentException($"'{communityName}' can't name a folder", nameof(communityName));
        var folder = Path.Combine(Root, SaveNames.Clean(communityName));
        return type == SaveType.Autosave ? Path.Combine(folder, Autosaves) : folder;
    }

    public static string FileOf(string communityName, string name, SaveType type) =>
        SaveNames.Check(name) == NameFault.None
            ? Path.Combine(Of(communityName, type), SaveNames.Clean(name) + SaveExtension)
            : throw new ArgumentException($"'{name}' can't name a save", nameof(name));
}
