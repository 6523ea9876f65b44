/*
 * Tests what a community keeps and shares out: its place among the others, its finds, standing
 * orders, projects, reserved items and perches. Most tests start a small town, call the community
 * directly or through a key press, and read the result from the community, the log or the events.
 * Two of them go through a save and a load to tell apart what was stored and what was changed
 * later. The test of the weight text needs no town at all.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class CommunityTests
{
    [Fact]
    public void The_seven_communities_come_back_in_their_order_and_finds_are_not_made_twice()
    {
        using var town = Town.Start(drifters: 2, stock: "rope 1");
        town.Community.AddFoundItem(Town.Kind("glass"));
        town.Save();
        // ToList reads the values now. A lazy query would be read only in the assertion, after the
        // load.
        var before = Community.Communities.Select(community => (community.Name, community.CommunityType)).ToList();
        town.SaveAndLoad();

        Assert.Equal(before, Community.Communities.Select(community => (community.Name, community.CommunityType)));
        // Counted from 0, the town's own community is the sixth of the seven and the abandoned one
        // the last.
        Assert.Equal((5, 6),
            (Community.ReturnCommunityIndex(town.Community), Community.ReturnCommunityIndex(Community.AbandonedCommunity)));
        // Listening starts after the load, so only new finds count. Glass was found before the
        // save, which leaves tar as the single event.
        var found = town.Listen(GameEventType.NewItemDiscovered);
        town.Give("glass 1, tar 2");
        Assert.Single(found);
    }

    [Fact]
    public void A_save_keeps_the_standing_orders_of_the_moment_at_which_it_was_made()
    {
        using var town = Town.Start(drifters: 1);
        var orders = GameManager.AgentManager!.AssignmentPriorityTemplates;
        orders[AssignmentType.Cooking] = AssignmentPriority.Highest;
        // The record is built between these two calls, which mark the beginning and the end of a
        // save.
        PersistenceLifeCycle.OnPrePersistenceAction(PersistenceState.Saving);
        var record = new CommunityPersistentData(Community.AbandonedCommunity!);
        PersistenceLifeCycle.OnPostPersistenceAction();
        town.SaveAndLoad();
        // This changes the dictionary fetched before the load. As both assertions still expect
        // Highest, neither the record nor the manager's present orders may share it.
        orders[AssignmentType.Cooking] = AssignmentPriority.None;

        Assert.Equal(AssignmentPriority.Highest, record.AssignmentPriorityTemplates![AssignmentType.Cooking]);
        Assert.Equal(AssignmentPriority.Highest, GameManager.AgentManager!.AssignmentPriorityTemplates[AssignmentType.Cooking]);
    }

    [Fact]
    public void Tab_goes_round_the_drifters_and_does_nothing_where_none_live()
    {
        using var town = Town.Start(drifters: 3).Settled();
        // With three drifters the choice goes down from the last, 2, 1, 0, and then wraps round to
        // 2.
        Assert.Equal([2, 1, 0, 2], Enumerable.Range(0, 4).Select(_ => PressTab()));
        Community.AbandonedCommunity!.CycleAgents(forward: true);

        int PressTab()
        {
            town.Game.Tap(Key.Tab);
            town.Game.Step();
            return town.Drifters.FindIndex(drifter => Selector.ReturnIsSelected(drifter.SceneObject));
        }
    }

    [Fact]
    public void Global_work_is_queued_only_once()
    {
        using var town = Town.Start(drifters: 1);
        town.Community.QueueGlobalProjects(ProjectSettings.Instance);
        Assert.All(ProjectSettings.Instance.GlobalProjects,
            global => Assert.Single(town.Community.Projects, project => project.Properties == global));
        // Unlike the repeated call above, a single duplicate is refused with false and leaves one
        // entry in the log.
        Assert.False(town.Community.QueueProject(new(ProjectSettings.Instance.GlobalHaulingProperties, town.Heart.SceneObject)));
        Assert.Single(town.TakeLog());
    }

    [Fact]
    public void An_item_reserved_for_nobody_is_freed_and_one_that_a_site_waits_for_is_not()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 6, rope 1");
        town.Place("crate_stack", Work.East);
        // The reservation is made by hand, with no project behind it, which is what makes the rope
        // count as stuck.
        town.Heart.Inventory.ReturnItem(Town.Kind("rope"))!.Reserve();
        town.Community.UnreserveStuckItems(town.Heart.Inventory, SubInventoryType.Storage);
        Assert.Contains("appears to be stuck", Assert.Single(town.TakeLog()).Message, StringComparison.Ordinal);
        // The freed rope gives the 1, while the driftwood stays reserved for the site.
        Assert.Equal(1, town.Heart.Inventory.ReturnCount(SubInventoryType.Storage));
    }

    /// <summary>
    /// The total is the sum of the first two numbers, 12 + 30 = 42, and the third is the capacity.
    /// </summary>
    [Fact]
    public void The_weight_text_takes_its_placeholders_in_any_case() =>
        Assert.Equal("42/100", Community.ReplaceWeightVariables("%totalweight%/%TotalWeightCapacity%", 12, 30, 100));

    [Fact]
    public void A_gull_flies_to_the_very_perch_that_it_lands_on_also_on_a_turned_roof()
    {
        using var town = Town.Start(drifters: 1);
        var roof = new SceneObject("Roof").Transform;
        roof.SetLocalPose(new(10, 2, 0), Angles.FromEuler(0, 90, 0));
        // With the quarter turn and this scale, the second perch lies two units from the roof's
        // origin and no longer along X. An aim that left out either would miss it.
        roof.LocalScale = new(2);
        var perches = new ReservableAttachableSlots { Parent = roof, TransformData = [new(), new() { Position = new(1, 0, 0) }] };
        var (first, second) = (new SceneObject("First").Transform, new SceneObject("Second").Transform);

        Assert.True(perches.Reserve(first, out int _));
        Assert.True(perches.Reserve(second, out Vector3 aim));
        Assert.False(perches.AreSlotsAvailable());
        // This frees the first perch before the second bird lands. It must still take perch 1,
        // which it reserved, and not the one that is free now.
        perches.Detach(first, null);
        Assert.True(perches.Attach(second));
        Assert.True(aim.Near(second.Position));
        Assert.Equal(1, perches.IndexOf(second));

        perches.Detach(second, null);
        Assert.True(perches.IsEmpty());
    }
}
