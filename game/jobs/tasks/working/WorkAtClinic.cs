using System.Collections;

namespace WrackleGame;

/// <summary>Holds a clinic open as its doctor.</summary>
public sealed class WorkAtClinic : TaskBase
{
    /// <summary>Of the doctor who has just closed.</summary>
    [Authored] Activity _activity = Activity.Idling;

    Clinic? _clinic;

    public override TaskType Type => TaskType.WorkAtClinic;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        if (!TryReturnTargetBuildableExtendable(project, out _clinic)) yield break;
        _clinic.Open(agent);
        while (!_clinic.CanClose()) yield return null;
        Stop();
    }

    public override void Stop()
    {
        if (!_clinic.Exists()) return;
        _clinic.Close();
        _agent.StepOutOf(_clinic.Buildable, ontoWalkway: true);
        _agent.UpdateActivity(_activity);
    }
}
