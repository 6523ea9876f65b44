using System.Collections;

namespace WrackleGame;

/// <summary>Lies in the pod that is kept for the drifter; the pod ends the stay.</summary>
public sealed class OccupyMedPod : TaskBase
{
    MedPod? _occupied;

    public override TaskType Type => TaskType.GoToMedPod;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        if (!TryReturnTargetBuildableExtendable<MedPod>(project, out var pod) || !pod.Occupy(agent))
        {
            // One who was cured at the door has nothing to complain of.
            if (!_assignment.HasEnded) Log.Error($"'{agent.Name}' was unable to occupy a MedPod", agent);
            yield break;
        }
        _occupied = pod;
        while (pod.OccupyingPatient == agent && (pod.Doctor.Exists() || (MedPod.CanBeNursed(agent) && !MustEatFirst())))
            yield return null;
        Stop();
    }

    public override void Stop()
    {
        if (_occupied.Exists()) _agent.StepOutOf(_occupied.Buildable, ontoWalkway: true);
    }

    // Waiting for a doctor who never comes must not starve a patient whose meal stands ready.
    bool MustEatFirst() => IsOverdue(_agent.Vitals.Hunger) || IsOverdue(_agent.Vitals.Thirst);

    static bool IsOverdue(DietVital need) => need.HasProject() && (need.Amount > 0 || DietVital.Mode == DietVitalMode.OncePerDay);
}
