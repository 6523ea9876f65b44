namespace WrackleGame;

/// <summary>Calls for a doctor every morning, who sees the sick one after the other and goes when nobody is left.</summary>
public sealed class Clinic : BuildableExtendableBase, IPersistentReference
{
    /// <summary>Doctor, patient and queue aren't saved: their tasks bring them back.</summary>
    [Serializable]
    public sealed class PersistentData(Clinic clinic) : BuildableExtendablePersistentData<Clinic>(clinic)
    {
        public PersistentReference<Project>.Reference? Project = clinic._project;
        public float ConsultTime = clinic._consultTime;

        public override void RestoreReferences()
        {
            if (Instance.OrNull() is not { } restored) return;
            restored._consultTime = ConsultTime;
            if (restored.Buildable.ReturnOwnProject(Project, restored._projectProperties) is not { } project) return;
            restored.Buildable.StopDuplicatesOf(project);
            restored.Watch(project);
        }
    }

    [Authored] ProjectProperties _projectProperties = null!;

    /// <summary>Seconds for which the doctor waits for the day's first patient.</summary>
    [Authored] float _waitDuration = 30;

    [Authored] float _conslutDuration = 100;
    [Authored] Transform _doctorSlot = null!, _patientSlot = null!;
    [Authored] PlaceableAlertProperties _closed = null!, _waitingForDoctor = null!, _waitingForPatient = null!;
    [Authored] PlaceableAlertProperties _treatingPatient = null!, _medicineMissing = null!;

    readonly List<Agent> _appointments = [];
    Project? _project;
    float _consultTime, _waitTime;
    bool _isWaitingForFirstPatient;

    public int PersistentIndex { get; set; } = -1;
    public Agent? Doctor { get; private set; }
    public Agent? Patient { get; private set; }

    public Signal<Clinic> OnUpdated { get; } = new();

    public override AssignmentType Duties => _projectProperties.AssignmentType;
    public float WaitDuration => _waitDuration;
    public Obstacle Obstalce => Get<Obstacle>()!;

    protected override void OnEnabled() => GameEventDispatcher.AddListener(GameEventType.DaytimeStarted, OnDaytimeStarted);

    // Medicine may run out, or come, while nobody is inside.
    protected override void OnLateFrame() => ShowStatus();

    protected override void OnDisabled() => GameEventDispatcher.RemoveListener(GameEventType.DaytimeStarted, OnDaytimeStarted);

    // It was switched on while the game was still loading, and could say nothing yet.
    protected override void OnGameStart() => Announce();

    public override void Activate()
    {
        base.Activate();
        Announce();
    }

    public override void Deactivate()
    {
        base.Deactivate();
        _project?.Stop(ProjectFlags.Cancelled);
    }

    public override void Shutdown() => Deactivate();

    public override void Remove() => Deactivate();

    public override bool CanBeSalvaged() => !Doctor.Exists();

    public override List<Agent> GetWorkers(List<Agent> workers)
    {
        if (Doctor.Exists()) workers.AddUnique(Doctor);
        return workers;
    }

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new PersistentData(this);

    public void Open(Agent agent)
    {
        (Doctor, _isWaitingForFirstPatient, _waitTime) = (agent, true, 0);
        _appointments.Clear();
        agent.TakePlace(_doctorSlot, Activity.Researching);
        Announce();
    }

    /// <summary>The doctor asks in every frame, which also counts the wait for the first patient.</summary>
    public bool CanClose()
    {
        if (Patient.Exists()) return false;
        if (!TimeManager.ReturnIsDayTime()) return true;
        if (!_isWaitingForFirstPatient || _waitTime >= _waitDuration) return _appointments.Count == 0;
        _waitTime += Clock.Delta;
        return false;
    }

    /// <summary>A patient who is still inside leaves untreated.</summary>
    public void Close()
    {
        Doctor = null;
        Patient.OrNull()?.Assignment?.Stop(ProjectFlags.Cancelled);
        Announce();
    }

    public bool TakeAppointment(Agent agent) => _appointments.AddUnique(agent);

    public bool IsBusy() => Doctor.Exists() && Patient.Exists();

    /// <summary>Only for the first in the queue.</summary>
    public bool Enter(Agent agent, Activity activity)
    {
        if (!Doctor.Exists() || Patient.Exists() || _appointments.IndexOf(agent) != 0) return false;
        _appointments.RemoveAt(0);
        (Patient, _isWaitingForFirstPatient) = (agent, false);
        agent.TakePlace(_patientSlot, activity);
        Announce();
        return true;
    }

    /// <summary>The patient asks in every frame, which also counts the consultation's time.</summary>
    public bool IsDiagnosed(Agent agent)
    {
        if (agent != Patient) return false;
        if (_consultTime <= _conslutDuration)
        {
            _consultTime += Clock.Delta;
            return false;
        }
        Leave(agent);
        return true;
    }

    /// <summary>Gives up the drifter's appointment, or its place inside.</summary>
    public void Leave(Agent agent)
    {
        _appointments.Remove(agent);
        if (agent != Patient) return;
        (Patient, _consultTime) = (null, 0);
        agent.StepOutOf(Buildable);
        Announce();
    }

    void OnDaytimeStarted(GameEvent? gameEvent)
    {
        if (_project is not null || !IsEnabled()) return;
        Watch(new(_projectProperties, SceneObject));
        Buildable.Community.QueueProject(_project!);
    }

    void Watch(Project project)
    {
        _project = project;
        project.FinishedEvent.Add((_, _) => _project = null);
    }

    void Announce()
    {
        Doctor.OrNull()?.UpdateActivity(Patient.Exists() ? Activity.Doctoring : Activity.Researching);
        ShowStatus();
        OnUpdated.Raise(this);
    }

    void ShowStatus()
    {
        if (IsEnabled()) Buildable.SetStatus(ReturnStatus());
    }

    PlaceableAlertProperties ReturnStatus()
    {
        if (IsBusy()) return _treatingPatient;
        if (Pollution.IsMedicineMissing(Buildable.Community)) return _medicineMissing;
        if (Doctor.Exists()) return _waitingForPatient;
        return _project is not null && TimeManager.ReturnIsDayTime() ? _waitingForDoctor : _closed;
    }
}
