namespace WrackleGame;

/// <summary>Seats at which drifters turn books into experience, by day. The <see cref="LearnAtSchool"/> task drives it.</summary>
public sealed class School : BuildableExtendableBase, IPersistentReference
{
    /// <summary>The school in a save. Its students aren't kept: their restored tasks seat them again.</summary>
    [Serializable]
    public sealed class PersistentData(School school) : BuildableExtendablePersistentData<School>(school)
    {
        public PersistentReference<Project>.Reference? Project = school.Project;

        public override void RestoreReferences() => Instance.OrNull()?.RestoreProject(Project);
    }

    [Authored] ProjectProperties _projectProperties = null!;
    [Authored] AttachableSlots _slots = new();

    /// <summary>The school's own store. Its books are read before the town's.</summary>
    [Authored] Storage _storage = null!;
    [Authored] PlaceableAlertProperties _noBooks = null!;

    Agent?[] _students = [];

    public int PersistentIndex { get; set; } = -1;
    public Project? Project { get; private set; }
    public CommunityResearch CommunityResearch { get; private set; } = null!;
    public override AssignmentType Duties => _projectProperties.AssignmentType;
    public int SlotCount => _slots.Count;

    /// <summary>A student sat down or left.</summary>
    public Signal OnCurrentDrifterUpdatedEvent { get; } = new();

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        CommunityResearch = buildable.Community.Research;
        _slots.PlaceAtAnchors("seat");
        _students = new Agent?[SlotCount];
    }

    public override void Finish(bool restored = false)
    {
        if (restored || Project is not null) return;
        Project = new(_projectProperties, SceneObject) { AssignmentLimit = SlotCount };
        Buildable.Community.QueueProject(Project);
    }

    public override void Shutdown()
    {
        Active = false;
        StopProject(ProjectFlags.Cancelled);
    }

    public override void Remove() => StopProject(ProjectFlags.BuildableRemoved);

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new PersistentData(this);

    public bool CanLearn() => CommunityResearch.HasStudyTime();

    [OnlyAlive] public Agent? GetStudent(int slotIndex) => _students[slotIndex].OrNull();

    protected override void OnLateFrame() => ShowWorkStatus(!_slots.IsEmpty());

    /// <summary>Where the next student will sit.</summary>
    public Vector3 ReturnFreeSeatPosition() =>
        _slots.Parent!.ToWorld(_slots.TransformData[Math.Max(0, Array.IndexOf(_students, null))].Position);

    /// <summary>Seats a student; false when all seats are taken.</summary>
    public bool StartStudying(Agent agent)
    {
        if (!_slots.Attach(agent.Transform, out var seat)) return false;
        _students[seat] = agent;
        agent.UpdateActivity(Activity.Learning);
        OnStudentsChanged();
        return true;
    }

    /// <summary>Gives a student one frame of reading; false when the books have run out.</summary>
    public bool Study(Agent agent) => Clock.Delta <= 0
        || agent.Study(CommunityResearch.AllocateStudyTime(Clock.Delta, _storage),
            CommunityResearch.GetStudyExperiencePerSecond());

    public void StopStudying(Agent agent)
    {
        var seat = Array.IndexOf(_students, agent);
        if (seat < 0) return;
        _students[seat] = null;
        agent.UpdateActivity(Activity.Idling);
        _slots.Detach(agent.Transform, GameManager.AgentManager?.AgentParent);
        OnStudentsChanged();
    }

    protected override PlaceableAlertProperties ReturnIdleStatus() => CanLearn() ? base.ReturnIdleStatus() : _noBooks;

    void OnStudentsChanged()
    {
        Buildable.ShowWork(!_slots.IsEmpty());
        ShowWorkStatus(!_slots.IsEmpty());
        OnCurrentDrifterUpdatedEvent.Raise();
    }

    void StopProject(ProjectFlags flags)
    {
        Project?.Stop(flags);
        Project = null;
    }

    void RestoreProject(Project? saved)
    {
        Project = Buildable.ReturnOwnProject(saved, _projectProperties);
        Project?.AssignmentLimit = SlotCount;
        foreach (var other in Buildable.Community.Projects.ToArray())
        {
            if (other == Project || other.Properties != _projectProperties || other.Target != SceneObject) continue;
            other.Stop(ProjectFlags.Exception);
            Log.Error("Duplicate Learn At School project was stopped", this);
        }
    }
}
