using WrackleGame;
using static WrackleGame.AssignmentPriority;
using static WrackleGame.AssignmentType;

namespace Wrackle.Tests;

/// <summary>What work says that waits for somebody.</summary>
public class WaitingWorkTests
{
    [Theory]
    [InlineData(Default, true)]
    [InlineData(Highest, false)]
    public void Whatever_waits_for_busy_people_asks_for_a_higher_duty_only_if_there_is_one(AssignmentPriority rank, bool asks)
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 8").Settled();
        var drifter = town.Drifters[0];
        drifter.SetDuties((Medicine, Highest));
        town.Queue(Work.Kind(Medicine).With("_priority", 9000));
        town.RunUntil(() => drifter.Assignment is not null);
        foreach (var duty in drifter.Assignments) drifter.SetAssignmentPriority(duty, rank);

        town.Float("driftwood 2", (30, 0));
        var buoy = town.Mark((30, 0))!;
        var workshop = town.Producer("workshop");
        workshop.Order("saw_planks", 1);
        var site = town.Place("crate_stack", Work.West);
        town.Run(7);

        Selector.Select(buoy.GetInChildren<SelectionLink>()!);
        town.Run(0.3f);
        string[] waits = [buoy.DescribeAlerts(), .. LinesOfBuoy(), Tell(workshop.Buildable), Tell(site)];
        Assert.All(waits, text => Assert.Matches("busy|other work first", text));
        Assert.All(waits, text => Assert.Equal(asks, text.Contains("Raise")));
    }

    [Fact]
    public void A_higher_duty_wakes_nobody_and_keeps_nobody_from_bed()
    {
        using var town = Town.Start(drifters: 1, needs: true);
        town.Float("driftwood 2", (30, 0));
        town.SkipToNight();
        var work = town.Mark((30, 0))!.Project!;
        Assert.False(town.Drifters[0].IsSleeping || work.ComesSoonerWith(work.Duty));
        town.RunUntil(() => town.Drifters[0].IsSleeping, 30);
        Assert.False(work.ComesSoonerWith(work.Duty));
        town.RunUntil(() => !town.Drifters[0].IsSleeping);
        Assert.True(work.ComesSoonerWith(work.Duty));
    }

    [Fact]
    public void What_was_called_off_while_its_card_is_open_waits_for_nobody_any_more()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 8").Settled();
        town.Drifters[0].SetDuties((Medicine, Highest), (BuoySalvaging, Default));
        town.Queue(Work.Kind(Medicine).With("_priority", 9000));
        town.Float("driftwood 2", (30, 0));
        var buoy = town.Mark((30, 0))!;
        var work = buoy.Project!;
        town.RunUntil(() => work.WaitAlert is not null);
        buoy.Remove();
        Assert.Null(work.WaitAlert);
        Assert.False(work.ComesSoonerWith(work.Duty));
    }

    [Fact]
    public void A_buoy_says_that_another_one_comes_first_and_wants_no_cook_for_it()
    {
        using var town = Town.Start(drifters: 2).Settled();
        town.Drifters[0].SetDuties((BuoySalvaging, Default));
        town.Drifters[1].SetDuties((Cooking, Highest), (BuoySalvaging, Lowest));
        town.Queue(Work.Kind(Cooking));
        town.Patch("net_tangle", (50, 0));
        town.Patch("net_tangle", (-50, 0));
        var first = town.Mark((50, 0))!;
        town.RunUntil(() => first.Project!.Assignments.Count > 0);
        var second = town.Mark((-50, 0))!;
        town.Run(7);
        Assert.Equal("\n<b>Another buoy:</b> Those who take this work are there first, and come here afterwards.",
            second.DescribeAlerts());

        Selector.Select(second.GetInChildren<SelectionLink>()!);
        town.Run(0.3f);
        Assert.Equal(["Another buoy: They are there first"], LinesOfBuoy());

        var work = second.Project!;
        second.Remove();
        Assert.Empty(work.ReturnTopics(ProjectSettings.Instance.WorkersElsewhereAlert));
    }

    [Theory]
    [InlineData(8, 3)]
    [InlineData(14, 0)]
    public void A_site_at_the_side_or_end_of_an_unfinished_walkway_promises_nobody_before_that_is_finished(float x, float z)
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 10").Settled();
        var walkway = town.Walkway(town.Heart, (5, 0), (11, 0));
        var site = town.Place("crate_stack", (x, z));
        town.Run(1);
        Assert.EndsWith("a deck or walkway beside it must be finished first.", Tell(site));
        walkway.Buildable.FinishBuilding();
        Assert.DoesNotContain("walkway", Tell(site));
    }

    static string Tell(Buildable building) => TextManager.ReplaceVariables(building.Status!.Summary.Text, building);

    static IEnumerable<string> LinesOfBuoy() => Scenes.FindFirst<MarkerPanel>()!.GetInChildren<ProjectMalfunctionPanel>()!
        .GetAllInChildren<Label>().Select(line => line.PlainText);
}
