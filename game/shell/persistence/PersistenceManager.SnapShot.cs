using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public partial class PersistenceManager
{
    /// <summary>Keeps the game as it is now; false when a snapshot is there already.</summary>
    public static bool TryTakeSnapShot() => Kept.Value.SnapShot is null && TryGetSaveData(out Kept.Value.SnapShot);

    /// <summary>The running game as a bare world.</summary>
    public static bool TryGetSaveData([NotNullWhen(true)] out byte[]? bytes)
    {
        bytes = null;
        WrackleSaveTask.FinishRunning();
        return GameManager.PersistenceManager.OrNull() is { } manager
            && manager.TryGetWorldPersistentData(out var record)
            && record.TrySerialize(out bytes);
    }

    /// <summary>The next game scene brings the snapshot back.</summary>
    public static bool SetRestoreSnapShot()
    {
        var kept = Kept.Value;
        kept.RestoreSnapShot = kept.SnapShot is not null;
        if (kept.RestoreSnapShot) kept.SaveToLoad = null;
        return kept.RestoreSnapShot;
    }

    public static void ClearSnapShot()
    {
        Kept.Value.SnapShot = null;
        Kept.Value.RestoreSnapShot = false;
    }
}
