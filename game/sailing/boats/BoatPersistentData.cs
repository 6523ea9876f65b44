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
        if (Instance.OrNull() is not { } boat) return;
        var kind = ProjectSettings.Instance.ReclaimBoatProperties;
        if (boat.Buildable.ReturnOwnProject(ReclaimProject, kind) is { } project) boat.SetReclaimProject(project);
    }
}
