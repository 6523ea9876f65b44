using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public partial class PersistenceManager
{
    public static byte[]? SnapShot
    {
        get => Kept.Value.SnapShot;
        set => Kept.Value.SnapShot = value;
    }

    /// <summary>Keeps the game as it is now; false when a snapshot is there already.</summary>
    public static bool TryTakeSnapShot() => Kept.Value.SnapShot is null && TryGetSaveData(out Kept.Value.SnapShot);

    /// <summary>The running game as a save file would hold it.</summary>
    public static bool TryGetSaveData([NotNullWhen(true)] out byte[]? file)
    {
        file = null;
        WrackleSaveTask.FinishRunning();
        if (GameManager.PersistenceManager.OrNull() is not { } manager
            || !manager.TryGetWorldPersistentData(out var record)
            || !record.TrySerialize(out var world)) return false;
        var facts = new SaveMetaInfo("snapshot", SaveType.Manual, SaveInfoMetaData.OfRunningGame());
        file = SaveFrame.Pack(facts.Serialize(), world);
        return true;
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
