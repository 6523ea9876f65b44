/*
 * Hands control to the landmark with Interact, then polls its BeingInteractedWith flag once a
 * frame until it clears.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Waits at the landmark until its behaviour lets the drifter go.</summary>
public sealed class InvestigateLandmark : TaskBase
{
    public override TaskType Type => TaskType.InvestigateLandmark;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        if (project.Target.OrNull()?.GetInParents<Landmark>() is not { } landmark)
            throw new NotSupportedException($"'{project}' has no landmark to investigate.");
        // Has to come before the loop: if the flag is still unset afterwards, the task ends at
        // once.
        landmark.Interact(agent);
        while (landmark.BeingInteractedWith) yield return null;
    }
}
