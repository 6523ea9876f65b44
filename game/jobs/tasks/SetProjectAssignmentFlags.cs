using System.Collections;

namespace WrackleGame;

/// <summary>Marks what kind of work the tasks after it are, until another of its kind clears the mark.</summary>
public sealed class SetProjectAssignmentFlags : TaskBase
{
    [Authored] ProjectAssignmentFlags _flags;

    public override TaskType Type => TaskType.SetProjectAssignmentFlags;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        _assignment.SetFlags(_flags);
        yield break;
    }
}
