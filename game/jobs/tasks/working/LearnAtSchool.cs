using System.Collections;

namespace WrackleGame;

/// <summary>Sits at school until night falls or the books run out.</summary>
public sealed class LearnAtSchool : WorkplaceTask
{
    public override TaskType Type => TaskType.LearnAtSchool;

    public override ProjectBlocker ReturnBlockers(Agent agent) =>
        agent.Community?.Research.HasStudyTime() == true ? ProjectBlocker.None : ProjectBlocker.NoResearch;

    // Or the town would be told, without a book to read, that it is nobody's duty to study.
    public override ProjectBlocker ReturnBlockers(Project project)
    {
        if (!TryReturnTargetBuildableExtendable<School>(project, out var school) || !IsOpen(school))
            return ProjectBlocker.BuildingNotAvailable;
        return school.CanLearn() ? ProjectBlocker.None : ProjectBlocker.NoResearch;
    }

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        if (!TryReturnTargetBuildableExtendable<School>(project, out var school)) yield break;
        while (IsOpen(school) && StepTowards(school.ReturnFreeSeatPosition())) yield return null;
        if (IsOpen(school) && school.StartStudying(agent))
        {
            var since = Clock.Now;
            while (IsOpen(school) && !IsCalledAway(since) && school.Study(agent)) yield return null;
            school.StopStudying(agent);
        }
        yield return StepBack();
    }

    protected override void Leave()
    {
        if (TryReturnTargetBuildableExtendable<School>(_project, out var school)) school.StopStudying(_agent);
    }

    static bool IsOpen(School school) => school.IsEnabled() && TimeManager.ReturnIsDayTime();
}
