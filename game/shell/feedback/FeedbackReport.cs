using System.Text;

namespace WrackleGame;

/// <summary>What a player has to say about a problem, with the files that show it. It stays on his computer.</summary>
public sealed class FeedbackReport
{
    const string TextFile = "report.txt";

    readonly List<(string Name, string Text)> _sections = [];
    readonly List<(string Name, byte[] Bytes)> _attachments = [];

    public static string Root => Path.Combine(App.DataFolder, "Reports");

    public string Title { get; set; } = "";

    public string ListName { get; set; } = "";

    public List<string> Labels { get; } = [];

    public void AddSection(string name, string text, int position = int.MaxValue) =>
        _sections.Insert(Math.Min(position, _sections.Count), (name, text));

    public void AttachFile(string name, byte[] bytes) => _attachments.Add((name, bytes));

    /// <summary>A file that is gone or can't be read is left out; the report is worth having without it.</summary>
    public void AttachFile(string name, string path)
    {
        try { AttachFile(name, SafeFile.Read(path, SaveFrame.LargestFile)); }
        // The player may have deleted the save, or renamed its town, since he loaded it.
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
            Log.Info($"The report is made without {name}, which is no longer there");
        }
        catch (Exception error) when (error.IsFileFault()) { Log.Exception(error); }
    }

    /// <summary>For one attempt to submit it: what that adds isn't there twice at the next.</summary>
    public FeedbackReport Copy()
    {
        var copy = new FeedbackReport { Title = Title, ListName = ListName };
        copy.Labels.AddRange(Labels);
        copy._sections.AddRange(_sections);
        copy._attachments.AddRange(_attachments);
        return copy;
    }

    /// <summary>Into a new folder, which is returned. Throws when it can't, and then leaves no half report behind.</summary>
    public string Write()
    {
        var folder = FreePath(Root, FormattableString.Invariant($"{Clock.WallTime:yyyy-MM-dd HHmm} {Title}"), "");
        try
        {
            SafeFile.Write(Path.Combine(folder, TextFile), Encoding.UTF8.GetBytes(ToString()));
            foreach (var (name, bytes) in _attachments)
                SafeFile.Write(FreePath(folder, Path.ChangeExtension(name, null), Path.GetExtension(name)), bytes);
            return folder;
        }
        catch when (Directory.Exists(folder))
        {
            Directory.Delete(folder, recursive: true);
            throw;
        }
    }

    public override string ToString() =>
        $"{Title}\nVersion: {App.Version}\nList: {ListName}\nLabels: {string.Join(", ", Labels)}\n"
        + string.Concat(_sections.Select(section => $"\n## {section.Name}\n{section.Text}\n"));

    // Names hold what the player typed: cleaned like those of saves, none leads out of the folder.
    static string FreePath(string folder, string name, string extension)
    {
        name = SaveNames.Check(name) == NameFault.None ? SaveNames.Clean(name) : "Attachment";
        var path = Path.Combine(folder, name + extension);
        for (var number = 2; Path.Exists(path); number++) path = Path.Combine(folder, $"{name} {number}{extension}");
        return path;
    }
}
