/*
 * Follows research from the points that pay for it to the node it unlocks, through changes of
 * mind, closing stations, and saving and loading. Start builds a small town with one research
 * station and an exact number of points, and the tests then choose a node and wait for progress. A
 * point spent counts in the community's research, while work towards the next point is kept by the
 * station; many tests turn on that difference. Both are looked up afresh on each use, so they can
 * still be used after a load.
 */
using WrackleGame;
using static WrackleGame.GameEventType;

namespace Wrackle.Tests;

public class ResearchTests
{
    static CommunityResearch Research => Community.PlayerCommunity!.Research;

    static TechTreeNode Node(string id) => Assets.Get<TechTreeNode>(id);

    static ResearchStation Station(Town town) => town.Buildings("research_station")[0].Get<ResearchStation>()!;

    /// <summary>A town with one loft that knows its stores, so that tar burning, of cost 3, is open to it.</summary>
    static Town Start(int points, int drifters = 1)
    {
        var town = Town.Start(drifters, researched: false).Aboard();
        town.Drifters.ForEach(drifter => drifter.Plain());
        town.Place("research_station", at: (8, 0), finished: true);
        Node("stores").Unlock();
        // Adds the difference to what is already there, so the count ends at the number asked for;
        // if 2 were held and 0 wanted, it would add minus 2.
        Research.AddResearchPoints(points - Research.ResearchPoints);
        return town;
    }

    [Fact]
    public void A_loft_asks_what_to_research_whenever_there_are_points_and_nothing_is_chosen()
    {
        using var town = Start(points: 0);
        var alerts = BuildableSettings.Current;
        void Shows(PlaceableAlertProperties status)
        {
            // Gives the station time to bring its status up to date before it is compared.
            town.Run(1.1f);
            Assert.Equal(status.Name, Station(town).Buildable.Status!.Name);
        }
        Shows(alerts.StatusIdleProperties);
        Research.AddResearchPoints(3);
        Shows(alerts.StatusResearchAwaitedProperties);
        // The game stands still while the node is chosen. Otherwise the drifter could be at work
        // before the status of waiting for one had been read.
        GameSpeedManager.ToggleGameSpeedZero();
        Research.StartResearch(Node("tar_burning"));
        Shows(alerts.StatusWaitingForProducerProperties);
        GameSpeedManager.ToggleGameSpeedZero();
        town.RunUntil(() => Station(town).IsResearching);
        Shows(alerts.StatusWorkingProperties);
        town.RunUntil(() => Node("tar_burning").IsUnlocked());
        Research.AddResearchPoints(1);
        Shows(alerts.StatusResearchAwaitedProperties);
    }

    [Fact]
    public void A_node_of_cost_3_takes_three_points_and_three_units_of_work_and_its_building_can_be_picked_at_once()
    {
        using var town = Start(points: 5);
        var kiln = Town.Definition("tar_kiln");
        Assert.False(kiln.IsToggleEnabled);
        Research.StartResearch(Node("tar_burning"));
        town.RunUntil(() => Station(town).IsResearching);
        var (began, speed) =
            (Clock.Now, town.Drifters[0].Attributes.ReturnAttributeModifier(DrifterAttributes.AttributeType.Research));
        // Listening begins only after the second point, so just the events of the third and last
        // are heard, and their order can be compared in full.
        town.RunUntil(() => Research.CurrentProgress, reaches: 2);
        var heard = town.Listen(ResearchPointsUpdated, ResearchProgressPointsUpdated, UnlockableUnlocked, ResearchFinished);

        town.RunUntil(() => kiln.IsToggleEnabled);
        // Time multiplied by the drifter's research speed gives the work done. Three units of
        // about 15 make 45, and the range leaves 3 on either side.
        Assert.InRange((Clock.Now - began) * speed, 42, 48);
        Assert.Equal([ResearchPointsUpdated, ResearchProgressPointsUpdated, UnlockableUnlocked, ResearchFinished], heard);
        // Three of the five points are spent, and a finished node leaves no entry of progress
        // behind.
        Assert.Equal((2, 0), (Research.ResearchPoints, Research.ResearchProgresses.Count));

        town.RunUntil(() => Research.ResearchProject is null, 10);
        town.SaveAndLoad();
        var notice = town.Notices().Select(line => line.ObjectOfInterest).OfType<ResearchObjectOfInterest>().Single();
        Assert.Equal("<b>Tar burning</b>", notice.NotificationReplaceVariables("%research%"));
        Assert.True(kiln.IsToggleEnabled);
    }

    [Fact]
    public void The_research_button_has_a_dot_from_the_end_of_a_research_until_the_player_opens_the_tech_tree()
    {
        // Inactive objects are searched too, because the bar that holds the button is hidden while
        // the chart is open.
        static bool HasDot() =>
            Scenes.FindAll<ResearchAlert>(includeInactive: true).Single().SceneObject.Find("Alert")!.ActiveSelf;
        using var town = Start(points: 3);
        // Its bar is hidden then.
        town.OpenChart();
        Research.StartResearch(Node("tar_burning"));
        Assert.False(HasDot());
        Research.FinishResearch();
        town.CloseChart();
        Assert.True(HasDot());
        GameManager.UIManager!.DisplayPanel(PanelID.TechTreePanel);
        town.Run(0.1f);
        Assert.False(HasDot());
    }

    [Fact]
    public void Changing_to_another_node_keeps_the_points_spent_but_not_the_work_towards_the_next()
    {
        using var town = Start(points: 1);
        Research.StartResearch(Node("tar_burning"));
        town.RunUntil(() => Research.CurrentProgress, reaches: 1);
        Research.AddResearchPoints(1);
        // One point is already spent, and the work towards the second is under way; the change of
        // node must treat these two differently.
        town.RunUntil(() => Station(town).Progress > 5);
        var heard = town.Listen(ResearchStarted, ResearchCancelled);

        Research.StartResearch(Node("dew_nets"));
        // Choosing the same node again has to do nothing, which is why only one cancellation and
        // one start are heard.
        Research.StartResearch(Node("dew_nets"));
        Assert.Equal((0, false), (Station(town).Progress, Station(town).ReservingAgent.Exists()));
        Assert.Equal([ResearchCancelled, ResearchStarted], heard);

        Research.StartResearch(Node("tar_burning"));
        Assert.Equal(1, Research.CurrentProgress);
        // No point was spent on the dew nets, so leaving them keeps no entry for them.
        Assert.False(Research.TryResearchGetProgress(Node("dew_nets"), out _));
        town.RunUntil(() => Research.CurrentProgress, reaches: 2);
        Assert.Single(town.Community.Projects, project => project.Properties == ProjectSettings.Instance.ResearchProject);
    }

    /// <summary>
    /// With 0 or 1 point the points set the bound. With 9, tar burning takes three researchers, as
    /// many as it costs, and the dew nets only two, though three stations and four drifters are
    /// there.
    /// </summary>
    [Theory]
    [InlineData(0, "tar_burning", 0)]
    [InlineData(1, "tar_burning", 1)]
    [InlineData(9, "dew_nets", 2)]
    [InlineData(9, "tar_burning", 3)]
    public void No_more_drifters_go_to_research_than_there_are_points_to_spend(int points, string node, int researchers)
    {
        using var town = Start(points, drifters: 4);
        town.Place("research_station", at: (-8, 0), finished: true);
        town.Place("research_station", at: (0, -7), finished: true);
        Research.StartResearch(Node(node));
        town.Run(12);
        Assert.Equal(researchers, Research.GetActiveResearchStationCount());
    }

    /// <summary>
    /// The rows close the station by the hour, by its switch and by its salvage; the researcher has
    /// to let go of it in all three cases.
    /// </summary>
    [Theory]
    [InlineData("night")]
    [InlineData("switch")]
    [InlineData("salvage")]
    public void A_researcher_leaves_a_station_that_closes_and_the_work_done_stays(string reason)
    {
        using var town = Start(points: 3);
        var station = Station(town);
        Research.StartResearch(Node("tar_burning"));
        town.RunUntil(() => station.Progress > 5);

        if (reason == "night") GameManager.TimeManager!.CurrentDay!.SetPercentualTime(0.7f);
        else if (reason == "switch") station.Buildable.Deactivate();
        else station.Buildable.Salvage();
        town.Run(3);

        Assert.Equal((false, false), (station.IsResearching, station.ReservingAgent.Exists()));
        // The work stood just above 5 when the station closed, so a value under 6 after the wait
        // shows that it was neither lost nor continued.
        Assert.InRange(station.Progress, 5, 6);
        if (reason == "salvage") town.RunUntil(() => Research.ResearchStations.Count, reaches: 0, 200);
    }

    [Fact]
    public void Research_goes_on_after_loading_and_loading_earns_no_points()
    {
        using var town = Start(points: 4);
        // Gives the drifter levels without paying points for them, so that points paid out for
        // those levels on loading would show in the count below.
        town.Drifters[0].Attributes.AddLevel(3, addResearchPoints: false, addSpendablePoints: false, sendNotification: false);
        Research.StartResearch(Node("dew_nets"));
        town.RunUntil(() => Research.CurrentProgress, reaches: 1);
        Research.StartResearch(Node("tar_burning"));
        town.RunUntil(() => Research.CurrentProgress == 1 && Station(town).Progress > 6);

        town.SaveAndLoad();
        // Of four points, one went to the dew nets and one to tar burning, which leaves two and a
        // progress of one on the node in work.
        Assert.Equal((2, 1), (Research.ResearchPoints, Research.CurrentProgress));
        Assert.InRange(Station(town).Progress, 6, 7);
        Assert.True(Research.TryResearchGetProgress(Node("dew_nets"), out var kept) && kept == 1);
        Assert.Single(town.Community.Projects, project => project.Properties == ProjectSettings.Instance.ResearchProject);
        town.RunUntil(Node("tar_burning").IsUnlocked, 40);
    }

    [Fact]
    public void Experience_towards_the_next_point_outlasts_a_save()
    {
        using var town = Start(points: 0, drifters: 0);
        var point = Assets.Get<ExpertiseProperties>("expertise").ReturnCommunityLevelRequirement(0);
        ExpertiseManager.Instance!.IncreaseCommunityExperience(1.7f * point);
        town.SaveAndLoad();
        Assert.Equal(0.7f, ExpertiseManager.ResearchPointProgress, 0.01f);
        // The first 1.7 requirements give one point and leave 0.7. Another 0.31 makes 1.01, a
        // little over what is needed, so rounding cannot hold back the second point.
        ExpertiseManager.Instance!.IncreaseCommunityExperience(0.31f * point);
        Assert.Equal(2, Research.ResearchPoints);
    }

    [Fact]
    public void Points_spent_on_a_node_that_a_later_version_lacks_come_back()
    {
        using var town = Start(points: 5, drifters: 0);
        Research.StartResearch(Node("tar_burning"));
        Research.ResearchPoint();
        Research.ResearchPoint();
        // Saved while the node is still in the tree and two of the five points are spent on it.
        // The node is then taken out, so loading meets an entry it cannot place and has to give
        // the two back.
        var save = town.Save();
        var tree = GameSettings.Instance!.TechTree;
        Town.Override(tree, "_nodes", tree.Nodes.Where(node => node != Node("tar_burning")).ToList());

        town.Load(save);
        Assert.Equal((5, false), (Research.ResearchPoints, Research.IsResearching()));
        Assert.Contains("Unable to restore research entry", $"{town.TakeLog().Single()}");

        Research.StartResearch(Node("dew_nets"));
        // A project left over from the lost node would be a second one here.
        Assert.Single(town.Community.Projects, project => project.Properties == ProjectSettings.Instance.ResearchProject);
    }
}
