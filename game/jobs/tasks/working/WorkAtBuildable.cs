using System.Collections;

namespace WrackleGame;

/// <summary>A building at which one drifter works for as long as the building says.</summary>
public interface IWorkPlace : IAlive
{
    ITarget Target { get; }

    /// <summary>False when the drifter can't begin.</summary>
    bool StartWorking(Agent agent);

    /// <summary>Asked once in every frame of the work.</summary>
    bool IsWorking(Agent agent);

    /// <summary>However the work has ended.</summary>
    void StopWorking(Agent agent);
}

public sealed class WorkAtBuildable : TaskBase
{
    IWorkPlace? _workPlace;

    public override TaskType Type => TaskType.WorkAtBuildable;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        if (project.Target.OrNull()?.Get<IWorkPlace>() is not { } place)
        {
            Log.Error($"Unable to work at project target '{project.Target}' it is not an IWorldPlace.", agent);
            yield break;
        }
        // After loading, a patient may need this frame to lie down again.
        yield return null;
        if (!place.StartWorking(agent)) yield break;
        _workPlace = place;
        while (place.IsWorking(agent)) yield return null;
        Stop();
    }

    public override void Stop()
    {
        if (!_workPlace.Exists()) return;
        _workPlace.StopWorking(_agent);
        _workPlace = null;
        _agent.StepOutOf(_project.TargetBuildable!);
    }
}
