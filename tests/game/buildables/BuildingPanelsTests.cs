using WrackleGame;

namespace Wrackle.Tests;

public sealed class BuildingPanelsTests
{
    const string Shed = """
        BuildableProperties test_shed:
          { fallbackName: Shed, category: stores, width: 2, depth: 2, requiredResources: [driftwood 2], prefab: test_shed,
            upgrade: crate_stack, showActivationElement: true }
        Template test_shed: { base: building, Buildable: { properties: test_shed } }
        """;

    static T Shown<T>(string name) where T : Component => Scenes.FindAll<T>().Single(found => found.Name == name);

    static void Press(Town town, string name)
    {
        town.Game.Click(Shown<Selectable>(name));
        town.Run(0.4f);
    }

    static void Select(Town town, Buildable building)
    {
        Selector.Select(building.GetInChildren<SelectionLink>()!);
        town.Run(0.4f);
    }

    static bool Reads(string text) => Scenes.FindAll<Label>().Exists(label => label.Text == text);

    [Fact]
    public void A_card_that_lacks_one_item_is_grey_says_so_and_becomes_usable_with_the_drawer_still_open()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 5");
        Press(town, "Build");
        Press(town, "stores");
        Press(town, "crate_stack");
        Assert.Equal((false, UIState.Normal), (Shown<BuildableToggle>("crate_stack").Interactable, UIManager.State));
        Assert.True(Reads("5/6"));

        town.Give("driftwood 1");
        town.Run(0.2f);
        Assert.True(Reads("6/6"));
        Press(town, "crate_stack");
        Assert.Equal((true, UIState.Building), (Shown<Toggle>("crate_stack").IsOn, UIManager.State));
    }

    [Fact]
    public void Only_the_card_whose_tool_is_in_hand_is_on()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 20");
        IEnumerable<string> On() => Scenes.FindAll<BuildableToggle>(includeInactive: true)
            .Where(card => card.Get<Toggle>()!.IsOn).Select(card => card.Name);
        Press(town, "Build");
        Press(town, "walkway");
        Press(town, "stores");
        Press(town, "crate_stack");
        Assert.Equal(["crate_stack"], On());
        Assert.Equal(UIState.Building, UIManager.State);

        GameManager.CursorManager!.Deactivate(cancelled: true);
        Assert.Empty(On());
        Assert.Equal(UIState.Normal, UIManager.State);
    }

    [Fact]
    public void The_decorate_button_and_a_card_come_with_the_first_unlocked_decoration()
    {
        using var town = Town.Start(drifters: 0, researched: false);
        town.Run(0.2f);
        Assert.False(Shown<Button>("Decorate").IsInteractable());
        var decoration = BuildableSettings.Current.Decorations[0];
        decoration.Unlock();
        town.Run(0.2f);
        Press(town, "Decorate");
        Assert.Equal([decoration],
            Scenes.FindAll<BuildableToggle>().Select(card => card.Placeable).OfType<DecorationProperties>());
    }

    [Fact]
    public void The_panel_follows_a_building_from_its_site_until_it_is_salvaged()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 6");
        var store = town.Place("crate_stack", at: (7, 0));
        Select(town, store);
        Assert.True(Reads("0/6"));
        town.Game.Click(Scenes.FindFirst<DrifterCounter>()!.GetAllInChildren<Toggle>()[1]);
        Assert.Equal(2, store.AssignmentLimit);

        town.RunUntil(() => !store.IsInConstruction());
        town.Run(0.2f);
        Assert.Empty(Scenes.FindAll<BuildPanel>());
        Press(town, "Rename");
        PopUpDialog.Instance!.AnswerInput("Pantry", true);
        town.Run(0.4f);
        Assert.True(Reads("Pantry"));

        Press(town, "Salvage");
        Assert.True(store.BuildPhase.IsBeingSalvaged());
        Press(town, "Salvage");
        town.RunUntil(() => !store.IsInConstruction());
        Press(town, "Salvage");
        town.RunUntil(() => !store.Exists());
        town.Run(0.4f);
        Assert.False(UIManager.HasOpenPanels);
    }

    [Fact]
    public void A_building_is_switched_off_upgraded_and_left_for_another_from_its_panel()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 4", content: Shed);
        var shed = town.Place("test_shed", at: (7, 0), finished: true);
        var store = town.Place("crate_stack", at: (-7, 0), finished: true);
        Select(town, shed);
        Press(town, "Switch");
        Assert.False(shed.IsActive);
        Press(town, "Switch");

        Press(town, "Order");
        Assert.True(shed.BuildPhase.IsBeingUpgraded());
        Press(town, "Upgrade");
        Assert.Equal(BuildPhase.Finished, shed.BuildPhase);

        town.Game.Click(Shown<AnimatedToggle>("Others"));
        town.Run(0.2f);
        town.Game.Click(store.Name);
        town.Run(0.4f);
        Assert.Same(store, Scenes.FindFirst<BuildablePanel>()!.Buildable);
        Assert.Empty(Scenes.FindAll<BuildableOverview>());
    }

    [Fact]
    public void The_ring_offers_the_switch_only_for_a_building_that_has_one()
    {
        using var town = Town.Start(drifters: 0, content: Shed);
        var action = Assets.Get<BuildableActionOnOff>("switch_building");
        action.SetSelectable(town.Heart);
        Assert.False(action.IsEnabled);
        action.SetSelectable(town.Place("test_shed", at: (7, 0), finished: true));
        Assert.True(action.IsEnabled);
    }
}
