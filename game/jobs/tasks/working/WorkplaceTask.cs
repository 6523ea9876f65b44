using System.Collections;

namespace WrackleGame;

/// <summary>Work at one place inside a building. Paths end at the door; the last steps from there and back need none.</summary>
public abstract class WorkplaceTask : TaskBase
{
    /// <summary>A meal that can't be reached must not keep a drifter from working at all.</summary>
    const float ShortestStint = 20;

    public override void Stop()
    {
        if (!_agent.Exists()) return;
        Leave();
        ReturnToDeck();
    }

    /// <summary>Gives up the place, if the drifter has taken one.</summary>
    protected abstract void Leave();

    /// <summary>To the first of the places, if the building has any.</summary>
    protected IEnumerator StepTo(Slots places)
    {
        while (places is { Count: > 0, Parent: { } floor } && StepTowards(floor.ToWorld(places.TransformData[0].Position)))
            yield return null;
    }

    /// <summary>For a drifter that has left its place.</summary>
    protected IEnumerator StepBack()
    {
        if (Doorstep is { } door)
        {
            // It rides the waves with the building until it has left.
            _agent.Navigator.UpdateGraph(door, updateParent: true);
            while (!door.IsRemoved && StepTowards(door.RootPosition)) yield return null;
        }
        ReturnToDeck();
    }

    /// <summary>Between two pieces of work: no need calls the drifter away, and no other work matters more.</summary>
    protected bool MayStay() => !_agent.Vitals.HasProject() && _agent.Community!.ProjectRemainsPriority(_project, _agent, false);

    /// <summary>Work without an end of its own gives way to a meal, a drink or a cure that is kept for the drifter.</summary>
    protected bool IsCalledAway(float workingSince) => Clock.Now - workingSince > ShortestStint && _agent.Vitals.HasProject();
}
