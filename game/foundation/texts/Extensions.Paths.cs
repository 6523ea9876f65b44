using System.ComponentModel;
using System.Diagnostics;

namespace WrackleGame;

/// <summary>Folders, and names that become folders.</summary>
public static partial class Extensions
{
    /// <summary>The outermost folder of a path.</summary>
    public static string GetPathRoot(this string path)
    {
        while (Path.GetDirectoryName(path) is { Length: > 0 } parent) path = parent;
        return path;
    }

    /// <summary>Deletes a folder only when it is empty.</summary>
    public static bool TryDeleteDirectory(this string path)
    {
        try { Directory.Delete(path, recursive: false); }
        catch (Exception error) when (error.IsFileFault()) { return false; }
        return true;
    }

    internal static readonly PerProcess<Action<ProcessStartInfo>> StartProgram = new(
        () => program => Process.Start(program)?.Dispose());

    /// <summary>Shows an existing folder in the system's own file browser.</summary>
    public static void ShowExplorer(this string path)
    {
        if (!Directory.Exists(path)) return;
        try { StartProgram.Value(Explorer(path)); }
        catch (Win32Exception error) { Log.Warning($"'{path}' can't be shown: {error.Message}"); }
    }

    /// <summary>Also tells the path: not every system has a file browser, or says that it can't open one.</summary>
    public static void ShowExplorer(this string path, Label told)
    {
        path.ShowExplorer();
        told.Text = Path.GetFullPath(path);
        told.SceneObject.SetActive(true);
    }

    // The path is one argument, whatever its letters: never part of a command line.
    internal static ProcessStartInfo Explorer(string path) =>
        new(OperatingSystem.IsWindows() ? "explorer.exe" : OperatingSystem.IsMacOS() ? "open" : "xdg-open",
            [Path.GetFullPath(path)]);
}
