using System.Collections;

namespace WrackleGame;

// Between the sea and a landmark's ground.
public abstract partial class TaskBase
{
    const float LeapDuration = 0.6f, LeapHeight = 1, ReachOfLeap = 1.8f;

    /// <summary>Metres between two who work at one spot.</summary>
    const float ElbowRoom = 1.2f;

    bool IsAshore => _agent.Navigator.Terrain == Navigator.TerrainType.VessaNavMesh;

    /// <summary>Swims the last strokes to a landing, where no path leads, and climbs out.</summary>
    protected IEnumerator ClimbAshore(MooringPointBase landing)
    {
        if (IsAshore) yield break;
        var (body, shore) = (_agent.Transform, landing.EmbarkTarget);
        if (!body.Position.IsInRangeXZ(shore.Position,
            2 * ReachOfLeap + Vector3.Distance(landing.MooringTarget.Position, shore.Position)))
        {
            // The way there was barred.
            _assignment.Stop(ProjectFlags.Exception);
            yield break;
        }
        while (!body.Position.IsInRangeXZ(shore.Position, ReachOfLeap) && StepTowards(shore.Position.SetY(body.Position.Y)))
            yield return null;
        yield return Leap(body.Position, shore.Position);
        shore.AttachNavigator(_agent.Navigator);
    }

    /// <summary>Walks over a landmark to its landing and jumps into the sea there.</summary>
    protected IEnumerator MoveToWater(MooringPointBase landing)
    {
        if (!IsAshore) yield break;
        yield return MoveAgentCoroutine(landing.EmbarkTarget);
        var (edge, water) = (_agent.Transform.Position, landing.MooringTransform.Position.Vector2TopDown());
        _agent.Navigator.AttachToNode(GameManager.GraphManager!.WaterSurfaceGraph.ReturnNode(water));
        yield return Leap(edge, _agent.Transform.Position);
    }

    /// <summary>
    /// The first of a crew works at the spot itself, the others to its right and left; all look the way it does.
    /// </summary>
    protected IEnumerator LineUpAt(Transform spot)
    {
        if (!IsAshore || _agent.Navigator.Get<Walker>() is not { } walker) yield break;
        var rank = _project.Assignments.TakeWhile(other => other != _assignment).Count();
        var aside = (rank + 1) / 2 * (rank % 2 == 1 ? ElbowRoom : -ElbowRoom);
        var place = spot.Position + spot.DirectionToWorld(new(aside, 0, 0));
        if (!_agent.Transform.Position.IsInRangeXZ(place, ElbowRoom / 4) && walker.SetDestination(place))
        {
            _agent.UpdateActivity(Activity.Moving);
            while (walker.HasPath) yield return null;
        }
        if (spot.Exists()) _agent.Transform.Rotation = Angles.FromEuler(0, spot.Rotation.Euler().Y, 0);
    }

    IEnumerator Leap(Vector3 from, Vector3 to)
    {
        for (var time = 0f; time < LeapDuration; time += Clock.Delta)
        {
            var share = time / LeapDuration;
            _agent.Transform.Position = Vector3.Lerp(from, to, share) + Vector3.UnitY * (4 * LeapHeight * share * (1 - share));
            TurnTowards(Angles.LookRotation((to - from).Leveled()));
            yield return null;
        }
        _agent.Transform.Position = to;
    }
}
