using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Who presses twice where once was enough does nothing that he can't have seen coming.</summary>
public class SecondPressTests
{
    static UIManager UI => GameManager.UIManager!;

    static Selectable Find(string name) => Selectable.All.Single(control => control.Name == name);

    static Vector2 PlaceOf(string name) => Find(name).RectTransform.ScreenRect.Center;

    static void Select(Town town, Buildable building)
    {
        Selector.Select(building.GetInChildren<SelectionLink>()!);
        town.Run(1);
    }

    static void DoubleClick(Town town, Vector2 place)
    {
        Devices.Post(new MouseMoved(place, Vector2.One));
        for (var clicks = 0; clicks < 2; clicks++)
        {
            foreach (var isDown in new[] { true, false })
            {
                Devices.Post(new MouseButtonEvent(MouseButton.Left, isDown, place));
                town.Game.Step(0.02f);
            }
            town.Run(0.2f);
        }
        town.Run(1);
    }

    [Fact]
    public void A_double_click_on_a_building_does_not_press_the_button_that_comes_up_there()
    {
        using var town = Town.Start();
        Select(town, town.Place("workshop", (9, 0), finished: true));
        var salvage = PlaceOf("Salvage");
        Selector.DeselectAll();
        var ray = CameraController.MainCamera!.ScreenToRay(salvage);
        var there = ray.Origin - ray.Direction * (ray.Origin.Y / ray.Direction.Y);
        var workshop = town.Place("workshop", (there.X, there.Z), finished: true);
        town.Run(1);
        DoubleClick(town, salvage);
        Assert.Equal((workshop.SceneObject, salvage), (Selector.Selection?.ObjectToSelect, PlaceOf("Salvage")));
        Assert.False(workshop.IsSalvageOrdered);
    }

    [Fact]
    public void A_double_click_on_a_cross_presses_nothing_below_and_what_stays_is_pressed_twice()
    {
        using var town = Town.Start();
        // Its cross lies over the button for the highest speed.
        UI.DisplayPanel(PanelID.TechTreePanel);
        town.Run(1);
        DoubleClick(town, PlaceOf("Close"));
        Assert.Equal((false, GameSpeed.One), (UI.IsPanelOpen(PanelID.TechTreePanel), GameSpeedManager.GameSpeed));

        DoubleClick(town, PlaceOf("Build"));
        Assert.True(UI.IsPanelOpen(PanelID.BuildableCreation));

        (float, float)[] places = [(20, 0), (-20, 0), (0, 25)];
        foreach (var place in places) town.Float("driftwood 3", place);
        var buoys = places.Select(place => town.Mark(place)!).ToArray();
        Selector.Select(buoys[0].SceneObject, ObjectType.Marker, playSelectionSound: false);
        town.Run(1);
        DoubleClick(town, PlaceOf("Next"));
        Assert.True(Selector.ReturnIsSelected(buoys[2].SceneObject));
    }

    [Fact]
    public void A_button_that_has_come_to_mean_the_opposite_is_pressed_once()
    {
        using var town = Town.Start(researched: false);
        var workshop = town.Place("workshop", (9, 0), finished: true);
        foreach (var isOrdered in new[] { true, false })
        {
            Select(town, workshop);
            DoubleClick(town, PlaceOf("Salvage"));
            Assert.Equal(isOrdered, workshop.IsSalvageOrdered);
        }
    }

    [Fact]
    public void More_stays_under_the_pointer_though_the_order_brings_up_another_trouble()
    {
        using var town = Town.Start();
        var shop = town.Place("machine_shop", (12, 0), finished: true);
        Select(town, shop);
        var more = PlaceOf("More");
        DoubleClick(town, more);
        Assert.Equal(more, PlaceOf("More"));
        Assert.Equal(2, shop.Get<Producer>()!.SelectedRecipe.AmountToProduce);
    }

    [Fact]
    public void A_gamepad_pressed_twice_to_see_the_diets_changes_none()
    {
        using var town = Town.Start();
        town.Game.TakeGamepad();
        UI.DisplayPanel(town.Drifters[0]);
        town.Run(1);
        ((Toggle)Find("Hunger")).IsOn = true;
        town.Run(1);
        var changes = 0;
        GameEventDispatcher.AddListener(GameEventType.AgentDietUpdated, _ => changes++);
        Find("Diet").Select();
        town.Game.Tap(PadButton.South, wait: 0.1f);
        town.Game.Tap(PadButton.South, wait: 1);
        Assert.Equal((true, 0), (UI.IsPanelOpen(PanelID.DietPanel), changes));
        town.Game.Tap(PadButton.South, wait: 1);
        Assert.Equal(1, changes);
    }

    [Fact]
    public void A_gamepad_pressed_twice_to_see_a_drifter_stays_on_his_open_page()
    {
        using var town = Town.Start();
        town.Game.TakeGamepad();
        var panel = Scenes.FindAll<AgentPanel>(includeInactive: true).Single();
        foreach (var page in new[] { AgentPanelTab.Expertise, AgentPanelTab.Actions })
        {
            panel.SetTabActive(page);
            UI.DisplayPanel(town.Drifters[0]);
            town.Run(1);
            town.Game.Tap(PadButton.South, wait: 1);
            Assert.Equal(page, panel.CurrentTab);
            UI.CloseAllPanels();
            town.Run(1);
        }
    }
}
