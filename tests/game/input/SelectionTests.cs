using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class SelectionTests : InputTest
{
    [Fact]
    public void A_click_chooses_a_thing_and_open_water_nothing()
    {
        Click(ScreenPlace("East"));
        Assert.Equal("East", Selected);
        Assert.True(Link("East").OutlineRenderer!.Get<OutlineMark>() is { Enabled: true });
        Click(new(150, 100));
        Assert.Null(Selected);
        Assert.False(Link("East").OutlineRenderer!.Get<OutlineMark>() is { Enabled: true });
    }

    [Fact]
    public void Of_all_in_a_frame_the_most_telling_kind_wins()
    {
        Camera.SetZoom(0.5f, true);
        Game.Step();
        Drag(MouseButton.Left, new(5, 5), new(1275, 690));
        Assert.Equal(UIState.Selecting, UIManager.State);
        Button(MouseButton.Left, false);
        Game.Step();
        Assert.Equal((ObjectType.Marker, UIState.Normal), (Selector.SelectedType, UIManager.State));
    }

    [Fact]
    public void Escape_and_a_gamepad_drop_the_frame_and_keep_the_choice()
    {
        Click(ScreenPlace("East"));
        Drag(MouseButton.Left, new(5, 5), new(700, 690));
        Key(Keel.Key.Escape);
        Game.Step();
        Button(MouseButton.Left, false);
        Key(Keel.Key.Escape, false);
        Game.Step();
        Assert.Equal(("East", UIState.Normal), (Selected, UIManager.State));

        Drag(MouseButton.Left, new(5, 5), new(700, 690));
        Pad(PadButton.Up);
        Game.Step();
        Button(MouseButton.Left, false);
        Game.Step();
        Assert.Equal(("East", UIState.Normal), (Selected, UIManager.State));
    }

    [Fact]
    public void A_destroyed_thing_is_no_longer_chosen()
    {
        Selector.Select(Link("East"));
        var (told, updated) = (0, 0);
        Link("East").OnDeselected.Add(() => told++);
        Selector.SelectedObjectsUpdatedEvent.Add(() => updated++);
        Link("East").ObjectToSelect!.Destroy();
        Game.Step();
        Assert.Equal((null, 1, 1), (Selected, told, updated));
    }

    [Fact]
    public void A_gamepad_chooses_what_lies_under_the_crosshair()
    {
        Camera.Transform.Position = Link("East").Transform.Position.Leveled();
        Camera.SetZoom(0, true);
        Pad(PadButton.West);
        Game.Step();
        Pad(PadButton.West, false);
        Pad(PadButton.South);
        Game.Step();
        Pad(PadButton.South, false);
        Game.Step();
        Assert.Equal("East", Selected);
    }

    [Fact]
    public void A_gamepad_held_on_a_thing_offers_what_can_be_done_and_letting_go_only_does_that()
    {
        Content.LoadText(
            $"SelectionLinkCursorContext held: {{ objectTypeSettings: [{{ objectType: {Link("East").Type}, "
                + $"actions: [show_stop, show_speed1] }}] }}");
        var context = Assets.Get<SelectionLinkCursorContext>("held");
        Camera.Transform.Position = Link("East").Transform.Position.Leveled();
        Camera.SetZoom(0, true);
        Pad(PadButton.Guide);
        Game.Step();
        Pad(PadButton.Guide, false);
        Pad(PadButton.South);
        for (var i = 0; i < 30; i++)
        {
            Game.Step();
            if (context.TryActivate(GameManager.CursorManager!)) context.EnableRadialMenu();
        }
        Assert.True(RadialMenu.IsEnabled);
        var place = Place;
        Devices.Post(new PadAxisEvent(1, PadAxis.LeftY, 1));
        Game.Run(0.5f);
        Assert.Equal(place, Place);
        Pad(PadButton.South, false);
        Game.Step();
        Game.Step();
        Assert.Equal((1, false, null), (Assets.Get<ShownAction>("show_stop").TimesDone, RadialMenu.IsEnabled, Selected));
    }
}
