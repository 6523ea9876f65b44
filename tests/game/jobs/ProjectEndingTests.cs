using WrackleGame;

namespace Wrackle.Tests;

/// <summary>How work ends, and what its owner is told.</summary>
public class ProjectEndingTests
{
    public enum Ending { Completed, ProjectStopped, DrifterStopped, DrifterDied, TargetGone }

    [Theory]
    [InlineData(Ending.Completed, true)]
    [InlineData(Ending.ProjectStopped, false)]
    [InlineData(Ending.DrifterStopped, false)]
    [InlineData(Ending.DrifterDied, false)]
    [InlineData(Ending.TargetGone, false)]
    public void Only_work_that_was_seen_through_counts_as_done(Ending ending, bool success)
    {
        using var town = Town.Start(drifters: 2).Settled();
        var kind = Work.Kind(seconds: 3);
        kind.AllowTargetTypeNull = false;
        var job = town.Queue(kind, new SceneObject("Place"));
        var endings = job.Endings();
        town.RunUntil(() => job.Assignments.Count, reaches: 1);
        var worker = job.Assignments[0].Agent;

        if (ending == Ending.ProjectStopped) job.Stop(ProjectFlags.Cancelled);
        if (ending == Ending.DrifterStopped) worker.Assignment!.Stop(ProjectFlags.Priority);
        if (ending == Ending.DrifterDied) worker.KillAgent();
        if (ending == Ending.TargetGone) job.Target!.Destroy();
        town.Run(4);
        Assert.Equal([success], endings);
        Assert.Null(worker.Assignment);
        Assert.False(job.IsCommunityProject);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_fault_in_a_task_frees_the_drifter_and_fails_the_work(bool atOnce)
    {
        using var town = Town.Start(drifters: 1).Settled();
        var job = town.Queue(new()
        {
            AssignmentType = AssignmentType.Crafting,
            TaskQueue = [new Work.Stumble { AtOnce = atOnce }, new Work.Linger { Seconds = 100 }],
        });
        var endings = job.Endings();
        town.Run(1);
        Assert.Equal("stumbled", Assert.Single(town.TakeLog()).Message);
        Assert.Equal([false], endings);
        Assert.Null(town.Drifters[0].Assignment);
    }

    [Fact]
    public void Work_without_tasks_is_done_a_frame_after_it_is_taken()
    {
        using var town = Town.Start(drifters: 1).Settled();
        var job = new Project(new ProjectProperties(), town.Heart.SceneObject);
        var endings = job.Endings();
        Assert.True(job.AssignAgent(town.Drifters[0]));
        Assert.Empty(endings);
        town.Game.Step();
        Assert.Equal([true], endings);
    }

    [Fact]
    public void A_need_that_was_not_met_lets_go_of_its_items()
    {
        using var town = Town.Start(drifters: 1, stock: "rope 1").Settled();
        var rope = town.Heart.Inventory.ReturnAllItems()[0];
        rope.Reserve();
        var need = new Project(Work.Kind(seconds: 1), town.Heart.SceneObject, [rope]) { Vital = VitalType.Hunger };
        var endings = need.Endings();
        need.AssignAgent(town.Drifters[0]);
        town.Run(2);
        Assert.Equal([false], endings);
        Assert.Equal(1, town.Stock("rope"));
    }

    [Fact]
    public void A_saved_project_keeps_its_need_its_limit_and_its_added_duties()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 6").Settled();
        town.Drifters[0].SetDuties((AssignmentType.Cooking, AssignmentPriority.Default));
        var site = town.Place("crate_stack", Work.East);
        var haul = site.AssignedProject!;
        (haul.Vital, site.AssignmentLimit) = (VitalType.Pollution, 2);
        haul.AddAssignmentType(AssignmentType.Medicine);

        town.SaveAndLoad();
        var loaded = town.Buildings("crate_stack")[0].AssignedProject!;
        Assert.Equal((VitalType.Pollution, 2, haul.AssignmentTypes, 6),
            (loaded.Vital, loaded.AssignmentLimit, loaded.AssignmentTypes, loaded.GeneralItems.Count));
        Assert.True(loaded.IsCommunityProject);
    }
}
