using System.Collections;

namespace WrackleGame;

/// <summary>Books a seat in the boat that is the project's target, walks there and sits down.</summary>
public sealed class EmbarkAsPassenger : TaskBase
{
    Boat? _boat;

    public override TaskType Type => TaskType.RescueLandmark;

    public override void Initialize(ProjectAssignment assignment)
    {
        base.Initialize(assignment);
        _boat = _project.Target.OrNull()?.Get<Boat>();
    }

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        if (!_boat.Exists()) yield break;
        _boat.ReservePassage(agent);
        yield return MoveAgentCoroutine(_boat.Navigator.ReturnTarget());
        _boat.OrNull()?.BoardPassenger(agent);
    }

    public override void Stop() => _boat.OrNull()?.UnreservePassage(_agent);
}
