using WrackleGame;

namespace Wrackle.Tests;

public sealed class ObjectiveTests
{
    /// <summary>A town with the quest "job" of that one objective, not yet started.</summary>
    static Town Start(string objective, string variables = "", int drifters = 1, bool researched = true) =>
        Town.Start(drifters, researched: researched, content: $$"""
            DialogueTreeProperties quiet: { script: { aside: [Nothing to add.] } }
            AgentProfile nell: { name: Nell, properties: drifter }
            QuestProperties job:
              dialogueTree: quiet
              variables: [{{variables}}]
              objectives: { groups: [[0]], list: [{ kind: {{objective}} }] }
            """);

    static bool IsDone => Town.FindQuest("job")!.IsCompleted;

    static void Make(GameEventType how, string item) => ItemEvent.Dispatch(how, new Item(Town.Kind(item)));

    static void Do(Town town, string deed)
    {
        var words = deed.Split(' ');
        switch (words[0])
        {
            case "build": town.Place(words[1], (8 * town.Community.Buildables.Count, 0), finished: true); break;
            case "select": Selector.Select(
                town.Place(words[1], (0, 8), finished: true).SceneObject, ObjectType.Buildable, false); break;
            case "pick": BuildableEvent.Dispatch(GameEventType.BuildableSelectedInBuildMenu, Town.Definition(words[1])); break;
            case "plant": new DecorationEvent(GameEventType.DecorationBuilt, null, Assets.Get<DecorationProperties>(words[1]))
                .Dispatch(); break;
            case "make": Make(GameEventType.ProducerItemProduced, words[1]); break;
            case "grow": Make(GameEventType.ItemFarmed, words[1]); break;
            case "order": ItemEvent.Dispatch(GameEventType.ProducerItemQueued, Town.Kind(words[1])); break;
            case "store": town.Give($"{words[1]} 1"); break;
            case "fit": BuildableEvent.Dispatch(
                GameEventType.ModuleActivated, town.Heart, Assets.Get<ModuleProperties>(words[1])); break;
            case "overlay": Overlays.OverlayType = Enum.Parse<Overlays.Type>(words[1]); break;
            case "open": GameManager.UIManager!.DisplayPanel(Enum.Parse<PanelID>(words[1])); break;
            case "turn": CameraGameEvent.DispatchManualRotation(int.Parse(words[1], null)); break;
            case "priority": ProductionRecipeEvent.DispatchPriorityChange(int.Parse(words[1], null)); break;
            case "press": town.Game.Tap(Enum.Parse<Key>(words[1])); break;
            case "research": GameSettings.Instance!.TechTree.Nodes.First(
                node => node.Unlockables.Contains(Town.Definition(words[1]))).Unlock();
                GameEvent.Dispatch(GameEventType.ResearchFinished); break;
            default: Assert.Fail(deed); break;
        }
        town.Run(0.2f);
    }

    [Theory]
    [InlineData("BuildObjective, buildable: shelter, amount: 3", "build shelter", "build kitchen", "build shelter")]
    [InlineData("BuildObjective, buildable: shelter, amount: 2, amountInitialization: Zero",
        "build shelter", "build kitchen", "build shelter")]
    [InlineData("BuildDecorationObjective, decoration: potato_plant, amount: 2", "plant potato_plant",
        "plant herb_bed", "plant potato_plant")]
    [InlineData("ProduceObjective, itemProperties: potato, amount: 2, initialProducedAmount: Zero",
        "grow potato", "make rope", "make potato")]
    [InlineData("ProduceObjective, mode: ItemType, itemType: food, amount: 2", "make chowder", "make rope", "make mussel_pot")]
    [InlineData("ItemObtainedObjective, itemProperties: rope, amount: 2, countMode: Count", "make rope",
        "store rope", "make rope")]
    [InlineData("ItemObtainedObjective, itemProperties: rope, amount: 2", "make rope", "make tar", "make rope")]
    [InlineData("InitiateProductionObjective, itemProperties: rope, amount: 2", "order rope", "make rope", "order rope")]
    [InlineData("ItemInInventoryObjective, itemProperties: rope, amount: 2", "store rope", "make rope", "store rope")]
    public void A_count_goes_up_by_the_right_deeds_only_and_outlasts_a_load(string objective,
        string first, string other, string last)
    {
        using var town = Start(objective);
        Do(town, "build shelter");
        town.Begin("job");
        Do(town, first);
        Do(town, other);
        var line = Assert.Single(town.Card);
        Assert.Matches(@"\((1/2|2/3)\)$", line);

        town.SaveAndLoad();
        town.Run(0.2f);
        Assert.Equal([line], town.Card);
        Do(town, last);
        Assert.True(IsDone);
    }

    [Fact]
    public void What_somebody_is_about_to_fetch_is_still_in_the_stores()
    {
        using var town = Start("ItemInInventoryObjective, itemProperties: rope, amount: 5");
        town.Give("rope 3");
        town.Begin("job");
        foreach (var promised in new[] { 1, 3 })
        {
            Assert.True(town.Community.Inventory.TryReserveItems(Town.Kind("rope"), promised, out var rope));
            town.Run(0.2f);
            Assert.EndsWith("(3/5)", Assert.Single(town.Card));
            rope.ForEach(item => item.CancelReservation());
        }
    }

    // Neither can look at the town to make up for news that it has missed.
    [Theory]
    [InlineData("BuildObjective, buildable: shelter, amountInitialization: Zero")]
    [InlineData("GameEventObjective, gameEventType: BuildableBuilt")]
    public void A_building_saved_with_its_last_plank_in_the_builders_hands_counts_after_the_load(string objective)
    {
        using var town = Start(objective);
        town.Begin("job");
        town.Give("driftwood 6, rope 2");
        var site = town.Place("shelter", (8, 0));
        town.RunUntil(() => site.BuildPhase == BuildPhase.Build
            && !site.Inventory.HasItems(SubInventoryType.Resources, includeReserved: false));

        town.SaveAndLoad();
        Assert.Equal(BuildPhase.Finished, Assert.Single(town.Buildings("shelter")).BuildPhase);
        Assert.True(IsDone);
    }

    [Theory]
    [InlineData("BuildObjective, buildable: house, requiredBuildAction: SelectInBuildMenu", "pick shelter", "pick house")]
    [InlineData("ActivateModuleObjective, module: topsail", "fit flywheel", "fit topsail")]
    [InlineData("ActivateOverlayObjective, overlay: Weight", "overlay Beauty", "overlay Weight")]
    [InlineData("OpenClosePanelObjective, panelID: TechTreePanel", "open BuildableCreation", "open TechTreePanel")]
    [InlineData("SelectBuildableObjective, specificBuildable: kitchen", "build kitchen", "select kitchen")]
    [InlineData("RotateCameraObjective", "turn -30", "turn 20")]
    [InlineData("ResetCameraObjective", "press End", "press Home")]
    [InlineData("GameSpeedObjective, gameSpeed: Two, comparisonType: GreaterThan", "press Digit2", "press Digit3")]
    [InlineData("ChangeProducerPriorityObjective, priority: 3, comparisonType: LessThan", "priority 3", "priority 2")]
    [InlineData("ResearchObjective, buildingToUnlock: forge", "research house", "research forge")]
    [InlineData("ORObjective, objectives: [{ kind: HomeObjective, amount: 9 }, { kind: BuildObjective, buildable: forge }]",
        "build house", "build forge")]
    [InlineData("ANDObjective, objectives: [{ kind: BuildObjective, buildable: forge }, { kind: "
        + "ActivateOverlayObjective, overlay: Weight }]", "build forge", "overlay Weight")]
    public void A_near_miss_leaves_it_open_and_the_deed_ends_it(string objective, string miss, string deed)
    {
        using var town = Start(objective, researched: false);
        town.Begin("job");
        Do(town, miss);
        Assert.False(IsDone || Town.FindQuest("job")!.Objectives!.IsCompleted());
        Do(town, deed);
        Assert.True(IsDone);
    }

    [Fact]
    public void A_line_with_several_tasks_tells_which_of_them_is_done()
    {
        using var town = Start(
            "ANDObjective, objectives: [{ kind: RotateCameraObjective }, { kind: BuildObjective, buildable: forge }]");
        var quest = town.Begin("job");
        Do(town, "turn 50");
        Assert.Equal("<color=good>Rotate Camera</color> and Build Forge", $"{quest.Objectives!.Objectives[0]}");
    }

    [Fact]
    public void A_drifter_who_moves_house_is_counted_once()
    {
        using var town = Start("HomeObjective, amount: 2");
        town.Begin("job");
        town.Place("shelter", (8, 0), finished: true);
        town.RunUntil(() => town.Drifters[0].ReservedHouse.Exists());
        AgentEvent.Dispatch(GameEventType.AgentHouseUpdated, town.Drifters[0]);
        Assert.Equal(["Build Homes (1/2)"], town.Card);
    }

    [Fact]
    public void A_house_that_is_being_taken_down_is_nobodys_home_until_that_is_called_off()
    {
        using var town = Start("HomeObjective, amount: 3", drifters: 2);
        town.Begin("job");
        var shelter = town.Place("shelter", (8, 0), finished: true);
        town.RunUntil(() => town.Drifters.TrueForAll(drifter => drifter.ReservedHouse.Exists()));
        Assert.Equal(["Build Homes (2/3)"], town.Card);
        shelter.Salvage();
        Assert.Equal(["Build Homes (0/3)"], town.Card);
        shelter.CancelDeconstruction();
        Assert.Equal(["Build Homes (2/3)"], town.Card);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_drifter_to_talk_to_is_marked_from_her_arrival_until_she_is_selected_or_the_quest_fails(bool isSelected)
    {
        using var town = Start("TalkObjective, actorToTalkTo: nell");
        town.Begin("job");
        GameManager.AgentManager!.SpawnStartingAgent(Assets.Get<AgentProfile>("nell").GetDescriptor());
        town.Run(0.2f);
        town.SaveAndLoad();
        town.Run(0.2f);
        Assert.Equal([false, true], town.Drifters.Select(drifter => drifter.HasActiveTalkObjective));

        Selector.Select(town.Drifters[0].SceneObject, ObjectType.Agent, false);
        Assert.False(IsDone);
        if (isSelected) Selector.Select(town.Drifters[1].SceneObject, ObjectType.Agent, false);
        else Town.FindQuest("job")!.SetFailed();
        Assert.Equal(isSelected, Town.FindQuest("job") is { IsCompleted: true });
        Assert.False(town.Drifters[1].HasActiveTalkObjective);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_building_is_remembered_through_a_load_for_the_objective_that_wants_it_cabled(bool stoodBefore)
    {
        using var town = Town.Start(drifters: 1, content: """
            QuestProperties job:
              dialogueTree: legwork
              variables: [{ id: 1, kind: BuildableVariable }]
              objectives:
                groups: [[0], [1]]
                list:
                  - { id: 0, kind: BuildObjective, buildable: treadwheel, setBuildableVariable: true, buildableVariable: 1 }
                  - { id: 1, kind: LinkEnergyConnectorObjective, buildableVariable: 1 }
            """);
        if (stoodBefore) town.Place("treadwheel", (8, 0), finished: true);
        town.Begin("job");
        town.Hear();
        if (!stoodBefore) town.Place("treadwheel", (8, 0), finished: true);
        town.SaveAndLoad();
        town.Run(0.2f);
        Assert.False(IsDone);
        Town.Cable(town.Heart, town.Buildings("treadwheel")[0]);
        Assert.True(IsDone);
    }

    [Fact]
    public void An_objective_that_is_watched_outside_a_quest_calls_back_once()
    {
        using var town = Town.Start(drifters: 0);
        var (objective, trigger, calls) = (new GameEventObjective(), new ObjectiveTrigger(), 0);
        Town.Override(objective, "_gameEventType", GameEventType.CameraReset);
        Town.Override(trigger, "_triggerCondition", objective);
        trigger.OnConditionMet = () => calls++;
        trigger.Initialize();
        town.Run(0.2f);
        Assert.Equal(0, calls);
        for (var i = 0; i < 2; i++)
        {
            GameEvent.Dispatch(GameEventType.CameraReset);
            town.Run(0.2f);
        }
        Assert.Equal(1, calls);
    }
}
