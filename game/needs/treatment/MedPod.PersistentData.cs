/*
 * Saves a pod's stay and rebuilds it through the same Expect that a fresh reservation uses, which
 * hooks up the finish events again. Without a patient to return, nothing is restored.
 */
namespace WrackleGame;

public sealed partial class MedPod
{
    /// <summary>A patient who lay in the pod is expected again, and lies down when its project goes on.</summary>
    [Serializable]
    public sealed class PersistentData(MedPod pod) : BuildableExtendablePersistentData<MedPod>(pod)
    {
        public PersistentReference<Project>.Reference? PatientProject = pod._patientProject;
        public PersistentReference<Project>.Reference? DoctorProject = pod._doctorProject;
        public PersistentReference<Item>.Reference? Medication = pod.Medication;
        /// <summary>
        /// Whoever lies inside, or else whoever is on the way; both come back as incoming.
        /// </summary>
        public PersistentReference<Agent>.Reference? IncomingPatient = pod.Patient;
        public float DoctorWorkTime = pod._doctorWorkTime;

        public override void RestoreReferences()
        {
            if (Instance.OrNull() is not { } restored || !IncomingPatient.TryReturn(out var patient)) return;
            restored._doctorProject = restored.Buildable.ReturnOwnProject(DoctorProject, restored._doctorProjectProperties);
            // Set before Expect, whose announcement lets listeners read Progress: 30 of 60 seconds
            // gives 0.5.
            restored._doctorWorkTime = DoctorWorkTime;
            restored.Expect(patient, PatientProject, Medication);
            // Expect copied the patient's current disease. Without one no cure could end the stay,
            // so Discharge cancels the reservation and both projects.
            if (restored._patientDisease is not null) return;
            Log.Error($"Unable to restore '{patient.Name}' as incoming patient because CurrentDisease is null", restored);
            restored.Discharge();
        }
    }

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new PersistentData(this);
}
