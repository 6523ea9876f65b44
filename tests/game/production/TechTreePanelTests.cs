using System.Numerics;
using WrackleGame;
using static WrackleGame.TechTreePanelNode;

namespace Wrackle.Tests;

public class TechTreePanelTests
{
    static TechTreePanel Panel => Scenes.FindAll<TechTreePanel>().Single();
    static CommunityResearch Research => Community.PlayerCommunity!.Research;

    static TechTreePanelNode Card(string id) => Panel.Nodes.Single(card => card.Node.AssetName == id);

    static bool Reads(string text) => Scenes.FindAll<Label>().Exists(label => label.PlainText == text);

    static Town Open()
    {
        var town = Town.Start(drifters: 0, researched: false);
        town.Game.Tap(Key.T);
        town.Run(0.3f);
        return town;
    }

    [Fact]
    public void The_button_starts_and_stops_the_chosen_node_and_finishing_it_opens_the_next()
    {
        using var town = Open();
        town.Game.Click(Card("tar_burning"));
        town.Game.Click("Research this");
        Assert.True(Reads("First research Stores") && !Research.IsResearching());
        town.Game.Click(Card("stores"));
        town.Game.Click("Research this");
        Assert.False(Research.IsResearching());
        Assert.Equal(2, Scenes.FindAll<Label>().Count(line => line.PlainText == "Research needs a finished tinker's loft."));

        town.Place("research_station", at: (9, 0), finished: true);
        town.Run(0.6f);
        town.Game.Click("Research this");
        Assert.True(Research.IsCurrentResearch(Card("stores").Node));
        Panel.SelectNode(Card("angling"));
        Assert.True(Reads("This sets Stores aside until you choose it again. Its progress is kept."));
        Panel.SelectNode(Card("stores"));
        Assert.False(Reads("This sets Stores aside until you choose it again. Its progress is kept."));
        town.Run(0.6f);
        town.Game.Click("Stop for now");
        Assert.False(Research.IsResearching());

        town.Run(0.6f);
        town.Game.Click("Research this");
        Research.FinishResearch();
        Assert.Equal((NodeStates.Researched, NodeStates.Researchable, NodeStates.Locked),
            (Card("stores").State, Card("tar_burning").State, Card("smithing").State));
        Assert.False(Reads("Research this") || Reads("Research needs a finished tinker's loft."));

        town.Game.Click(Panel.GetInChildren<Button>()!);
        town.Run(0.3f);
        Assert.False(WrackleInputManager.IsAtButtons);
    }

    [Fact]
    public void Points_are_not_to_spend_once_all_is_known()
    {
        using var town = Open();
        Assert.True(Reads("to spend"));
        foreach (var card in Panel.Nodes) card.Node.Unlock();
        Research.AddResearchPoints(1);
        Assert.True(Reads("Nothing left to research") && !Reads("to spend"));
        town.Game.Point(Scenes.FindAll<Label>().Single(label => label.PlainText == "Nothing left to research"));
        town.Run(2);
        Assert.False(Scenes.FindAll<Label>().Exists(label => label.PlainText.Contains("earns research points")));

        // The bulb in the bottom bar counts on no longer, after a load neither.
        town.SaveAndLoad();
        town.Run(0.5f);
        var gauge = Scenes.FindFirst<ResearchPointCounter>()!;
        Assert.DoesNotContain(gauge.GetAllInChildren<Label>(), label => label.PlainText != "");
        Assert.EndsWith("There is nothing left to research.", TooltipPanel.FormatTooltip(gauge.Get<Tooltip>()));
    }

    [Fact]
    public void Points_are_not_to_spend_on_what_only_the_story_brings()
    {
        using var town = Town.Start(drifters: 0, researched: false, world: "classic_world");
        town.Game.Tap(Key.T);
        town.Run(0.3f);
        Assert.True(Reads("to spend"));
        foreach (var card in Panel.Nodes)
            if (!card.Node.IsOutOfReach()) card.Node.Unlock();
        Research.AddResearchPoints(1);
        Assert.True(Reads("Nothing left to research") && !Reads("to spend"));
    }

    [Theory]
    [InlineData("classic_world")]
    [InlineData("story_world")]
    public void The_tree_marks_from_the_start_what_this_town_can_never_have(string world)
    {
        using var town = Town.Start(drifters: 1, researched: false, world: world);
        foreach (var skill in DrifterAttributes.ReturnAttributeTypes().Skip(1))
            town.Drifters[0].Attributes.SetExpertise(skill, 9);
        town.Game.Tap(Key.T);
        town.Run(0.3f);
        var marked = Panel.Nodes.Where(card => card.SceneObject.Find("OutOfReach")!.ActiveSelf).ToList();
        if (world == "story_world")
        {
            Assert.Empty(marked);
            return;
        }
        while (Panel.Nodes.FirstOrDefault(card => card.Node.IsResearchable()) is { } next) next.Node.Unlock();
        Assert.Equal(Panel.Nodes.Where(card => !card.Node.IsUnlocked()), marked);
    }

    [Fact]
    public void A_research_that_was_stopped_part_of_the_way_still_shows_how_far_it_came()
    {
        using var town = Open();
        var stores = Card("stores");
        town.Game.Click(stores);
        var info = Scenes.FindFirst<TechTreePanelInfo>()!;
        Assert.Empty(info.GetAllInChildren<ImageSegmentBar>());
        Research.StartResearch(stores.Node);
        Research.AddResearchPoints(1);
        Research.ResearchPoint();
        Research.CancelResearch();
        Assert.Single(info.GetAllInChildren<ImageSegmentBar>());
    }

    [Fact]
    public void A_loft_that_is_switched_off_is_named_before_the_night_and_the_lack_of_points()
    {
        using var town = Open();
        var loft = town.Place("research_station", at: (9, 0), finished: true);
        Panel.SelectNode(Card("stores"));
        Research.StartResearch(Card("stores").Node);
        town.SkipToNight();
        town.Run(0.2f);
        Assert.True(Reads("Waiting for research points. All work earns them."));
        Research.AddResearchPoints(1);
        town.Run(0.2f);
        Assert.True(Reads("Research goes on in the morning."));
        loft.Deactivate();
        town.Run(0.2f);
        Assert.True(Reads("The tinker's loft is switched off."));
    }

    [Fact]
    public void Beside_another_idea_stands_what_is_being_researched_and_not_what_that_waits_for()
    {
        using var town = Open();
        town.Place("research_station", at: (9, 0), finished: true);
        Research.StartResearch(Card("stores").Node);
        foreach (var (id, text) in new[]
        {
            ("smithing", "The town is researching Stores."),
            ("stores", "Waiting for research points. All work earns them."),
        })
        {
            Panel.SelectNode(Card(id));
            town.Run(0.1f);
            Assert.True(Reads(text), id);
        }
    }

    [Fact]
    public void Research_says_whether_nobody_has_the_duty_or_nobody_has_come_yet()
    {
        using var town = Town.Start(drifters: 1, researched: false);
        town.Place("research_station", at: (30, 0), finished: true);
        Research.AddResearchPoints(1);
        town.Drifters[0].SetDuties((AssignmentType.Cooking, AssignmentPriority.Default));
        town.Game.Tap(Key.T);
        Panel.SelectNode(Card("stores"));
        Research.StartResearch(Card("stores").Node);
        town.Run(0.3f);
        Assert.True(Reads("Waiting for a drifter with the duty Research: see Duties."));
        town.Queue(Work.Kind());
        town.Drifters[0].SetDuties((AssignmentType.Crafting, AssignmentPriority.Highest),
            (AssignmentType.Researching, AssignmentPriority.Default));
        town.Run(1.1f);
        Assert.True(Reads("Waiting for a researcher."));
    }

    [Fact]
    public void The_tree_opens_on_the_way_to_what_the_pinned_quest_asks_for_and_marks_all_that_quests_wait_for()
    {
        using var town = Town.Start(drifters: 1, researched: false, content: """
            DialogueTreeProperties quiet: { script: { aside: [Nothing to add.] } }
            QuestProperties smithy:
              dialogueTree: quiet
              questTitle: Quest_AskALocal
              objectives:
                groups: [[0, 1], [2]]
                list:
                  - { id: 0, kind: BuildObjective, buildable: forge }
                  - { id: 1, kind: BuildObjective, buildable: kitchen }
                  - { id: 2, kind: BuildObjective, buildable: radio_station }
            QuestProperties errand:
              dialogueTree: quiet
              objectives: { groups: [[0]], list: [{ kind: ResearchObjective, buildingToUnlock: mooring_point }] }
            """);
        town.Begin("smithy").StartTracking();
        town.Begin("errand");
        string Marked() =>
            string.Join(" ", Panel.Nodes.Where(card => card.Quest is not null).Select(card => card.Node.AssetName).Order());
        town.Game.Tap(Key.T);
        town.Run(0.3f);
        Assert.Equal(("stores", "moorings smithing stores tar_burning"),
            (Panel.SelectedNode!.Node.AssetName, Marked()));
        Assert.True(Reads("For the quest Ask a Local"));

        Card("stores").Node.Unlock();
        GameEventDispatcher.Dispatch(GameEventType.ResearchFinished);
        town.Game.Tap(Key.T);
        town.Game.Tap(Key.T);
        town.Run(0.3f);
        Assert.Equal(("tar_burning", "moorings smithing tar_burning"), (Panel.SelectedNode!.Node.AssetName, Marked()));
    }

    [Fact]
    public void An_unknown_node_gives_nothing_away_until_its_quest_is_done()
    {
        using var town = Open();
        Panel.SelectNode(Card("rocketry"));
        var hull = Assets.Get<ModuleProperties>("rocket_hull");
        bool ShowsHull() => Reads(hull.GetName()) || Scenes.FindAll<Image>().Exists(image => image.ShownSprite == hull.GetIcon());
        Assert.False(Reads("Rocketry") || ShowsHull() || Reads("Research this"));

        // What needs an unknown one says so, too.
        Panel.SelectNode(Panel.Nodes.First(card =>
            !card.Node.IsUnknown() && card.Node.Dependencies.Any(before => before.IsUnknown())));
        Assert.Contains(Scenes.FindAll<Label>(), label => label.PlainText.Contains("First research ??"));

        Town.CompleteQuest("first_signal");
        Assert.True(Reads("Rocketry") && ShowsHull());
        // The forge must start on its plating long before there is a raft to fit it to.
        Assert.Contains(
            Scenes.FindAll<TechTreePanelInfoUnlockable>().SelectMany(card => card.GetAllInChildren<InventoryPanelItemSlot>()),
            slot => slot.ItemProperties == hull.BaseCost[0].ItemProperties);
    }

    [Fact]
    public void The_wheel_keeps_the_point_under_the_pointer_still()
    {
        using var town = Open();
        var card = Card("smithing");
        town.Game.Point(card);
        var (place, scale) = (card.Transform.Position, card.Transform.Parent!.Parent!.LocalScale.X);
        for (var notch = 0; notch < 6; notch++)
        {
            Devices.Post(new MouseWheel(new(0, 1), WrackleInputManager.MousePosition));
            town.Run(0.1f);
            Assert.InRange(Vector3.Distance(place, card.Transform.Position), 0, 1);
        }
        Assert.Equal((true, 1), (scale < 1, card.Transform.Parent!.Parent!.LocalScale.X));
    }

    [Fact]
    public void The_card_that_a_gamepad_stands_on_stays_in_sight_when_somebody_talks_below_the_tree()
    {
        using var town = Town.Start(drifters: 1, researched: false, content: """
            DialogueTreeProperties remark: { staging: Lesson, script: { main: [Wind helps., Good.] } }
            """);
        town.Game.TakeGamepad();
        GameManager.UIManager!.DisplayPanel(PanelID.TechTreePanel);
        town.Run(1);
        var view = Panel.GetInChildren<ScrollView>()!.Viewport;
        var lowest = Panel.Nodes.Where(card => view.ScreenRect.Contains(card.RectTransform.ScreenRect.Center))
            .MinBy(card => card.Transform.Position.Y)!;
        lowest.Select();
        town.Run(1);
        town.Talk("remark");
        town.Run(1);
        Assert.True(view.ScreenRect.Contains(lowest.RectTransform.ScreenRect.Center));
    }

    [Fact]
    public void A_gamepad_walks_along_the_lines_and_reaches_every_node()
    {
        using var town = Open();
        town.Place("research_station", at: (9, 0), finished: true);
        void Tap(PadButton button) => town.Game.Tap(button, wait: 0.25f);
        town.Game.TakeGamepad();
        Card("stores").Select();
        Assert.Equal("Research this", Card("stores").SubmitHint.Text);
        Tap(PadButton.South);
        Assert.True(Research.IsCurrentResearch(Card("stores").Node));
        Assert.Equal("Stop for now", Card("stores").SubmitHint.Text);
        Tap(PadButton.Right);
        Assert.Equal(Card("tar_burning"), Panel.SelectedNode);
        Tap(PadButton.Left);
        Assert.Equal(Card("stores"), Panel.SelectedNode);

        List<TechTreePanelNode> reached = [Card("stores")];
        for (var i = 0; i < reached.Count; i++)
            foreach (var way in new[] { Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY })
            {
                reached[i].Select();
                reached[i].OnMove(new(way));
                reached.AddUnique(EventSystem.Current!.Selected!.Get<TechTreePanelNode>()!);
            }
        Assert.Empty(Panel.Nodes.Except(reached));
    }

    /// <summary>Says also where the cards at fault would fit.</summary>
    [Fact]
    public void Every_card_lies_within_the_scrolled_area_and_no_line_runs_behind_a_card_or_into_a_stranger()
    {
        if (FindFault(out var nodes) is not var (cards, fault)) return;
        Assert.Fail($"{fault}. {string.Join("; ", cards.Select(id => $"'{id}' would fit at {string.Join(", ", Places(id))}"))}");

        IEnumerable<string> Places(string id)
        {
            var column = nodes.First(node => node.AssetName == id).Dependencies
                .Select(before => before.Position.X + 1).DefaultIfEmpty(0).Max();
            return Enumerable.Range(0, 24).Select(i => new Vector2(column + i / 8, i % 8))
                .Where(place => nodes.All(node => !node.Position.Near(place)) && FindFault(out _, id, place) is null)
                .Select(place => $"{place.X} {place.Y}").DefaultIfEmpty("no place");
        }
    }

    /// <summary>What is wrong and the cards that could give way, with one card moved to another column and row.</summary>
    static (string[] Cards, string Fault)? FindFault(
        out IReadOnlyList<TechTreeNode> nodes, string? moved = null, Vector2 place = default)
    {
        using var town = Town.Start(drifters: 0, researched: false);
        nodes = Assets.Get<TechTree>("research").Nodes;
        if (moved is not null) Assets.Get<TechTreeNode>(moved).Position = place;
        town.Game.Tap(Key.T);
        town.Run(0.3f);
        Rect Area(TechTreePanelNode card) => card.RectTransform.Rect.Move(card.RectTransform.AnchoredPosition);
        var whole = new Rect(Vector2.Zero, ((RectTransform)Card("stores").Transform.Parent!).Size).Grow(1);
        if (Panel.Nodes.FirstOrDefault(card => !whole.Contains(Area(card).Min) || !whole.Contains(Area(card).Max)) is { } outside)
            return ([outside.Node.AssetName], $"'{outside.Node.AssetName}' lies outside");

        var runs = Panel.Edges
            .SelectMany(edge => edge.Points.Zip(edge.Points.Skip(1), (from, to) => (Edge: edge, Area: Rect.Between(from, to))))
            .Where(run => run.Area.Width > Card("stores").Gap + 1)
            .Select(run => (run.Edge, Area: new Rect(run.Area.Min + new Vector2(40, -1), run.Area.Size + new Vector2(-80, 2))))
            .ToList();
        foreach (var (edge, area) in runs)
        {
            var (start, end) = (edge.StartNode.Node.AssetName, edge.EndNode.Node.AssetName);
            if (Panel.Nodes.FirstOrDefault(card => Area(card).Overlaps(area)).OrNull()?.Node.AssetName is { } card)
                return ([card, end], $"The line from {start} to {end} runs behind {card}");
            if (runs.Exists(other => other.Area.Overlaps(area)
                && other.Edge.StartNode != edge.StartNode && other.Edge.EndNode != edge.EndNode))
                return ([end], $"The line from {start} to {end} joins a stranger");
        }
        return null;
    }
}
