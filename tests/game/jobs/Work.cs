using System.Collections;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Made-up work, and what tests of jobs ask of a town.</summary>
static class Work
{
    /// <summary>Where a crate raft lies against the heart.</summary>
    public static readonly (float, float) East = (7, 0), West = (-7, 0);

    /// <summary>A kind of work with one task, which keeps a drifter where it stands.</summary>
    public static ProjectProperties Kind(AssignmentType duty = AssignmentType.Crafting, float seconds = 1000) =>
        new() { AssignmentType = duty, TaskQueue = [new Linger { Seconds = seconds }] };

    public static ProjectProperties With(this ProjectProperties kind, string field, object value)
    {
        Town.Override(kind, field, value);
        return kind;
    }

    public static Project Queue(this Town town, ProjectProperties kind, SceneObject? target = null)
    {
        var project = new Project(kind, target.OrNull() ?? town.Heart.SceneObject);
        Assert.True(town.Community.QueueProject(project));
        return project;
    }

    /// <summary>All other duties are switched off.</summary>
    public static void SetDuties(this Agent drifter, params (AssignmentType Type, AssignmentPriority Priority)[] duties)
    {
        foreach (var duty in drifter.Assignments)
            drifter.SetAssignmentPriority(duty, duties.FirstOrDefault(wanted => wanted.Type == duty.Type).Priority);
    }

    public static List<bool> Endings(this Project project)
    {
        var endings = new List<bool>();
        project.FinishedEvent.Add((_, success) => endings.Add(success));
        return endings;
    }

    public static bool IsFinished(this Buildable building) => building.BuildPhase == BuildPhase.Finished;

    public static int Carried(this Agent drifter) =>
        drifter.Inventory.ReturnCount(SubInventoryType.Storage, includeReserved: true);

    public static int BuiltIn(this Buildable site) =>
        site.Inventory.ReturnCount(SubInventoryType.Composition, includeReserved: true);

    /// <summary>Until everybody stands on a deck with nothing to do.</summary>
    public static Town Settled(this Town town)
    {
        town.Run(0.5f);
        town.RunUntil(() => town.Drifters.TrueForAll(drifter => drifter is { Assignment: null, IsInWater: false }));
        return town;
    }

    public sealed class Linger : TaskBase
    {
        [Authored] public float Seconds;

        public override TaskType Type => TaskType.Anchor;

        public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
        {
            yield return Wait.Seconds(Seconds);
        }
    }

    /// <summary>Fails deep inside, at once or after a frame.</summary>
    public sealed class Stumble : TaskBase
    {
        [Authored] public bool AtOnce;

        public override TaskType Type => TaskType.Anchor;

        public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
        {
            yield return Fall();
        }

        IEnumerator Fall()
        {
            if (!AtOnce) yield return null;
            throw new InvalidOperationException("stumbled");
        }
    }
}
