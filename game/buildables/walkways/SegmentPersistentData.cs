/*
 * Copies a walkway's length, end positions and hookables when its data object is made, and
 * rebuilds the walkway from them on loading. RestoreData deals with the building alone;
 * RestoreReferences then looks up both hookables, has a pontoon spawned in place of a missing one
 * and passes the result to InitializeSegment. If an end can't be had either way, the walkway is
 * removed.
 */
namespace WrackleGame;

/// <summary>A walkway in a save: where it hangs, and from what.</summary>
[Serializable]
public sealed class SegmentPersistentData(WalkwaySegment segment) : BuildableExtendablePersistentData<WalkwaySegment>(segment)
{
    /// <summary>Many times any walkway. Each metre of one is made into places to stand on.</summary>
    const float LongestSegment = 500;

    public float ScaledLength = segment.ScaledLength;
    public Vector3 StartPosition = segment.StartPosition;
    public Vector3 EndPosition = segment.EndPosition;
    public PersistentReference<Hookable>.Reference? StartHookable = segment.StartHookable;
    public PersistentReference<Hookable>.Reference? EndHookable = segment.EndHookable;

    public override void RestoreData(Buildable buildable)
    {
        base.RestoreData(buildable);
        // RestoreReferences sends a walkway saved in Build back to HaulTo, so both phases start
        // again with no progress shown.
        if (buildable.BuildPhase is BuildPhase.Build or BuildPhase.HaulTo) buildable.SpawnedVisual.SetProgress(0);
    }

    public override void RestoreReferences()
    {
        if (Instance.OrNull() is not { } restored) return;
        // Checked before FindOrReplace can place a pontoon. With rows 1.5 m apart, 500 m already
        // means 334 rows, or 668 markers.
        if (MathF.Abs(ScaledLength) > LongestSegment) throw new PersistenceException($"No walkway is {ScaledLength} m long");
        var (buildable, phase) = (restored.Buildable, restored.Buildable.BuildPhase);
        if (FindOrReplace(StartHookable, StartPosition, "start") is not { } start ||
            FindOrReplace(EndHookable, EndPosition, "end") is not { } end)
        {
            buildable.Remove();
            return;
        }
        // Must precede UpdateScale, which works from the ScaledLength that is set here.
        restored.InitializeSegment(StartPosition, EndPosition, start, end, ScaledLength);
        restored.UpdateScale();
        if (buildable.Health >= 1) restored.AddHierarchicalMarkersToConstructionGraph();
        if (phase == BuildPhase.HaulFrom) FinalUpdate.RegisterPlayResumedOneShot(restored.OnHaulFromBuildable);
        if (phase == BuildPhase.Build) buildable.ChangeBuildPhase(BuildPhase.HaulTo);
    }

    [OnlyAlive]
    Hookable? FindOrReplace(PersistentReference<Hookable>.Reference? saved, Vector3 position, string end)
    {
        if (saved.TryReturn(out var hookable)) return hookable;
        if (Instance!.TrySpawnPonton(out hookable, position)) Log.Error($"Spawned {end} hookable", hookable);
        else Log.Exception(new PersistenceException($"Unable to spawn replacement for missing {end} hookable referene"),
            Instance);
        return hookable;
    }
}
