namespace Wrackle.Tests;

/// <summary>A content folder of its own for one test.</summary>
sealed class WrittenContent : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("content").FullName;

    public WrittenContent() => Content.Folder = _folder;

    public string Name => Path.GetFileName(_folder);

    public string PathOf(string path) => Path.Combine(_folder, path);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    public void Write(string path, string text)
    {
        path = PathOf(path);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}
