namespace Keel;

/// <summary>
/// Held by a running game, so that a second one on the same folder knows of it. The system frees it with the process.
/// </summary>
public sealed class FolderClaim : IDisposable
{
    readonly FileStream? _held;

    /// <summary>A folder that can't be written can't be claimed, and nobody writes over anything there.</summary>
    public FolderClaim(string folder)
    {
        var path = Path.Combine(folder, "in-use");
        try
        {
            Directory.CreateDirectory(folder);
            // A virus scanner that looks at it just now is no second game.
            _held = SafeFile.WaitForOthers(() =>
                new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (IOException error) when (error.IsInUse()) { IsTaken = true; }
        catch (Exception error) when (error.IsFileFault()) { Log.Warning($"'{path}': {error.Message}"); }
    }

    public bool IsHeld => _held is not null;

    /// <summary>Another running game has it.</summary>
    public bool IsTaken { get; }

    public void Dispose() => _held?.Dispose();
}
