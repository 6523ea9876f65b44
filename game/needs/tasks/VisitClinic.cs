/*
 * Takes a drifter through a consultation and then the medicine, one nested coroutine after the
 * other. The diagnosis is kept on the drifter's Pollution, not here, so a visit that starts again
 * after it goes straight to the medicine. Stop only gives up the appointment or the place inside.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Queues at an open clinic, sees the doctor and takes the medicine, which also clears all pollution.</summary>
public sealed class VisitClinic : TaskBase
{
    [Authored] Activity _queueActivity = Activity.Sitting;
    [Authored] Activity _consultActivity = Activity.Idling;

    Clinic? _clinic;

    public override TaskType Type => TaskType.VisitClinic;

    /// <summary>The town's first that has a doctor in it.</summary>
    public static bool TryReturnAvailableClinic([NotNullWhen(true)] out Clinic? clinic)
    {
        foreach (var buildable in Community.PlayerCommunity?.Buildables ?? [])
            if (buildable.TryReturnBuildableExtendable(out clinic) && clinic.Doctor.Exists()) return true;
        // The last building tried may have left a clinic without a doctor in the out parameter.
        clinic = null;
        return false;
    }

    public override ProjectBlocker ReturnBlockers(Project project) =>
        TryReturnAvailableClinic(out _) ? ProjectBlocker.None : ProjectBlocker.NoClinicAvailable;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        // After loading, the doctor needs this frame to open again.
        yield return null;
        var pollution = agent.Vitals.Pollution;
        if (pollution.CurrentDisease is { } disease)
        {
            if (!pollution.CurrentDiseaseDiagnosed) yield return Consult(pollution, disease);
            // Asked again, since the consultation can break off without a diagnosis.
            if (pollution.CurrentDiseaseDiagnosed) yield return TakeMedication(pollution, disease);
        }
        Stop();
        project.RemoveAllGeneralItems();
    }

    public override void Stop() => _clinic.OrNull()?.Leave(_agent);

    IEnumerator Consult(Pollution pollution, Disease disease)
    {
        if (!TryReturnAvailableClinic(out _clinic)) yield break;
        var clinic = _clinic;
        clinic.TakeAppointment(_agent);
        yield return MoveAgentCoroutine(clinic.Obstalce, _ => clinic.Doctor.Exists());
        _agent.Navigator.StopNavigation(ProjectFlags.Cancelled);
        // This also ends when the doctor goes; Enter then refuses, and the visit ends undiagnosed.
        while (clinic.IsBusy())
        {
            _agent.UpdateActivity(_queueActivity);
            yield return null;
        }
        if (!clinic.Enter(_agent, _consultActivity)) yield break;
        while (!clinic.IsDiagnosed(_agent)) yield return null;
        // The clinic has already let the patient out here. A disease that changed meanwhile
        // doesn't inherit the diagnosis.
        pollution.CurrentDiseaseDiagnosed = pollution.CurrentDisease == disease;
    }

    IEnumerator TakeMedication(Pollution pollution, Disease disease)
    {
        // Stock is reserved only when the project holds no item yet, so a second dose isn't set
        // aside.
        if (_project.GeneralItems.Count == 0 && disease.Medication is { } kind
            && _agent.Community!.Inventory.TryReserveItem(kind, out var fromStock))
            _project.AddItem(fromStock);
        if (_project.GeneralItems is not [var medicine, ..]) yield break;
        _agent.UpdateActivity(disease.MedicationActivity);
        for (var time = 0f; time < disease.MedicationDuration; time += Clock.Delta) yield return null;
        // The disease is compared first, so that no medicine leaves the inventory for one that
        // ended during the wait.
        if (pollution.CurrentDisease != disease || !medicine.TakeFromInventory()) yield break;
        pollution.ConsumeItem(medicine);
        // Lowers the level by its own amount: 40 less 40 leaves 0.
        pollution.Decrease(pollution.Level);
    }
}
