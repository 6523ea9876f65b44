using System.Collections;

namespace WrackleGame;

/// <summary>
/// Climbs the landmark's tower and charts the town's region and its neighbours from there. Only the figure climbs: its drifter
/// stays on the landmark's ground, where a call home or a load finds the way.
/// </summary>
public sealed class RevealMap : TaskBase
{
    const float Duration = 5;

    public override TaskType Type => TaskType.RevealMap;

    DrifterGait Figure => _agent.DrifterRig.Get<DrifterGait>()!;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        if (project.Target.OrNull()?.GetInChildren<LandmarkLookout>() is not { } tower) yield break;
        yield return MoveAgentCoroutine(tower.Target);
        var steps = tower.Steps.ConvertAll(FromFoot);
        foreach (var step in steps) yield return ClimbTo(step);
        Figure.Climbed = FromFoot(tower.Gallery);
        agent.Transform.Rotation = tower.Gallery.Rotation;
        agent.UpdateActivity(Activity.Working);
        yield return Wait.Seconds(Duration);
        GameManager.WorldManager?.CurrentRegion?.Scout(agent, true);
        Figure.Climbed = steps[^1];
        foreach (var step in steps.AsEnumerable().Reverse().Skip(1).Append(Vector3.Zero)) yield return ClimbTo(step);
    }

    public override void Stop()
    {
        if (_agent.Exists()) Figure.Climbed = Vector3.Zero;
    }

    Vector3 FromFoot(Transform step) => step.Position - _agent.Transform.Position;

    IEnumerator ClimbTo(Vector3 step)
    {
        _agent.UpdateActivity(Activity.Moving);
        while (!Figure.Climbed.Near(step))
        {
            TurnTowards(Angles.LookRotation((step - Figure.Climbed).Leveled()));
            var pace = StepPace * _agent.Navigator.ReturnSpeed();
            Figure.Climbed = Numbers.MoveTowards(Figure.Climbed, step, pace * Clock.Delta);
            yield return null;
        }
    }
}
