using System.Collections;

namespace WrackleGame;

/// <summary>Sails round the landmark and back to a free berth in town.</summary>
public sealed class ScoutLandmark : TaskBase
{
    public override TaskType Type => TaskType.ScoutLandmark;

    public override bool Suits(SceneObject? target) => target.Exists() && target.TryGet<Landmark>(out _);

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        List<ITarget> waypoints = [.. project.Target!.Get<Landmark>()!.ReturnScoutTargets(agent.ReturnNavigator().Position)];
        if (agent.Community!.ReturnClosestAvailableMooringPoint(agent.Transform.Position).OrNull() is { } berth)
            waypoints.Add(berth.MooringTarget);
        foreach (var waypoint in waypoints) yield return MoveAgentCoroutine(waypoint);
    }
}
