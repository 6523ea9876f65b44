using System.Numerics;
using System.Reflection;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class InputManagerTests : InputTest
{
    /// <summary>A tool that counts what happens to it.</summary>
    sealed class Trowel : CursorProperties
    {
        public int Uses, Ends;

        public override void Activate() { }

        public override void UpdateCursor(CursorManager cursor)
        {
            if (GetInteract()) Uses++;
        }

        public override void DeactivateImmediately() => Ends++;
    }

    static CursorManager Cursor => GameManager.CursorManager!;

    [Fact]
    public void Code_and_content_call_the_same_actions_by_the_same_numbers()
    {
        var different = typeof(CtlmapConsts.Action).GetFields()
            .Select(field => (field.Name, (int)field.GetRawConstantValue()!)).ToHashSet();
        different.SymmetricExceptWith(InputPlayer.First.Actions.Select(action => (action.Name, action.Id)));
        Assert.True(different.Count == 0, $"Only CtlmapConsts, or only actions.yaml, has {string.Join(", ", different)}");
    }

    [Theory]
    [InlineData(DeviceKind.Keyboard)]
    [InlineData(DeviceKind.Mouse)]
    [InlineData(DeviceKind.Gamepad)]
    public void No_two_actions_have_the_same_key_at_first(DeviceKind device)
    {
        foreach (var slot in InputRemapper.Current.Slots(device))
            if (InputRemapper.Current.BindingOf(slot) is { } binding)
                Assert.True(InputRemapper.Current.FindConflicts(slot, binding) is []
                    && InputRemapper.Current.FindFixedTasks(slot, binding) is [], $"{slot.Action} shares {binding}");
    }

    [Fact]
    public void Chosen_keys_outlive_the_program_until_the_games_own_change()
    {
        var slot = InputRemapper.Current.Slots(DeviceKind.Keyboard)
            .Single(slot => slot.Action.Id == CtlmapConsts.Action.Open_Map);
        InputRemapper.Current.Assign(slot, new(new(Keel.Key.P)));
        InputPlayer.First.SetBindings(slot.Action.Id, []);
        Load(() => LoadingScreen.LoadScene("_02_GameWorld"));
        Assert.Equal("P", InputRemapper.Current.BindingOf(slot).ToString());

        Preferences.Set(VersionedUserDataStore.KEY, 0);
        Load(() => LoadingScreen.LoadScene("_02_GameWorld"));
        Assert.Equal("M", InputRemapper.Current.BindingOf(slot).ToString());
        Assert.True(VersionedUserDataStore.HasBeenReset);
    }

    [Fact]
    public void What_has_no_button_on_the_gamepad_has_no_hint_with_the_mouses()
    {
        const int Cancel = CtlmapConsts.Action.Cancel;
        bool HasPicture() =>
            Assets.Get<CtlmapGlyphProvider>("button_glyphs").TryGetActiveControllerActionNameAndIcon(out _, out _, Cancel);
        Pad(PadButton.Up);
        Game.Step();
        Assert.True(HasPicture());
        InputPlayer.First.SetBindings(Cancel,
            InputPlayer.First.BindingsOf(Cancel).Where(binding => binding.Element.Device != DeviceKind.Gamepad));
        Assert.False(HasPicture());
    }

    [Fact]
    public void The_game_follows_what_the_player_holds()
    {
        var changes = Listen(GameEventType.ActiveInputUpdated);
        Pad(PadButton.Up);
        Game.Step();
        Assert.Equal((InputFlags.Joystick, true, new Vector2(640, 360)),
            (WrackleInputManager.ActiveInput, MouseCursor.IsHidden, WrackleInputManager.MousePosition));
        Move(Mouse.Position + new Vector2(1, 0));
        Game.Step();
        Assert.True(WrackleInputManager.IsJoystick, "a knock on the table is no move");
        Move(new(300, 300));
        Game.Step();
        Assert.Equal((InputFlags.MouseAndKeyboard, false, new Vector2(300, 300)),
            (WrackleInputManager.ActiveInput, MouseCursor.IsHidden, WrackleInputManager.MousePosition));
        Assert.Equal(2, changes.Count);

        Pad(PadButton.Up, false);
        Devices.Post(new PadDisconnected(1));
        Game.Step();
        Assert.False(WrackleInputManager.IsJoystick);
        WrackleInputManager.SetForceMouseAndKeyboard(true);
        Pad(PadButton.Up);
        Game.Step();
        Assert.Equal((false, false),
            (WrackleInputManager.IsJoystick, WrackleInputManager.GetButton(CtlmapConsts.Action.DPad_Up)));
        WrackleInputManager.SetForceMouseAndKeyboard(false);
        Pad(PadButton.Up, false);
        Game.Step();
        Assert.True(WrackleInputManager.IsJoystick, "allowed again, it works at once");
    }

    [Fact]
    public void A_click_puts_a_tool_away_and_turning_the_view_does_not()
    {
        var tool = new Trowel();
        var ends = new List<bool>();
        Cursor.Activate(tool, (_, cancelled) => ends.Add(cancelled));
        Drag(MouseButton.Right, new(300, 300), new(600, 300));
        Button(MouseButton.Right, false);
        Game.Step();
        Assert.Same(tool, Cursor.Properties);
        Game.Run(0.3f);
        Click(new(300, 300));
        Assert.Equal((1, null), (tool.Uses, Selected));
        Click(new(300, 300), MouseButton.Right);
        Assert.Null(Cursor.Properties);
        Assert.Equal([true], ends);

        Cursor.Activate(tool);
        Key(Keel.Key.Escape);
        Game.Step();
        Key(Keel.Key.Escape, false);
        Game.Step();
        Assert.Equal((null, false), (Cursor.Properties, WrackleInputManager.IsAtButtons));
    }

    [Fact]
    public void A_tool_taken_up_as_another_is_put_down_stays_in_hand()
    {
        var (first, second) = (new Trowel(), new Trowel());
        Cursor.Activate(first, (_, _) => Cursor.Activate(second));
        Cursor.Deactivate(cancelled: false);
        Game.Step();
        Assert.Same(second, Cursor.Properties);
        Cursor.Activate(second, checkProperties: true);
        Assert.Equal((1, 0), (first.Ends, second.Ends));
    }

    [Fact]
    public void Texts_show_the_players_own_keys_and_buttons()
    {
        const string text = "{CTLM:93,102,55} {CTLM:0,1}";
        Assert.Equal($"<sprite name=\"mouse_both\">{Cap("M")} {Cap("W")} {Cap("S")}", Texts.Fill(text));
        Pad(PadButton.Up);
        Game.Step();
        Assert.Equal("<sprite name=\"pad_a\"><sprite name=\"pad_b\"> <sprite name=\"left_stick_along\">", Texts.Fill(text));

        InputPlayer.First.SetBindings(CtlmapConsts.Action.Open_Build_Menu, []);
        Assert.Equal("Press \"Build\" (not set under Controls).", Texts.Fill("Press {CTLM:66}."));

        static string Cap(string key) => $"<style=key_name>\u00a0{key}\u00a0</style>";
    }

    [Fact]
    public void Escape_puts_a_tool_away_before_it_closes_the_window_it_was_taken_from()
    {
        var ui = GameManager.UIManager!;
        ui.DisplayPanel(PanelID.MarkerOrderPanel);
        Game.Run(0.5f);
        Cursor.Activate(new Trowel());
        Game.Tap(Keel.Key.Escape);
        Game.Run(0.5f);
        Assert.Equal((null, true), (Cursor.Properties, ui.IsPanelOpen(PanelID.MarkerOrderPanel)));
        Game.Tap(Keel.Key.Escape);
        Game.Run(0.5f);
        Assert.False(WrackleInputManager.IsAtButtons);
    }

    [Fact]
    public void Escape_closes_exactly_what_lies_in_front_and_with_nothing_open_the_menu_comes()
    {
        var ui = GameManager.UIManager!;
        Assert.Equal("Panel MarkerOrderPanel BuildableCreation", Open(() =>
        {
            Cursor.Activate(new Trowel());
            ui.DisplayPanel(PanelID.MarkerOrderPanel);
            ui.DisplayPanel(PanelID.BuildableCreation);
            Game.Run(0.5f);
            Game.Tap(Keel.Key.Escape);
        }));
        Assert.Equal("Panel MarkerOrderPanel", Open(() => Game.Tap(Keel.Key.Escape)));
        Assert.Equal("World ", Open(() => Game.Tap(Keel.Key.Escape)));
        Assert.Equal("Menu GameMenu", Open(() => Game.Tap(Keel.Key.Escape)));
        Assert.Equal("World ", Open(() => Game.Tap(Keel.Key.Escape)));

        string Open(Action act)
        {
            act();
            Game.Run(0.5f);
            return $"{WrackleInputManager.Front} {string.Join(" ", ui.OpenPanels.Select(open => open.ID))}";
        }
    }

    [Theory]
    [InlineData(Keel.Key.P)]
    [InlineData(Keel.Key.Escape)]
    public void Escape_puts_a_tool_away_also_when_the_player_opens_the_menu_with_another_key(Key key)
    {
        var menu = InputRemapper.Current.Slots(DeviceKind.Keyboard)
            .Single(slot => slot.Action.Id == CtlmapConsts.Action.Escape);
        InputRemapper.Current.Assign(menu, new(new(Keel.Key.P)));
        Cursor.Activate(new Trowel());
        Game.Tap(key);
        Assert.Equal((null, false), (Cursor.Properties, WrackleInputManager.IsAtButtons));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Escape_ends_a_tool_only_when_no_window_or_dialog_took_the_press(bool dialog)
    {
        Cursor.Activate(new Trowel());
        if (dialog) PopUpDialog.Instance!.TryOpenPopUpDialog(Assets.Get<DialogProperties>("external_link"));
        else GameManager.UIManager!.DisplayPanel(PanelID.GameMenu);
        Game.Step();
        Game.Tap(Keel.Key.Escape);
        Game.Run(0.5f);
        Assert.False(WrackleInputManager.IsAtButtons);
        Assert.NotNull(Cursor.Properties);
        PopUpDialog.Instance!.AnswerDialog(false);
        Game.Tap(Keel.Key.Escape);
        Assert.Null(Cursor.Properties);
    }

    [Fact]
    public void A_tool_started_by_the_one_that_is_replaced_is_torn_down_too()
    {
        var (first, second, third) = (new Trowel(), new Trowel(), new Trowel());
        Cursor.Activate(first, (_, _) => Cursor.Activate(second));
        Cursor.Activate(third);
        Assert.Same(third, Cursor.Properties);
        Assert.Equal((1, 1, 0), (first.Ends, second.Ends, third.Ends));
    }

    [Fact]
    public void An_action_added_to_a_context_that_is_already_shown_gets_its_button()
    {
        Pad(PadButton.Guide);
        Game.Step();
        var (rival, late) = (new CtlmapAction(CtlmapConsts.Action.Button_X), new CtlmapAction(CtlmapConsts.Action.Button_X));
        rival.Enable();
        UIManager.AddCtlmapActionInfoToContext(this, new CtlmapAction(CtlmapConsts.Action.Button_Y));
        UIManager.AddCtlmapActionInfoToContext(this, late);
        Assert.True(CtlmapComponent.HasPriority(late));
        UIManager.RemoveActionInfoFromContext(this, late);
        Assert.True(CtlmapComponent.HasPriority(rival));
    }

    [Fact]
    public void A_tap_within_one_frame_takes_a_tool_up_and_leaves_the_next_click_to_it()
    {
        var action = new CtlmapAction(CtlmapConsts.Action.Interact);
        Button(MouseButton.Left, true);
        Button(MouseButton.Left, false);
        Game.Step();
        action.ActivateWait(CtlmapComponent.Wait.None);
        Assert.False(action.GetButtonUp());
        Click(Middle);
        Assert.True(action.GetButtonUp());
    }
}
