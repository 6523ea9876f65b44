namespace WrackleGame;

/// <summary>The crew isn't in it: each drifter's record knows its boat.</summary>
[Serializable]
public sealed class BoatPersistentData(Boat boat) : BuildableExtendablePersistentData<Boat>(boat)
{
    public bool DriftWithCurrent = boat.Buildable.PhysicsController!.ShouldApplyCurrent;
    public PersistentReference<Project>.Reference? ReclaimProject;

    public override void PopulateReferences() => ReclaimProject = Instance!.ReclaimProject;

    public override void RestoreData(Buildable buildable)
    {
        Instance = buildable.ReturnExtendable<Boat>();
        Instance.OrNull()?.DisableDriftWithCurrent(!DriftWithCurrent);
    }

    public override void RestoreReferences()
    {
        if (Instance.Exists() && ReclaimProject.TryReturn(out var project)) Instance.SetReclaimProject(project);
    }
}
