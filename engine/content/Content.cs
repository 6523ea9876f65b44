using System.Collections.Concurrent;
using System.Diagnostics;

namespace Keel;

/// <summary>The authored data of the game: finds its folder and reads it.</summary>
public static class Content
{
    // These have their own readers.
    static readonly string[] OtherFormats = ["texts", "models"];

    // What a file says never changes, so that tests, which begin with nothing, needn't read it again.
    static readonly ConcurrentDictionary<(string Path, DateTime Written), ContentMap> Known = [];

    static readonly PerProcess<string?> Chosen = new(() => null);

    /// <summary>Beside the program, or above it in the source tree.</summary>
    public static string Folder
    {
        get => Chosen.Value ??= Search();
        set => Chosen.Value = value;
    }

    /// <summary>Everything, in place of what was loaded. A fault in any file stops it and brings all faults along.</summary>
    public static void Load()
    {
        var load = new ContentLoad([]);
        var languages = TextFiles.Read(Path.Combine(Folder, "texts"), load.Faults);
        Read(load, Folder);
        StopAtFaults(load);
        Assets.UnloadAll();
        Texts.Use(languages);
        Publish(load);
        WarnOfMissingTexts(load, languages);
    }

    /// <summary>The files of one more folder, which may refer to all that is loaded.</summary>
    public static void Load(string folder)
    {
        var load = new ContentLoad(Assets.All<Asset>());
        Read(load, folder);
        StopAtFaults(load);
        Publish(load);
    }

    /// <summary>Content given as a text, for tests and showrooms.</summary>
    public static void LoadText(string text, string name = "text")
    {
        var load = new ContentLoad(Assets.All<Asset>());
        if (ContentFile.Read(name, text, load.Faults) is { } file) load.Read([file]);
        StopAtFaults(load);
        Publish(load);
    }

    /// <summary>Lets go of what the files say, once nothing more is read that could build on it.</summary>
    public static void ForgetFiles()
    {
        Known.Clear();
        ContentLoad.ForgetFiles();
        foreach (var template in Assets.All<Template>()) template.Text = null;
    }

    /// <summary>A text as the reader understands it: its names and values in order, lists and maps between brackets.</summary>
    public static List<string> ReadWords(string text)
    {
        var faults = new ContentFaults();
        List<string> words = [];
        ContentFile.Read("text", text, faults)?.AddWordsTo(words);
        return faults.Any ? throw new ContentException(faults.Sorted()) : words;
    }

    internal static void Read(ContentLoad load, string folder)
    {
        var files = Files(folder);
        var maps = new ContentMap?[files.Length];
        Parallel.For(0, files.Length, i => maps[i] = ReadFile(files[i], load.Faults));
        load.Read([.. maps.OfType<ContentMap>()]);
    }

    internal static ContentMap? ReadFile(string path, ContentFaults faults)
    {
        var version = (path, File.GetLastWriteTimeUtc(path));
        if (Known.TryGetValue(version, out var known)) return known;
        var own = new ContentFaults();
        var map = ContentFile.Read(NameOf(path), File.ReadAllText(path), own);
        foreach (var fault in own.Sorted()) faults.Add(fault);
        if (map is not null && !own.Any) Known[version] = map;
        return map;
    }

    /// <summary>As faults call it: from the content folder on.</summary>
    internal static string NameOf(string path) => Path.GetRelativePath(Path.Combine(Folder, ".."), path);

    // Players would see a term's name: nothing to stop a developer at work for, and ./test finds it.
    [Conditional("DEBUG")]
    static void WarnOfMissingTexts(ContentLoad load, List<Language> languages)
    {
        foreach (var fault in ContentCheck.MissingTexts(load, languages)) Log.Warning(fault.ToString());
    }

    static void StopAtFaults(ContentLoad load)
    {
        if (load.Faults.Any) throw new ContentException(load.Faults.Sorted());
    }

    static void Publish(ContentLoad load)
    {
        foreach (var asset in load.Loaded) Assets.Register(asset);
        foreach (var asset in load.Loaded)
        {
            try { asset.OnLoaded(); }
            catch (Exception error) { Log.Exception(error, asset); }
        }
    }

    static string[] Files(string folder)
    {
        var others = OtherFormats.Select(other => Path.Combine(Folder, other) + Path.DirectorySeparatorChar).ToArray();
        var files = Directory.GetFiles(folder, "*.yaml", SearchOption.AllDirectories)
            .Where(file => !others.Any(other => file.StartsWith(other, StringComparison.Ordinal))).ToArray();
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }

    static string Search()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
            if (Path.Combine(at.FullName, "content") is var folder && Directory.Exists(folder)) return folder;
        throw new DirectoryNotFoundException($"There is no content folder beside or above {AppContext.BaseDirectory}");
    }
}
