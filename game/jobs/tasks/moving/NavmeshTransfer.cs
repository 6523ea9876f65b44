using System.Collections;

namespace WrackleGame;

/// <summary>Climbs out of the water onto a landmark, or back into it.</summary>
public sealed class NavmeshTransfer : TaskBase
{
    /// <summary>Said, not guessed from where the drifter is: after a load in mid-leap it would turn back.</summary>
    [Authored] bool _leaves;

    public override TaskType Type => TaskType.Transition;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        if (ReturnTargetMooringPoint().OrNull() is { } landing)
            yield return _leaves ? MoveToWater(landing) : ClimbAshore(landing);
    }
}
