/*
 * Starts in a town with one device and lets another take over in the middle of something: a name,
 * a question, a tool or a window. Making a PadInHand or calling OneDevice.Take brings the next
 * device into play, and a tap on a key or a mouse event does so for keyboard and mouse. The tests
 * then check that what was begun is kept and that the new device can finish it.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>One device goes on where another began.</summary>
public sealed class DeviceChangeTests : OneDeviceInTown
{
    [Fact]
    public void A_gamepad_writes_on_where_fingers_began_a_name()
    {
        var fingers = Start(DeviceKind.Touch);
        TextEntry.HasScreenKeyboard.Value = false;
        var answers = new List<string>();
        PopUpDialog.Instance!.TryPopUpInput(Assets.Get<DialogProperties>("save_name"), "", (text, _) => answers.Add(text));
        fingers.Wait();
        fingers.Write("SE");
        var player = new PadInHand(_town.Game);
        player.Write("A");
        player.Press("Ok");
        // The fingers' "SE" is kept and the gamepad's "A" joins it. The keys are named by
        // capitals, but after the first letter small ones are written, which makes "Sea".
        Assert.Equal(["Sea"], answers);
    }

    [Fact]
    public void A_gamepad_puts_away_the_question_for_a_name_that_a_finger_opened()
    {
        var fingers = Start(DeviceKind.Touch);
        TextEntry.HasScreenKeyboard.Value = false;
        var answers = new List<bool>();
        PopUpDialog.Instance!.TryPopUpInput(Assets.Get<DialogProperties>("save_name"), "Sel", (_, isYes) => answers.Add(isYes));
        fingers.Wait();
        var player = new PadInHand(_town.Game);
        player.Tap(PadButton.South);
        // The first button pressed on the new gamepad must not answer the question by accident.
        // East then answers it once, with no.
        Assert.Empty(answers);
        player.Tap(PadButton.East);
        Assert.Equal([false], answers);
    }

    [Fact]
    public void Whoever_takes_the_gamepad_up_for_an_answer_stops_time_with_it_afterwards()
    {
        Start(DeviceKind.Touch);
        // Keyboard and mouse are in use when the question opens, so the gamepad comes in for the
        // answer alone and has to stay in charge after it.
        _town.Game.Tap(Key.F12);
        PopUpDialog.Instance!.TryOpenPopUpDialog(Assets.Get<DialogProperties>("external_link"));
        var player = new PadInHand(_town.Game);
        player.Press("Cancel");
        player.Tap(PadButton.RightShoulder);
        Assert.Equal(GameSpeed.Zero, GameSpeedManager.GameSpeed);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Time_stops_when_a_gamepad_is_gone_that_the_player_plays_with(bool isInUse)
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        // The key takes the game over from the gamepad, which is then connected but not played
        // with.
        if (!isInUse) _town.Game.Tap(Key.F12);
        Devices.Post(new PadDisconnected(1));
        player.Wait(1);
        // With the gamepad in use, time is paused and no further question can open; otherwise the
        // speed stays at One and questions can open.
        Assert.Equal((isInUse ? GameSpeed.Paused : GameSpeed.One, !isInUse), (GameSpeedManager.GameSpeed, PopUpDialog.CanPopup));
        if (!isInUse) return;
        // A gamepad that comes back is enough to end the pause and restore the former speed,
        // without a press of a button.
        _ = new PadInHand(_town.Game);
        Assert.Equal((GameSpeed.One, true), (GameSpeedManager.GameSpeed, PopUpDialog.CanPopup));
    }

    [Fact]
    public void What_the_mouse_clicked_last_is_not_pressed_again_by_a_gamepad()
    {
        Start(DeviceKind.Touch);
        _town.Float("driftwood 3", (-9, 6));
        _town.Game.Click(OneDevice.Find("SwimmingBuoy"));
        Assert.NotNull(Tool);
        new PadInHand(_town.Game).UseTool(new(-9, 0, 4));
        // If the gamepad pressed the clicked sign again, the buoy would be taken anew instead of
        // dropped. One marker and an empty hand show that it was used once.
        Assert.Single(Scenes.FindAll<Marker>());
        Assert.Null(Tool);
    }

    [Theory]
    [InlineData(DeviceKind.Mouse, DeviceKind.Gamepad)]
    [InlineData(DeviceKind.Mouse, DeviceKind.Touch)]
    [InlineData(DeviceKind.Touch, DeviceKind.Gamepad)]
    public void Another_device_goes_on_with_the_tool_that_was_taken_beside_a_panel(DeviceKind first, DeviceKind next)
    {
        // Touch begins in each case; for the mouse the game is handed over by a key before the
        // tool is taken.
        var fingers = Start(DeviceKind.Touch, stock: "driftwood 30, planks 10");
        if (first == DeviceKind.Mouse)
        {
            _town.Game.Tap(Key.F12);
            GameManager.UIManager!.DisplayPanel(_town.Drifters[0]);
            fingers.Wait();
            _town.Game.Click(OneDevice.Find("SwimmingBuoy"));
        }
        else fingers.TakeCard("crate_stack");
        var tool = Tool;
        Assert.NotNull(tool);
        var player = OneDevice.Take(next, _town.Game);
        Assert.Equal(tool, Tool);
        var place = CameraController.OwnPlace;
        if (player is PadInHand pad) pad.Push(PadAxis.LeftX, 1, 0.5f);
        // Just the gamepad has a stick to push, so the view must have moved for it and must have
        // stayed where it was for touch.
        Assert.Equal(next == DeviceKind.Gamepad, Vector3.Distance(place, CameraController.OwnPlace) > 1);
        player.PutToolAway();
        Assert.Null(Tool);
    }

    [Fact]
    public void A_mouse_shows_its_pointer_over_the_question_for_a_name_that_a_gamepad_opened()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        PopUpDialog.Instance!.TryPopUpInput(Assets.Get<DialogProperties>("save_name"), "Before the storm");
        player.Wait();
        Assert.True(MouseCursor.IsHidden);
        Devices.Post(new MouseMoved(new(300, 300), new(20, 0)));
        player.Wait();
        // The pointer comes back without disturbing the text that is being edited. Afterwards a
        // single button of the gamepad is enough to hide it again.
        Assert.Equal((false, "Before the storm"), (MouseCursor.IsHidden, Scenes.FindFirst<InputField>()!.Text));
        player.Tap(PadButton.Guide);
        Assert.True(MouseCursor.IsHidden);
    }

    [Fact]
    public void What_a_window_forbids_a_gamepad_ends_when_the_mouse_takes_over_and_returns_with_the_gamepad()
    {
        var player = (PadInHand)Start(DeviceKind.Gamepad);
        player.Select(Construction.TownheartPosition);
        Assert.True(UIManager.HasFlagsSet(PanelContainerFlags.BlockCursorContext));
        _town.Game.Tap(Key.F12);
        player.Wait();
        // The window is still open here. Its flags hold for the gamepad alone, so they drop to
        // None under keyboard and mouse and return with the first push of a stick.
        Assert.Equal(PanelContainerFlags.None, GameManager.UIManager!.PanelContainerFlags);
        player.Push(PadAxis.RightX, 1, 0.1f);
        Assert.True(UIManager.HasFlagsSet(PanelContainerFlags.BlockCursorContext));
    }
}
