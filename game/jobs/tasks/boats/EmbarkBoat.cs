using System.Collections;

namespace WrackleGame;

/// <summary>Walks to the reserved boat, takes the helm, waits for the passengers and casts off.</summary>
public sealed class EmbarkBoat : TaskBase
{
    /// <summary>The project's target is a boat adrift, which the drifter swims to and boards where it is.</summary>
    [Authored] public bool BoatIsTarget;

    public override TaskType Type => TaskType.EmbarkBoat;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        var berth = _assignment.ReservedEmbarkMooringPoint.OrNull();
        if (_assignment.Boat.Exists() && _assignment.Boat.Captain == agent)
        {
            if (berth.Exists()) yield return ResumeWaiting(berth);
            else Log.Error($"'{agent.Name}' is trying to embark a boat of which it already is the captain", agent);
        }
        else if (BoatIsTarget) yield return Reclaim();
        else if (berth.Exists())
        {
            yield return MoveAgentCoroutine(berth.EmbarkTarget);
            yield return berth.EmbarkCoroutine(agent);
            _assignment.UnreserveEmbarkMooringPoint();
        }
        else GiveUp("is trying to embark a boat, but does not have an embark mooring point reserved!");
    }

    // The game was saved while the captain waited at the helm. The passengers book their seats again in this frame.
    IEnumerator ResumeWaiting(MooringPointBase berth)
    {
        yield return null;
        yield return berth.CastOffCoroutine();
        _assignment.UnreserveEmbarkMooringPoint();
    }

    IEnumerator Reclaim()
    {
        if (_project.Target.OrNull()?.Get<Boat>() is not { } boat)
        {
            GiveUp("is unable to reclaim a boat because the project.Target is not a boat!");
            yield break;
        }
        yield return MoveAgentCoroutine(boat.Navigator);
        boat.BoardCaptain(_agent);
    }

    void GiveUp(string fault)
    {
        _project.Stop(ProjectFlags.Exception);
        Log.Error($"'{_agent.Name}' assigned to '{_project.Properties}' {fault}", _agent);
    }
}
