namespace Keel;

/// <summary>
/// Held by a running game, so that a second one on the same folder knows of it. The system frees it with the process.
/// </summary>
public sealed class FolderClaim : IDisposable
{
    /// <summary>Ten seconds. A game that takes longer hangs, and must not keep the others from saving.</summary>
    const int MostTries = 1000;

    readonly FileStream? _held;

    /// <summary>A folder that can't be written can't be claimed, and nobody writes over anything there.</summary>
    public FolderClaim(string folder, string fileName = "in-use")
    {
        var path = Path.Combine(folder, fileName);
        try
        {
            Directory.CreateDirectory(folder);
            _held = new(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException error) when (FileFaults.Of(error) == FileFault.Other) { IsTaken = File.Exists(path); }
        catch (Exception error) when (error.IsFileFault()) { Log.Warning($"'{path}': {error.Message}"); }
    }

    public bool IsHeld => _held is not null;

    /// <summary>Another running game has it.</summary>
    public bool IsTaken { get; }

    /// <summary>Waits until the other game is done.</summary>
    public static FolderClaim Await(string folder, string fileName)
    {
        var claim = new FolderClaim(folder, fileName);
        for (var tries = 1; claim.IsTaken && tries < MostTries; tries++)
        {
            Thread.Sleep(10);
            claim = new(folder, fileName);
        }
        return claim;
    }

    public void Dispose() => _held?.Dispose();
}
