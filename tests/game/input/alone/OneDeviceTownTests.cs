/*
 * Plays each chore twice, once by touch and once by gamepad, from one list of steps. Start(kind)
 * comes first in every test and returns the player, whose calls such as TakeCard, UseTool and
 * Press are carried out by each device in its own way. Buildings and goods are put straight into
 * _town, and afterwards the test reads the town, the tool or a control to see what the steps
 * achieved. Where the devices need different steps, a test branches on the kind or on the player's
 * type.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>All that running a town takes, done with fingers alone and with a gamepad alone.</summary>
public sealed class OneDeviceTownTests : OneDeviceInTown
{
    public static TheoryData<DeviceKind> Both => [DeviceKind.Touch, DeviceKind.Gamepad];

    [Theory, MemberData(nameof(Both))]
    public void Drop_a_marker(DeviceKind kind)
    {
        var player = Start(kind);
        _town.Float("driftwood 3", (-9, 6));
        player.TakeBuoy();
        // The aim lies 2 units short of the driftwood at z = 6, so a marker that jumped onto the
        // wood would miss the 1.5 allowed below. Some tolerance is needed because a gamepad's aim
        // stops within 3 pixels of the place, not exactly on it.
        player.UseTool(new(-9, 0, 4));
        Assert.InRange(Vector2.Distance(new(-9, 4), Assert.Single(Scenes.FindAll<Marker>()).Transform.Position.Vector2TopDown()),
            0, 1.5f);
        // One marker ends the tool by itself, without PutToolAway.
        Assert.Null(Tool);
    }

    [Theory, MemberData(nameof(Both))]
    public void Lay_a_walkway_and_place_a_building_that_turns_to_its_edge(DeviceKind kind)
    {
        var player = Start(kind, "driftwood 30, planks 10");
        player.TakeCard("walkway");
        // The first use sets one end and the second the other, so two uses must give a single
        // segment.
        player.UseTool(new(0, 0, 5));
        player.UseTool(new(0, 0, 11));
        player.PutToolAway();
        Assert.Single(_town.Community.WalkwaySegments);

        player.TakeCard("crate_stack");
        player.UseTool(new(-7, 0, 0));
        // Forward has length 1, so an X of at least 0.9 means that the stack faces +X to within
        // about 26 degrees. Standing at x = -7, it looks towards x = 0.
        Assert.Equal(1, Assert.Single(_town.Buildings("crate_stack")).Transform.Forward.X, 0.1f);
        // Asked first because a gamepad puts a tool away and closes a window with the same button.
        // With no tool in hand, the extra press could close something that CloseWindow is meant to
        // close.
        if (Tool is not null) player.PutToolAway();
        player.CloseWindow();
        AssertBackAtSea();
    }

    [Theory, MemberData(nameof(Both))]
    public void Turn_a_decoration_and_set_it_down(DeviceKind kind)
    {
        var player = Start(kind, "fittings 1, glass 2");
        var square = _town.Place("square", at: (-9, 0), finished: true).Get<DecorationSlots>()!;
        player.Wait();
        player.TakeCard("lamp_post", PanelID.DecorationCreation);
        // Exactly one turn before setting down, which has to arrive in the slot as Quarter.
        player.TurnTool();
        player.UseTool(new(-9, 0.5f, 0));
        Assert.Equal(DecorationProperties.Turns.Quarter, Assert.Single(square.Decorations).Turn);
    }

    [Theory, MemberData(nameof(Both))]
    public void Order_a_recipe(DeviceKind kind)
    {
        var player = Start(kind, "old_net 7");
        var workshop = _town.Place("workshop", (-9, 0), finished: true).Get<Producer>()!;
        player.Wait();
        player.Select(new(-9, 1, 0));
        // Picks the second recipe in the list. The check on twist_rope below therefore also
        // depends on the order in which the panel lists the workshop's recipes.
        player.Press(Scenes.FindAll<ProductionPanelRecipeToggle>()[1].Get<Selectable>()!);
        player.Press("More");
        player.Press("More");
        // Two presses must count as exactly 2, so a press that is lost or counted twice fails
        // here.
        Assert.Equal(2, workshop.Recipe("twist_rope").AmountToProduce);
        player.CloseWindow();
        AssertBackAtSea();
    }

    [Theory, MemberData(nameof(Both))]
    public void Change_a_duty(DeviceKind kind)
    {
        var player = Start(kind);
        player.Open(PanelID.AssignmentPanel);
        var row = Scenes.FindAll<DrifterDutiesRow>().Single(row => row.AgentReference == _town.Drifters[1]);
        player.Press(row.GetAllInChildren<AssignmentBox>().Single(box => box.Type == AssignmentType.Medicine));
        // The values follow the order of _town.Drifters: the second belongs to the drifter whose
        // box was pressed, the first to his neighbour. A press that landed in the wrong row would
        // show up in this pair.
        Assert.Equal([AssignmentPriority.Lowest, AssignmentPriority.Default],
            _town.Drifters.Select(drifter => drifter.GetPriority(AssignmentType.Medicine)));
        player.CloseWindow();
        AssertBackAtSea();
    }

    [Theory, MemberData(nameof(Both))]
    public void Link_a_cable_from_the_buildings_panel(DeviceKind kind)
    {
        var player = Start(kind);
        var battery = _town.Place("battery_bank", (0, 8), finished: true).Get<EnergyGridConnector>()!;
        player.Wait();
        player.Select(new(0, 0.5f, 8));
        // The tab is pressed only if there is one, since the connect button may be in view without
        // it.
        if (Selectable.All.FirstOrDefault(control => control.Name == "Power") is { } tab) player.Press(tab);
        player.Press("Connect");
        player.UseTool(new(0, 1, 0));
        Assert.True(battery.IsConnected(_town.Heart.Get<EnergyGridConnector>()!));
        // The cable tool may or may not survive a successful link. Both are accepted, as long as
        // the hand is empty in the end.
        if (Tool is not null) player.PutToolAway();
        Assert.Null(Tool);
    }

    [Theory, MemberData(nameof(Both))]
    public void Choose_research(DeviceKind kind)
    {
        // Start is told to leave the research undone, so that there is still something to choose.
        var player = Start(kind, researched: false);
        _town.Place("research_station", (9, 0), finished: true);
        _town.Run(0.6f);
        player.Open(PanelID.TechTreePanel);
        var card = Scenes.FindAll<TechTreePanelNode>().Single(card => card.Node.AssetName == "stores");
        player.Press(card);
        // With a gamepad, pressing the card is enough to start the research. A finger's press
        // needs the button as well, which is found through its label and then upwards, because the
        // label itself can't be pressed.
        if (kind == DeviceKind.Touch)
            player.Press(Scenes.FindAll<Label>().Single(label => label.PlainText == "Research this").GetInParents<Button>()!);
        Assert.True(_town.Community.Research.IsCurrentResearch(card.Node));
        player.CloseWindow();
        AssertBackAtSea();
    }

    [Theory, MemberData(nameof(Both))]
    public void Sail(DeviceKind kind)
    {
        var player = Start(kind);
        // Both are read before sailing, as the checks below compare them with the values
        // afterwards.
        var (start, heading) = (_town.Position, GameManager.WorldManager!.World!.TownheartRotation);
        player.Sail(seconds: 2);
        Assert.True(Vector3.Distance(start, _town.Position) > 5);
        // Turns the forward axis by the old and the new heading and measures the signed angle
        // between them about the vertical. At least 5 degrees are required, and a turn to the
        // other side gives a negative angle and fails.
        Assert.InRange(Angles.Signed(Vector3.Transform(Vector3.UnitZ, heading),
            Vector3.Transform(Vector3.UnitZ, GameManager.WorldManager.World.TownheartRotation), Vector3.UnitY), 5, 179);
        AssertBackAtSea();
    }

    [Theory, MemberData(nameof(Both))]
    public void Whatever_was_done_is_not_answered_with_a_refusal(DeviceKind kind)
    {
        var player = Start(kind, "fittings 1, glass 2");
        // The reason shown beside the tool, or null while nothing is refused.
        static string? Refusal() => BuildablePreviewTooltip.Instance!.Reason;
        var wheel = _town.Place("treadwheel", (9, 9), finished: true).Get<EnergyGridConnector>()!;
        _town.Place("battery_bank", (0, 8), finished: true);
        var square = _town.Place("square", (-9, 0), finished: true).Get<DecorationSlots>()!;
        player.Wait(1);

        Assets.Get<EnergyGridConnectCursorProperties>("lay_cable").Start(wheel);
        player.UseTool(Construction.TownheartPosition with { Y = 0.5f });
        Assert.Equal((1, true, null), (wheel.Connected.Count(), Tool is not null, Refusal()));
        // The same link again is impossible, so a reason has to appear now. This also proves that
        // the null above came from a success and not from a tooltip that stays silent.
        player.UseTool(Construction.TownheartPosition with { Y = 0.5f });
        Assert.NotNull(Refusal());
        player.PutToolAway();

        player.TakeCard("lamp_post", PanelID.DecorationCreation);
        player.UseTool(new(-9, 0.5f, 0));
        Assert.Equal((1, true, null), (square.Decorations.Count, Tool is not null, Refusal()));
        // The second lamp must be refused with a reason, which gives the null after the first one
        // its meaning.
        player.UseTool(new(-9, 0.5f, 2));
        Assert.NotNull(Refusal());
    }

    [Theory, MemberData(nameof(Both))]
    public void Who_aims_at_a_garden_raft_once_plants_one_free_bed_after_the_other(DeviceKind kind)
    {
        var player = Start(kind, "potato_seed 9");
        var field = _town.Place("field", (0, -14), finished: true).Get<DecorationSlots>()!;
        player.Wait(1);
        player.Select(field.Transform.Position);
        player.Press("Plant");
        player.Wait(1);
        player.Press("potato_plant");
        player.Wait(1);
        player.UseTool(field.Transform.Position);
        // Starts at 1 because UseTool has already planted the first bed. With four beds the loop
        // presses three times, checking before each press that the last one planted exactly one
        // more. The aim isn't touched again.
        for (var planted = 1; planted < field.Slots.Length; planted++)
        {
            Assert.Equal(planted, field.Decorations.Count);
            // A finger confirms with a control on the screen, while the gamepad repeats its main
            // button.
            if (player is Fingers fingers) fingers.Tap("place");
            else player.GoOn();
        }
        Assert.Equal(field.Slots.Length, field.Decorations.Count);
    }

    /// <summary>A finger has the system's keys on a phone, and on many desktops none.</summary>
    [Theory, MemberData(nameof(Both))]
    public void Look_something_up_without_a_keyboard(DeviceKind kind)
    {
        var player = Start(kind);
        // Must be set before the search field is pressed, so that the game can't count on the
        // system's keys.
        TextEntry.HasScreenKeyboard.Value = false;
        GameManager.UIManager!.DisplayPanel(PanelID.SurvivalGuide);
        player.Wait(1);
        player.Press("Search");
        player.Write("BED");
        player.Press("Ok");
        // Written in capitals but expected as "Bed", so the letters' case is settled on the way
        // into the field.
        Assert.Equal("Bed", Scenes.FindFirst<SearchBar>()!.Text);
        player.CloseWindow();
        AssertBackAtSea();
    }

    [Theory, MemberData(nameof(Both))]
    public void Pressing_the_goods_of_a_wreck_ticks_their_line(DeviceKind kind)
    {
        var player = Start(kind);
        var wreck = _town.Landmark("ship_wreck", (0, -70));
        _town.Open(wreck);
        player.Wait(1);
        // Presses the goods in the first slot and not the toggle of their line, which has to
        // follow by itself.
        player.Press(Scenes.FindAll<MarkerPanelItemSlot>()[0].Get<Button>()!);
        Assert.True(wreck.Category("timber").IsToggled);
    }

    [Theory, MemberData(nameof(Both))]
    public void Answer_a_talk(DeviceKind kind)
    {
        var player = Start(kind, content: """
            DialogueTreeProperties offer:
              script:
                main: [Tea?, { choose: { Please.: [Good.], No thanks.: [More for me.] } }]
            """);
        _town.Talk("offer");
        player.Wait(1);
        // Goes on until the choices are there, three times at most. If they never come, Last below
        // throws, so the test fails instead of running forever.
        for (var i = 0; i < 3 && !_town.Box.Choices.Any(); i++) player.GoOn();
        player.Press(_town.Box.Choices.Last().Get<Selectable>()!);
        Assert.Equal(["More for me."], _town.HearWords());
        player.Wait();
        AssertBackAtSea();
    }
}
