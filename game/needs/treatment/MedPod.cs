namespace WrackleGame;

/// <summary>
/// A sickbed. It is kept for one patient together with the medicine; once the patient lies in it, it calls for a doctor.
/// </summary>
public sealed partial class MedPod : BuildableExtendableBase, IPersistentReference, IWorkPlace, IItemReserver
{
    static readonly PerScene<List<MedPod>> Instances = new(() => []);

    [Authored] ProjectProperties _patientProjectProperties = null!;
    [Authored] Transform _patientSlot = null!;
    [Authored] Activity _patientActivity = Activity.Patienting;

    /// <summary>A perpetual one, so that the next doctor can take over from one who is called away.</summary>
    [Authored] ProjectProperties _doctorProjectProperties = null!;

    [Authored] Transform _doctorSlot = null!;
    [Authored] Activity _doctorActivity = Activity.Doctoring;
    [Authored] PlaceableAlertProperties _waitingForPatient = null!, _waitingForDoctor = null!, _treatingPatient = null!;
    [Authored] PlaceableAlertProperties _medicineMissing = null!;

    Project? _patientProject, _doctorProject;
    Disease? _patientDisease;
    float _doctorWorkTime;

    public int PersistentIndex { get; set; } = -1;

    /// <summary>Set aside where it lies, until the cure uses it up.</summary>
    public Item? Medication { get; private set; }

    public Agent? IncomingPatient { get; private set; }
    public Agent? OccupyingPatient { get; private set; }
    public Agent? Doctor { get; private set; }

    public Signal<MedPod> OnUpdated { get; } = new();

    public override AssignmentType Duties => _doctorProjectProperties.AssignmentType;
    public bool IsAvailable => IsEnabled() && _patientProject is null;
    public float Progress => _patientDisease is { MedicationDuration: > 0 and var duration } ? _doctorWorkTime / duration : 0;
    public ITarget Target => Get<Obstacle>()!;

    [OnlyAlive] Agent? Patient => OccupyingPatient.OrNull() ?? IncomingPatient.OrNull();

    protected override void OnEnabled() => Instances.Value.Add(this);

    // Medicine may run out, or come, while nobody lies here.
    protected override void OnLateFrame() => ShowStatus();

    protected override void OnDisabled() => Instances.Value.Remove(this);

    // It was switched on while the game was still loading, and could say nothing yet.
    protected override void OnGameStart() => Announce();

    public override void Activate()
    {
        if (!Active) Buildable.Community.AddItemReserver(this);
        base.Activate();
        Announce();
    }

    public override void Deactivate()
    {
        base.Deactivate();
        Discharge();
        Buildable.Community.RemoveItemReserver(this);
    }

    public override void Shutdown() => Deactivate();

    public override void Remove() => Deactivate();

    public override bool CanBeDeconstructed() => !Patient.Exists();

    public override bool CanBeSalvaged() => !Patient.Exists();

    public override List<Agent> GetWorkers(List<Agent> workers)
    {
        if (Doctor.Exists()) workers.AddUnique(Doctor);
        return workers;
    }

    public bool HasItemReserved(Item item) => item == Medication;

    public AgentDescriptor? GetPatientDescriptor() => Patient?.Descriptor;

    public AgentDescriptor? GetDoctorDescriptor() => Doctor.OrNull()?.Descriptor;

    /// <summary>Somebody else is still on his feet, or a doctor needs nobody. To the last one no nurse would ever come.</summary>
    public static bool CanBeNursed(Agent patient) => patient.Quirks.HasQuirk<IlDottore>()
        || patient.Community!.Agents.Exists(other =>
            other != patient && !other.Vitals.Pollution.CurrentDiseaseMedPod.Exists());

    /// <summary>The first pod that takes the drifter.</summary>
    public static bool TryReserve(Agent agent)
    {
        foreach (var pod in Instances.Value)
            if (pod.Reserve(agent)) return true;
        return false;
    }

    public bool Reserve(Agent patient)
    {
        var pollution = patient.Vitals.Pollution;
        if (!IsAvailable || patient.Community != Buildable.Community || !CanBeNursed(patient)) return false;
        if (pollution.CurrentDisease?.Medication is not { } kind) return false;
        if (!Buildable.Community.Inventory.TryReserveItem(kind, out var medicine)) return false;
        if (!pollution.InstantiateProject(_patientProjectProperties, SceneObject))
        {
            medicine.CancelReservation();
            return false;
        }
        Expect(patient, pollution.Project, medicine);
        return true;
    }

    public bool Unreserve(Agent patient)
    {
        if (patient != IncomingPatient) return false;
        Discharge();
        return true;
    }

    /// <summary>True when the drifter lies down. A doctor who is ill needs no other, and is cured on the spot.</summary>
    public bool Occupy(Agent patient)
    {
        if (patient != IncomingPatient) return false;
        if (patient.Quirks.HasQuirk<IlDottore>())
        {
            CurePatient(patient);
            return false;
        }
        (IncomingPatient, OccupyingPatient) = (null, patient);
        patient.TakePlace(_patientSlot, _patientActivity);
        _doctorProject ??= new(_doctorProjectProperties, SceneObject);
        Buildable.Community.QueueProject(_doctorProject);
        GameManager.AgentManager?.SendDiseaseEvent();
        Announce();
        return true;
    }

    public bool StartWorking(Agent agent)
    {
        if (!IsEnabled() || !OccupyingPatient.Exists() || Doctor.Exists()) return false;
        Doctor = agent;
        agent.TakePlace(_doctorSlot, _doctorActivity);
        Announce();
        return true;
    }

    public bool IsWorking(Agent agent)
    {
        if (agent != Doctor || _patientDisease is null) return false;
        if (_doctorWorkTime >= _patientDisease.MedicationDuration)
        {
            CurePatient(OccupyingPatient!);
            return false;
        }
        _doctorWorkTime += Clock.Delta;
        Announce();
        return true;
    }

    public void StopWorking(Agent agent)
    {
        if (agent != Doctor) return;
        Doctor = null;
        Announce();
    }

    /// <summary>The end of the disease then empties the pod.</summary>
    public void CurePatient(Agent patient)
    {
        Medication?.TakeFromInventory();
        Medication = null;
        patient.Vitals.Pollution.CurrentDisease?.FinishDisease(patient);
    }

    void Expect(Agent patient, Project? project, Item? medicine)
    {
        (IncomingPatient, _patientProject, Medication) = (patient, project, medicine);
        patient.Vitals.Pollution.CurrentDiseaseMedPod = this;
        _patientDisease = patient.Vitals.Pollution.CurrentDisease;
        _patientDisease?.OnFinishEvent.Add(OnPatientDiseaseFinished);
        _patientProject?.FinishedEvent.Add(OnPatientProjectFinished);
        Announce();
    }

    /// <summary>The one way in which a stay ends, cured or not. The stopped tasks take their drifters outside.</summary>
    void Discharge()
    {
        if (Patient is { } patient)
        {
            patient.Vitals.Pollution.CurrentDiseaseMedPod = null;
            GameManager.AgentManager?.SendDiseaseEvent();
        }
        _patientDisease?.OnFinishEvent.Remove(OnPatientDiseaseFinished);
        _patientProject?.FinishedEvent.Remove(OnPatientProjectFinished);
        Medication?.CancelReservation();
        var (stay, treatment) = (_patientProject, _doctorProject);
        (IncomingPatient, OccupyingPatient, Doctor, Medication) = (null, null, null, null);
        (_patientProject, _doctorProject, _patientDisease, _doctorWorkTime) = (null, null, null, 0);
        stay?.Stop(ProjectFlags.Cancelled);
        treatment?.Stop(ProjectFlags.Cancelled);
        Announce();
    }

    void OnPatientDiseaseFinished(Disease disease) => Discharge();

    void OnPatientProjectFinished(Project project, bool success) => Discharge();

    void Announce()
    {
        ShowStatus();
        OnUpdated.Raise(this);
    }

    void ShowStatus()
    {
        if (IsEnabled()) Buildable.SetStatus(ReturnStatus());
    }

    PlaceableAlertProperties ReturnStatus()
    {
        if (OccupyingPatient.Exists()) return Doctor.Exists() ? _treatingPatient : _waitingForDoctor;
        var isMissing = !IncomingPatient.Exists() && Pollution.IsMedicineMissing(Buildable.Community);
        return isMissing ? _medicineMissing : _waitingForPatient;
    }
}
