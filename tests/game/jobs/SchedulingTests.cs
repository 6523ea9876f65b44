using WrackleGame;
using static WrackleGame.AssignmentPriority;
using static WrackleGame.AssignmentType;

namespace Wrackle.Tests;

/// <summary>Who gets which work.</summary>
public class SchedulingTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Of_two_equal_drifters_the_nearer_takes_the_only_job(int nearer)
    {
        using var town = Town.Start(drifters: 2).Settled();
        foreach (var drifter in town.Drifters) drifter.SetDuties((Crafting, Default));
        var (near, far) = (town.Drifters[nearer], town.Drifters[1 - nearer]);
        var place = new SceneObject("Place");
        place.Transform.Position = near.Transform.Position + 10 * (near.Transform.Position - far.Transform.Position);

        var job = town.Queue(Work.Kind(), place);
        town.Run(1);
        Assert.Equal([near], job.ReturnAssignedAgents());
        Assert.Null(far.Assignment);
    }

    [Fact]
    public void Who_must_make_room_for_another_just_before_getting_work_gets_it_afterwards()
    {
        using var town = Town.Start(drifters: 2).Settled();
        var (first, second) = (town.Drifters[0], town.Drifters[1]);
        first.SetDuties((Crafting, Default));
        second.SetDuties((Cooking, Default));
        first.OnAssignmentUpdatedEvent.Add(_ => second.MoveToFreeNode(((HierarchicalNode)second.Navigator.CurrentNode!).Marker!));
        town.Queue(Work.Kind());
        var meal = town.Queue(Work.Kind(Cooking));
        town.RunUntil(() => meal.ReturnHasAgentAssigned(second));
    }

    [Fact]
    public void A_keener_drifter_takes_the_job_from_a_nearer_one()
    {
        using var town = Town.Start(drifters: 2).Settled();
        var (near, keen) = (town.Drifters[0], town.Drifters[1]);
        near.SetDuties((Crafting, Default));
        keen.SetDuties((Crafting, Highest));
        var job = town.Queue(Work.Kind(), near.SceneObject);
        town.Run(1);
        Assert.Equal([keen], job.ReturnAssignedAgents());
    }

    // Hauling stands before cooking in the list of duties.
    [Theory]
    [InlineData(Default, Default, 0, Hauling)]
    [InlineData(Default, Default, 2, Cooking)]
    [InlineData(Highest, Default, 1000, Hauling)]
    [InlineData(Lowest, Default, -1000, Cooking)]
    [InlineData(AssignmentPriority.None, Lowest, -49, Cooking)]
    public void The_duty_counts_most_then_the_jobs_priority_then_the_place_in_the_list(
        AssignmentPriority hauling, AssignmentPriority cooking, int mealPriority, AssignmentType taken)
    {
        using var town = Town.Start(drifters: 1).Settled();
        town.Drifters[0].SetDuties((Hauling, hauling), (Cooking, cooking));
        town.Queue(Work.Kind(Cooking)).SetPriority(mealPriority);
        town.Queue(Work.Kind(Hauling));
        town.Run(1);
        Assert.Equal(taken, town.Drifters[0].Assignment!.Project.AssignmentTypes);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(3, false)]
    public void Among_equal_duties_that_never_end_somebody_cooks_while_meals_are_low(int meals, bool cooks)
    {
        using var town = Town.Start(drifters: 1, stock: "herring 2").Settled();
        town.PlayAs("relaxed");
        var kitchen = town.Producer("kitchen");
        kitchen.Order("grill_herring", 1);
        town.Drifters[0].SetDuties((Hauling, Lowest));
        town.RunUntil(() => kitchen.QueuedRecipes[0].RecipeStage, reaches: QueuedRecipe.Stage.WaitingToProduce);
        town.Give($"tinned_food {meals}");
        town.Run(1);
        AssignmentType[] duties = [Hauling, EelectricityManagement, LiquidHandling, Crafting, Researching, Studying];
        foreach (var duty in duties) town.Queue(Work.Kind(duty));
        var building = ProjectSettings.Instance.BuildBuildableProperties!;
        town.Queue(Work.Kind(Constructing).With("_priority", building.Priority));
        town.Drifters[0].SetDuties([(Cooking, Lowest), (Constructing, Lowest), .. duties.Select(duty => (duty, Lowest))]);
        town.Run(1);
        Assert.Equal(cooks, town.Drifters[0].Assignment?.Project == kitchen.ProductionProject);
    }

    [Theory]
    [InlineData(30, true)]
    [InlineData(0, false)]
    public void A_boiler_full_of_salt_comes_first_only_while_it_may_make_water_for_the_thirsty_too(int limit, bool boils)
    {
        using var town = Town.Start(drifters: 1).Settled();
        town.PlayAs("relaxed");
        GameManager.ResourceManager!.AddResourceLimit(Town.Kind("water"));
        GameManager.ResourceManager.UpdateResourceLimit(Town.Kind("water"), limit);
        var boiler = town.Producer("salt_boiler");
        boiler.KeepMaking("boil_salt");
        boiler.KeepMaking("boil_water");
        Assert.DoesNotContain(boiler.QueuedRecipes, batch => batch.Recipe!.IsMissed);
        town.Queue(Work.Kind(Hauling));
        town.Drifters[0].SetDuties((LiquidHandling, Lowest), (Hauling, Lowest));
        town.Run(1);
        Assert.Equal(boils, town.Drifters[0].Assignment?.Project == boiler.ProductionProject);
    }

    [Fact]
    public void A_kitchen_that_is_switched_off_keeps_no_crafter_from_fetching_his_wood()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 20, herring 8").Settled();
        town.PlayAs("relaxed");
        var kitchen = town.Producer("kitchen");
        kitchen.Order("grill_herring", 1);
        town.Drifters[0].SetDuties((Hauling, Lowest));
        town.RunUntil(() => kitchen.QueuedRecipes[0].RecipeStage, reaches: QueuedRecipe.Stage.WaitingToProduce);
        kitchen.Buildable.Deactivate();
        town.Place("workshop", at: (0, 9), finished: true).Get<Producer>()!.Order("saw_planks", 1);
        // Whoever has nothing else to do fetches it anyway.
        town.Queue(Work.Kind(Researching).With("Perpetual", true));
        town.Drifters[0].SetDuties((Cooking, Lowest), (Crafting, Lowest), (Researching, Lowest));
        town.RunUntil(() => town.Stock("planks") > 0);
    }

    [Fact]
    public void Equal_jobs_that_ask_to_be_requeued_take_turns()
    {
        using var town = Town.Start(drifters: 1).Settled();
        var kind = Work.Kind(seconds: 1);
        (kind.Perpetual, kind.RequeueTrigger) = (true, ProjectRequeueTrigger.AgentAssigned);
        List<Project> jobs = [town.Queue(kind), town.Queue(kind), town.Queue(kind)];
        var order = new List<int>();
        town.Drifters[0].OnAssignmentUpdatedEvent.Add(drifter =>
        {
            if (drifter.Assignment is { } taken) order.Add(jobs.IndexOf(taken.Project));
        });
        town.RunUntil(() => order.Count, reaches: 4);
        Assert.Equal([0, 1, 2, 0], order);
    }

    [Theory]
    [InlineData(true, Highest, true)]
    [InlineData(true, Lowest, false)]
    [InlineData(false, Highest, false)]
    public void Only_work_that_allows_it_is_left_and_only_for_better_work(
        bool allowsDeprioritization, AssignmentPriority cooking, bool isLeft)
    {
        using var town = Town.Start(drifters: 1).Settled();
        town.Drifters[0].SetDuties((Crafting, Default), (Cooking, cooking));
        var first = town.Queue(Work.Kind(Crafting).With("_allowDeprioritization", allowsDeprioritization));
        town.Run(1);
        var other = town.Queue(Work.Kind(Cooking));
        town.Run(1);
        Assert.Same(isLeft ? other : first, town.Drifters[0].Assignment!.Project);
    }

    [Fact]
    public void Switching_a_duty_off_ends_its_work_at_once()
    {
        using var town = Town.Start(drifters: 1).Settled();
        town.Queue(Work.Kind(Crafting));
        town.RunUntil(() => town.Drifters[0].Assignment is not null);
        town.Drifters[0].SetDuties((Hauling, Highest));
        Assert.Null(town.Drifters[0].Assignment);
    }

    [Fact]
    public void A_keener_drifter_replaces_the_only_worker_and_the_job_goes_on()
    {
        using var town = Town.Start(drifters: 2).Settled();
        var (first, keen) = (town.Drifters[0], town.Drifters[1]);
        first.SetDuties((Crafting, Lowest));
        keen.SetDuties();
        var job = town.Queue(Work.Kind().With("_allowPrioritization", true).With("_allowDeprioritization", true));
        town.RunUntil(() => job.ReturnHasAgentAssigned(first));

        keen.SetDuties((Crafting, Highest));
        town.Run(1);
        Assert.Equal([keen], job.ReturnAssignedAgents());
        Assert.True(job.IsCommunityProject);
    }

    [Fact]
    public void Idle_work_is_taken_for_want_of_other_work_and_left_when_some_comes()
    {
        using var town = Town.Start(drifters: 1).Settled();
        var drifter = town.Drifters[0];
        drifter.SetDuties((Crafting, Highest), (Cooking, Lowest));
        var pastime = Work.Kind(Crafting).With("_secondaryAssignmentTypes", Idle);
        (pastime.Perpetual, pastime.TaskQueue) = (true, [.. pastime.TaskQueue, new Held { By = ProjectBlocker.Idle }]);
        town.Queue(pastime);
        town.RunUntil(() => drifter.Assignment is { IsIdleProject: true });

        var meal = town.Queue(Work.Kind(Cooking));
        town.RunUntil(() => drifter.Assignment?.Project, reaches: meal, maxSeconds: 1);
    }

    [Fact]
    public void Blocked_work_shows_its_alert_and_sends_the_drifter_to_what_it_waits_for()
    {
        using var town = Town.Start(drifters: 1).Settled();
        var drifter = town.Drifters[0];
        drifter.SetDuties((Crafting, Highest), (Cooking, Default), (Hauling, Lowest));
        var held = new Held { By = ProjectBlocker.StorageSpace };
        var blocked = town.Queue(new() { AssignmentType = Crafting, TaskQueue = [held] });
        town.Queue(Work.Kind(Cooking));
        var supply = town.Queue(Work.Kind(Hauling));
        blocked.SetBlockingProjectProvider(new WaitsFor(supply));
        town.Run(2);

        Assert.Same(supply, drifter.Assignment!.Project);
        Assert.InRange(blocked.BlockedTime, 1.8f, 2.1f);
        Assert.Equal("job_storage_space", blocked.Malfunction?.Alert.Name);

        held.By = ProjectBlocker.None;
        town.Run(0.2f);
        Assert.Null(blocked.Malfunction);
        Assert.Equal(0, blocked.BlockedTime);
    }

    sealed class Held : TaskBase
    {
        public ProjectBlocker By;

        public override TaskType Type => TaskType.Anchor;

        public override ProjectBlocker ReturnBlockers(Project project) => By;

        public override System.Collections.IEnumerator RunTaskCoroutine(Agent agent, Project project) { yield break; }
    }

    sealed class WaitsFor(Project first) : IBlockingProjectProvider
    {
        public bool TryReturnBlockingProject(out Project project, Agent agent) => (project = first).Assignments.Count == 0;
    }
}
