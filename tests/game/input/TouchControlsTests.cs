/*
 * Drives the on-screen touch controls with simulated fingers and checks which of them show, where
 * they stand and what they do to the game. The constructor starts a town, sets a screen of 1280 by
 * 800 and lets the town run before it makes the fingers; Dispose ends the town. The tests read the
 * controls through Shown and ShownIds, which ask WrackleMobileControls.Instance anew, so they go
 * on working after Restart has put in a new copy. Layout tests write preferences or use the
 * editor, then compare rectangles on the screen.
 */
using System.Numerics;
using WrackleGame;
using static Wrackle.Tests.Fingers;

namespace Wrackle.Tests;

public sealed class TouchControlsTests : IDisposable
{
    /// <summary>
    /// ShownIds joins the ids without sorting them, so this string fixes their order in Controls as
    /// well as which ones show. The pages in the tests below are written as this string and what
    /// comes after it.
    /// </summary>
    const string World = "town build center menu world_ccw world_cw";

    readonly Town _town = Town.Start(drifters: 6, stock: "driftwood 30, planks 10, fittings 1, glass 2");
    readonly Fingers _fingers;

    public TouchControlsTests()
    {
        Screen.Set(new(1280, 800));
        _town.Run(1);
        _fingers = new(_town.Game);
    }

    /// <summary>
    /// The query is lazy: each enumeration asks again which controls are active. A test that wants
    /// to compare an earlier state has to copy it first, for instance with ToList.
    /// </summary>
    static IEnumerable<TouchControl> Shown => WrackleMobileControls.Instance!.Controls.Where(one => one.IsActiveAndEnabled);

    static string ShownIds => string.Join(' ', Shown.Select(control => control.Id));

    static Rect Place(string path) => ((RectTransform)GameManager.UIManager!.SceneObject.Find(path)!.Transform).ScreenRect;

    static string Text(string id) => Control(id).GetInChildren<Label>()!.PlainText;

    public void Dispose() => _town.Dispose();

    /// <summary>
    /// Puts a new copy of the template under the same parent, so that the controls come up as after
    /// a fresh start and take their places from the stored preferences. The parent is read from the
    /// old copy, which therefore has to be destroyed last; the wait lets the change take effect.
    /// </summary>
    void Restart()
    {
        var old = WrackleMobileControls.Instance!;
        Assets.Get<Template>("touch_controls").Root.Instantiate(old.Transform.Parent);
        old.SceneObject.Destroy();
        _fingers.Wait();
    }

    /// <summary>With a long card of tasks, and stores in which there is some of everything.</summary>
    void FillLeftColumn()
    {
        // Builds one list such as "name 1,name 1" from the first 26 kinds of item, leaving out the
        // energy item, so that many kinds are in stock at once.
        _town.Give(string.Join(',', ItemSettings.Current.ItemProperties.Except([ItemSettings.Current.EnergyItem!])
            .Take(26).Select(kind => $"{kind.Name} 1")));
        StoryManager.StartQuest(Assets.Get<QuestProperties>("bright_ideas"), null);
        // A talk that comes with the quest is tapped through until its box is gone; otherwise the
        // box would still be on the screen when the caller measures the layout.
        _fingers.Wait(1);
        while (_town.Box.IsShown) _fingers.GoOn();
        _fingers.Wait(1);
    }

    void Edit()
    {
        WrackleMobileControls.EditLayout();
        _fingers.Wait();
    }

    [Fact]
    public void The_pages_follow_what_the_player_does()
    {
        Assert.Equal(World, ShownIds);
        _fingers.Tap("town");
        // The town's page is added behind the world's controls. Taking a buoy below replaces this
        // second part with the tool's own buttons, while the world's part stays.
        Assert.Equal($"{World} crew stock decor pause research fast normal glossary", ShownIds);
        _fingers.Tap("fast");
        Assert.Equal(GameSpeed.Two, GameSpeedManager.GameSpeed);

        _fingers.TakeBuoy();
        Assert.Equal($"{World} cancel place marker_larger marker_smaller", ShownIds);
        _fingers.Tap("marker_larger");
        Assert.Equal(2, Assets.Get<MarkerCursorProperties>("swimming_marker").RadiusIntervalIndex);
        _fingers.PutToolAway();

        // This works without another tap on "town": the page comes back when the tool is put away.
        // Opening the window ends it, which is why just the world's controls are left once the
        // window is closed.
        _fingers.Tap("research");
        Assert.Equal("", ShownIds);
        _fingers.CloseWindow();
        Assert.Equal(World, ShownIds);
        _fingers.Press("Chart");
        _fingers.Wait(1);
        Assert.Equal("throttle reverse steer map_ccw map_cw", ShownIds);
    }

    [Theory]
    [InlineData("world_ccw")]
    [InlineData("world_cw")]
    public void A_button_turns_the_view_as_the_key_of_the_same_name_does(string id)
    {
        _fingers.Hold(Control(id));
        // The turn is read while the finger is still down, because letting go sets it back to
        // zero.
        var turn = WrackleTouchInput.CameraRotation;
        // Losing the focus lets go of the held button. Without this the finger would still be
        // turning the view, and the last line would hold even if the key did nothing.
        App.SetFocused(false);
        App.SetFocused(true);
        // The action is found by the words on the button, so Single fails when no action has that
        // title and also when two share it.
        var action = Assets.All<InputAction>().Single(action => action.Title.Text == Text(id));
        Devices.Post(new KeyEvent(action.DefaultBindings[0].Element.Key, true));
        _town.Game.Step();
        Assert.Equal(turn, WrackleInputManager.GetCameraRotation());
    }

    // The keys of windows are named after their titles, for which Stock, Crew and Quests are short.
    [Theory]
    [InlineData("center", "Reset_Camera")]
    [InlineData("build", "Open_Build_Menu")]
    [InlineData("menu", "Escape")]
    [InlineData("decor", "OpenDecorationsBuildMenu")]
    [InlineData("research", "Open_Research_Panel")]
    [InlineData("glossary", "Open_Survival_Guide")]
    [InlineData("pause", "Pause_Speed")]
    [InlineData("normal", "Normal_Speed")]
    [InlineData("fast", "Fast_Speed")]
    [InlineData("rotate", "Decoration_Rotate")]
    [InlineData("cancel", "Cancel")]
    [InlineData("throttle", "Townheart__Forward")]
    [InlineData("reverse", "Townheart_Backward")]
    [InlineData("steer", "Townheart__Rotate_Left", "Townheart_Rotate_Right")]
    public void The_list_of_keys_calls_a_deed_as_its_button_does(string id, params string[] keys)
    {
        // Inactive labels are included because no page has been opened here and most of these
        // controls are hidden. Zip pairs the first label with the first key and stops at the
        // shorter list, so a second label is compared just for "steer", which names two keys.
        var words = Control(id).GetAllInChildren<Label>(includeInactive: true).Select(label => label.Term.Text);
        Assert.All(words.Zip(keys), pair =>
            Assert.Contains(pair.First, Assets.Get<InputAction>(pair.Second).Title.Text, StringComparison.OrdinalIgnoreCase));
    }

    [Fact]
    public void A_question_takes_the_controls_away_and_lets_go_of_what_was_held()
    {
        // The town's page is open before the question comes, so that the last line can tell
        // whether the same page returns after it.
        _fingers.Tap("town");
        _fingers.Hold(Control("world_cw"));
        Assert.Equal(1, WrackleTouchInput.CameraRotation);
        PopUpDialog.Instance!.TryOpenPopUpDialog(Assets.Get<DialogProperties>("external_link"));
        _fingers.Wait();
        // The finger on "world_cw" hasn't been lifted, yet the turn must fall from 1 to 0: a
        // control that is taken away lets go by itself.
        Assert.Equal(("", 0), (ShownIds, WrackleTouchInput.CameraRotation));
        _fingers.Press("Cancel");
        Assert.Contains(Control("stock"), Shown);
    }

    [Fact]
    public void Each_finger_holds_its_own_control()
    {
        _fingers.Press("Chart");
        _fingers.Wait(1);
        var throttle = _fingers.Hold(Control("throttle"));
        // Two fingers lie on the throttle. Lifting the second must not release it, since the first
        // still holds it.
        var second = _fingers.Hold(Control("throttle"));
        // The last pointer inside "steer" is the one that turns to the positive side. With the
        // throttle held too, the steering is (1, 1): the rudder in X, the throttle in Y.
        var rudder = _fingers.Hold(Control("steer").GetAllInChildren<WrackleMobilePointer>()[^1]);
        _fingers.Up(second);
        Assert.Equal(new(1, 1), WrackleTouchInput.MapSteering);
        _fingers.Up(rudder);
        // A finger that slides off its control to the middle of the screen keeps holding it, so Y
        // stays 1 while X has gone back to 0 with the lifted rudder.
        _fingers.Move(throttle, Screen.Size / 2);
        Assert.Equal(new(0, 1), WrackleTouchInput.MapSteering);
        App.SetFocused(false);
        Assert.Equal(Vector2.Zero, WrackleTouchInput.MapSteering);
    }

    [Fact]
    public void Dragging_the_water_with_a_tool_in_hand_pans_and_only_the_button_builds()
    {
        // Left lying on the bottom bar, it must not count as pointing at the UI.
        _town.Game.Click(OneDevice.Find("Buoys"), MouseButton.Middle);
        // "with" binds before the division, so on this screen the point is (1280, 1) / 2 = (640,
        // 0.5), at the very bottom in the middle.
        _fingers.Tap(Screen.Size with { Y = 1 } / 2);
        _fingers.TakeCard("crate_stack");
        _fingers.Select(new(-7, 0, 0));
        // The tool is already aimed at the water, so a drag that counted as a tap would build. The
        // view has to move by more than 1 and the town has to stay without a crate stack until
        // UseTool.
        var view = CameraController.OwnPlace;
        _fingers.Drag(new(500, 400), new(580, 420));
        Assert.True(Vector3.Distance(view, CameraController.OwnPlace) > 1);
        Assert.Empty(_town.Buildings("crate_stack"));
        _fingers.UseTool(new(-7, 0, 0));
        Assert.Single(_town.Buildings("crate_stack"));
    }

    [Fact]
    public void The_architects_buttons_say_what_they_do_with_what_he_carries_or_points_at()
    {
        _town.Place("crate_stack", (0, -12), finished: true);
        _town.Place("crate_stack", (-9, 0), finished: true);
        _town.Run(0.5f);
        GameManager.UIManager!.DisplayPanel(PanelID.ArchitectBottomBar);
        _fingers.Select(new(-9, 0.5f, 0));
        AssertButtons("Lift or put down", "Store");
        // Two ways into the store are tried. This stack is lifted first and then stored out of the
        // hand, which makes the count 1; the next one is stored while it is merely pointed at,
        // which makes it 2.
        _fingers.Tap("place");
        _fingers.Tap("cancel");
        Assert.Equal(1, ArchitectBottomBar.StoredBuildableCount);
        _fingers.Select(new(0, 0.5f, -12));
        _fingers.Tap("cancel");
        Assert.Equal(2, ArchitectBottomBar.StoredBuildableCount);
        // While nothing has been begun, both buttons offer to connect. After the first tap there
        // is something to call off, so the second one changes to "Cancel".
        _fingers.Select(_town.Heart.GetInChildren<QuickConnecting>()!.Transform.Position);
        AssertButtons("Connect", "Connect");
        _fingers.Tap("place");
        AssertButtons("Connect", "Cancel");

        static void AssertButtons(string place, string cancel) => Assert.Equal((place, cancel), (Text("place"), Text("cancel")));
    }

    [Theory]
    [InlineData("remove_decoration", "Clear a place")]
    [InlineData("lay_cable", "Connect")]
    [InlineData("swimming_marker", "Drop buoy")]
    public void The_button_that_uses_a_tool_says_what_the_tool_does(string tool, string label)
    {
        var kind = Assets.Get<CursorProperties>(tool);
        // A cable needs a connector to start from and has its own Start for that; the other two
        // kinds are activated through the cursor manager.
        if (kind is EnergyGridConnectCursorProperties cable) cable.Start(_town.Heart.Get<EnergyGridConnector>()!);
        else GameManager.CursorManager!.Activate(kind);
        _fingers.Wait();
        Assert.Equal((label, "Cancel"), (Text("place"), Text("cancel")));
    }

    [Fact]
    public void The_bars_move_into_the_safe_area_and_a_mouse_puts_everything_back()
    {
        string[] bars =
        [
            "HUD_Sticky/CornerMenu", "HUD_Sticky/Day", "HUD_Sticky/Status/HUD_TopMiddle_Inventory", "HUD/DrifterOverview",
            "HUD_Sticky/Status/NotificationsHandler", "BottomBar_Game/HUD_BottomBar_Full",
        ];
        // The places are noted under the mouse and before there are insets, so they are the ones
        // to which the bars must return. ToList is needed, since a lazy query would measure them
        // later, after the move.
        UseMouse();
        var authored = bars.Select(Place).ToList();
        Screen.Insets = new(60, 40, 30, 24);
        // The touch brings the controls on, and the key pressed after it must not take them away
        // again.
        _fingers.Tap(Screen.Size with { Y = 1 } / 2);
        _town.Game.Tap(Key.F12);
        Assert.Equal(World, ShownIds);
        // A rectangle whose lowest and highest corners both lie in the safe area lies in it as a
        // whole, so two points are enough.
        Assert.All(bars.Select(Place).Concat(Shown.Select(control => control.RectTransform.ScreenRect)),
            rect => Assert.True(Screen.SafeArea.Contains(rect.Min) && Screen.SafeArea.Contains(rect.Max), $"{rect}"));

        UseMouse();
        Assert.Equal("", ShownIds);
        // The insets are still set at this point. The bars go back because a mouse is in use, not
        // because the screen has changed.
        Assert.Equal(authored, bars.Select(Place));

        void UseMouse()
        {
            Devices.Post(new MouseMoved(Screen.Size / 2, new(5, 5)));
            _fingers.Wait();
        }
    }

    [Theory]
    [InlineData(1280, 800, 1)]
    [InlineData(1920, 1080, 1)]
    [InlineData(1024, 768, 1)]
    [InlineData(1280, 720, 1.3f)]
    [InlineData(1280, 800, 1.3f)]
    [InlineData(2560, 1080, 1.3f)]
    public void Each_control_keeps_its_place_and_none_covers_what_opens(int width, int height, float interfaceScale)
    {
        Screen.Set(new(width, height));
        _fingers.Wait();
        Settings.Instance!.GraphicsPlayerData.UIScale = interfaceScale;
        SettingsEvent.DispatchUIScaleChangedEvent(interfaceScale);
        _fingers.Wait();
        // Holds the middle at which each control was first seen. It is shared by all calls of
        // AssertClear in this test, so a control that moves between two situations fails even if
        // it covers nothing.
        Dictionary<string, Vector2> places = [];
        AssertClear();
        FillLeftColumn();
        AssertClear();
        _fingers.Press("Morale");
        _fingers.Tap("town");
        AssertClear();
        _fingers.Select(new(0, 1, 0));
        // Makes sure that the panel is really open; otherwise the checks that follow would pass
        // for want of anything to cover.
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.BuildablePanel));
        _fingers.Press("Build");
        AssertClear();
        _fingers.TakeCard("walkway");
        Assert.Contains(Control("place"), Shown);
        AssertClear();
        _fingers.PutToolAway();
        _fingers.TakeBuoy();
        AssertClear();
        Assert.Equal(MiddleOf(Control("marker_larger")).Y, MiddleOf(Control("marker_smaller")).Y);
        _fingers.PutToolAway();
        _fingers.Press("Chart");
        _fingers.Wait(1);
        AssertClear();
        _town.Talk("fit_to_carry");
        _fingers.Wait(1);
        // The busiest case: the talk and the chart are open together and there are still controls
        // on the screen. Without Shown.Any() an empty screen would pass as clear.
        Assert.True(_town.Box.IsShown && WorldMapManager.WorldMap!.IsOpen && Shown.Any());
        AssertClear();

        // Whatever of the game's UI would take a finger.
        void AssertClear()
        {
            List<PointerHit> hits = [];
            foreach (var control in Shown)
            {
                var rect = control.RectTransform.ScreenRect;
                // TryAdd keeps the first value and ignores later ones. The id stands in both
                // tuples so that a failure names the control that moved.
                places.TryAdd(control.Id, rect.Center);
                Assert.Equal((control.Id, places[control.Id]), (control.Id, rect.Center));
                for (var i = 0; i < 25; i++)
                {
                    // Tries a grid of 5 by 5 points from corner to corner. For i = 7 the column is
                    // 2 and the row 1, which gives Min + Size * (0.5, 0.25); i = 0 is the lowest
                    // corner and i = 24 the highest.
                    EventSystem.Current!.RaycastAll(rect.Min + rect.Size * new Vector2(i % 5, i / 5) / 4, hits);
                    // Looks for something on a canvas that isn't part of the control itself. Hits
                    // without a canvas, such as things in the world, may lie below a button. When
                    // nothing is found, Object is null and Exists is false.
                    var below = hits.Find(
                        hit => hit.Canvas.Exists() && !hit.Object!.Transform.IsChildOf(control.Transform)).Object;
                    Assert.False(below.Exists(), $"'{control.Id}' covers {below.OrNull()?.Transform.HierarchyPathToString()}");
                }
            }
        }
    }

    /// <summary>Every button lies where the talk's own will stand, or what the chart says of a course.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(1.3f)]
    public void Wherever_the_player_moved_them_the_controls_leave_room_for_the_buttons_of_a_talk_and_the_planned_course(
        float interfaceScale)
    {
        SettingsEvent.DispatchUIScaleChangedEvent(interfaceScale);
        _town.Talk("fit_to_carry");
        _fingers.Wait(1);
        // Both buttons are put onto the same spot, exactly where the talk has its prompt. They
        // have to give way to the prompt by themselves when they come up.
        MoveOnto(_town.Box.AdvancePrompt.RectTransform, "build", "menu");
        AssertFree(_town.Box.AdvancePrompt.RectTransform);

        while (_town.Box.IsShown) _fingers.GoOn();
        _fingers.Press("Chart");
        _fingers.Wait(1);
        _town.Talk("fit_to_carry");
        _fingers.Wait(1);
        // On a screen of 1280 by 800 this is (730, 460), a little off the middle of the chart. The
        // tap plans the course whose card is looked up next.
        _fingers.Tap(Screen.Size / 2 + new Vector2(90, 60));
        _fingers.Wait(1);
        var card = (RectTransform)Scenes.FindFirst<WorldMapCanvas>()!.SceneObject.Find("Course")!.Transform;
        MoveOnto(card, "reverse", "throttle");
        // The preferences for "reverse" and "throttle" are still stored, so the restart in this
        // second call leaves them aimed at the card. Both places are therefore checked after it,
        // with the three controls moved.
        MoveOnto(_town.Box.AdvancePrompt.RectTransform, "steer");
        AssertFree(card);
        AssertFree(_town.Box.AdvancePrompt.RectTransform);

        void MoveOnto(RectTransform place, params string[] ids)
        {
            foreach (var id in ids)
            {
                // Places are stored as fractions of the screen: a middle at (640, 200) on 1280 by
                // 800 becomes 0.5 and 0.25. Restart must follow, as the controls take up the
                // stored values when they start.
                Preferences.Set(WrackleMobileControls.Preference(id, "x"), place.ScreenRect.Center.X / Screen.Size.X);
                Preferences.Set(WrackleMobileControls.Preference(id, "y"), place.ScreenRect.Center.Y / Screen.Size.Y);
            }
            Restart();
        }

        static void AssertFree(RectTransform place)
        {
            // A hidden rectangle would prove nothing, so it must be on the screen before overlaps
            // are looked for.
            Assert.True(place.SceneObject.ActiveInHierarchy);
            Assert.DoesNotContain(Shown, control => control.RectTransform.ScreenRect.Overlaps(place.ScreenRect));
        }
    }

    [Theory]
    [InlineData(1280, 720, 1)]
    [InlineData(1280, 720, 1.3f)]
    [InlineData(1024, 768, 1.3f)]
    public void Place_and_Cancel_stay_where_they_are_while_a_garden_is_planted(int width, int height, float interfaceScale)
    {
        // Eight seeds for six beds, so that the stock doesn't run out while the places are being
        // compared.
        _town.Give("potato_seed 8");
        var field = _town.Place("field", (0, -14), finished: true).Get<DecorationSlots>()!;
        Screen.Set(new(width, height));
        SettingsEvent.DispatchUIScaleChangedEvent(interfaceScale);
        _town.Run(0.5f);
        _fingers.Select(field.Transform.Position);
        _fingers.Press("Plant");
        _fingers.Wait(2);
        _fingers.Press("potato_plant");
        _fingers.Wait();
        var (place, cancel) = (MiddleOf(Control("place")), MiddleOf(Control("cancel")));
        foreach (var bed in field.Slots.Take(6))
        {
            _fingers.UseTool(bed.Transform.Position);
            Assert.Equal((place, cancel), (MiddleOf(Control("place")), MiddleOf(Control("cancel"))));
        }
        // Shows that the six uses really planted something; without it the buttons might have
        // stood still just because nothing happened.
        Assert.Equal(6, field.Decorations.Count);
    }

    [Theory]
    [InlineData(1280, 720, 1)]
    [InlineData(1280, 720, 1.3f)]
    [InlineData(1024, 768, 1)]
    public void The_helm_stays_where_it_is_while_somebody_speaks(int width, int height, float interfaceScale)
    {
        Screen.Set(new(width, height));
        SettingsEvent.DispatchUIScaleChangedEvent(interfaceScale);
        _fingers.Press("Chart");
        _fingers.Wait(1);
        // ToList fixes the places before the talk begins. Left as a query, both sides of the
        // comparison would be measured during the talk and be equal whatever had moved.
        var places = Shown.Select(MiddleOf).ToList();
        _town.Talk("fit_to_carry");
        _fingers.Wait(2);
        Assert.True(_town.Box.IsShown);
        Assert.Equal(places, Shown.Select(MiddleOf));
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(1024, 768)]
    public void What_a_tool_says_never_lies_on_a_button(int width, int height)
    {
        Screen.Set(new(width, height));
        _fingers.Wait();
        // Overlaps are collected rather than asserted at once, so that one run names every tool,
        // point and button concerned.
        List<string> faults = [];
        foreach (var tool in new[] { "swimming_marker", "place_building" })
        {
            if (tool == "swimming_marker") _fingers.TakeBuoy();
            else _fingers.TakeCard("crate_stack");
            // The two tools speak through different objects: the buoy through the shared tooltip
            // panel, the building through its own preview tooltip.
            RectTransform note = tool == "swimming_marker"
                ? (RectTransform)TooltipPanel.Instance!.SceneObject.Find("Items")!.Transform
                : BuildablePreviewTooltip.Instance!.RectTransform;
            for (var i = 0; i < 100; i++)
            {
                // Takes the middles of a grid of 10 by 10 fields. For i = 37 on 1280 by 800 this
                // is (7.5, 3.5) / 10 of the screen, or (960, 280).
                var place = Screen.Size * new Vector2(i % 10 + 0.5f, i / 10 + 0.5f) / 10;
                // Where something lies in front, a tap would go to that instead of aiming the
                // tool, so such points are left out.
                if (Front(place).Exists()) continue;
                _fingers.Tap(place);
                Assert.True(note.SceneObject.ActiveInHierarchy, $"{tool} at {place}");
                faults.AddRange(Shown.Where(control => control.RectTransform.ScreenRect.Overlaps(note.ScreenRect))
                    .Select(control => $"{tool} at {place}: {control.Id}"));
            }
            _fingers.PutToolAway();
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void A_sign_explains_itself_beside_the_finger_wherever_the_water_was_touched()
    {
        // Touches the water away from the sign first, so that a tooltip placed by the last point
        // on the water would fail the range below.
        _fingers.Tap(new Vector2(300, 500));
        var chart = OneDevice.Find("Chart");
        var finger = _fingers.Hold(chart);
        _fingers.Wait(1);
        var tooltip = (RectTransform)TooltipPanel.Instance!.SceneObject.Find("Box")!.Transform;
        Assert.True(tooltip.SceneObject.ActiveSelf);
        // The middle of the sign has to lie within the width of the tooltip, with 20 pixels to
        // spare on either side.
        Assert.InRange(MiddleOf(chart).X, tooltip.ScreenRect.Min.X - 20, tooltip.ScreenRect.Max.X + 20);
        _fingers.Up(finger);
        // He has read what it is, and hasn't pressed it.
        Assert.False(WorldMapManager.WorldMap!.IsOpen);
    }

    [Fact]
    public void Reading_a_card_doesnt_take_it_and_the_controls_dont_hide_what_it_says()
    {
        _fingers.Tap("build");
        var finger = _fingers.Hold(OneDevice.Find("walkway"));
        _fingers.Wait(1);
        var card = Scenes.FindFirst<BuildableTooltip>()!;
        // The card is drawn above the controls, so it may overlap them and still be read.
        Assert.True(card.Get<Canvas>()!.SortingOrder > WrackleMobileControls.Instance!.Get<Canvas>()!.SortingOrder);
        _fingers.Up(finger);
        // Lifting the finger after a long hold leaves the hand empty, while the short press that
        // follows takes the same card.
        Assert.Null(GameManager.CursorManager!.Properties);
        _fingers.Press("walkway");
        Assert.NotNull(GameManager.CursorManager.Properties);
    }

    [Fact]
    public void Tapping_on_after_a_talk_doesnt_press_the_tools_buttons_that_take_its_place()
    {
        _fingers.TakeBuoy();
        _town.Talk("fit_to_carry");
        _fingers.Wait(1);
        // Read while the prompt is there, because the box is gone by the time of the last tap.
        var place = MiddleOf(_town.Box.AdvancePrompt);
        // The limit of 20 ends the loop if the box never closes; the assertion below then reports
        // it. The tap after the loop is the one that might hit a button of the tool, and the tool
        // must still be in hand after it.
        for (var taps = 0; taps < 20 && _town.Box.IsShown; taps++) _fingers.Tap(place);
        _fingers.Tap(place);
        Assert.False(_town.Box.IsShown);
        Assert.NotNull(GameManager.CursorManager!.Properties);
    }

    [Fact]
    public void A_mark_shows_where_the_tool_is_aimed_and_a_new_one_is_aimed_at_nothing_hidden()
    {
        _fingers.Tap(new Vector2(300, 500));
        // This is the last point touched before the menu opens. The new tool must not take it over
        // as its aim but begin in the middle of the screen, at (640, 400).
        var drawer = new Vector2(255, 190);
        _fingers.Tap(drawer);
        _fingers.Tap("build");
        _fingers.Press("walkway");
        Assert.Equal(Screen.Size / 2, WrackleTouchInput.Position);

        _fingers.PutToolAway();
        Assert.Null(Scenes.FindFirst<Crosshair>());
        _fingers.TakeBuoy();
        _fingers.Tap(new Vector2(300, 500));
        Assert.InRange(Vector2.Distance(new(300, 500), MiddleOf(Scenes.FindFirst<Crosshair>()!)), 0, 1);
    }

    [Fact]
    public void The_editor_shows_the_controls_where_they_stand_while_nothing_is_open()
    {
        // Opens the editor, notes where each control stands and leaves through "Discard", so that
        // a call changes nothing for the next. Controls is read rather than Shown, which brings in
        // the hidden ones too.
        string[] Places()
        {
            Edit();
            var places = WrackleMobileControls.Instance!.Controls.Select(one => $"{one.Id} {MiddleOf(one)}").ToArray();
            _fingers.Press("Discard");
            return places;
        }
        var usual = Places();
        var faces = Scenes.FindAll<DrifterOverviewToggle>()[0].Get<Selectable>()!;
        _fingers.Press(faces);
        Assert.Equal(usual, Places());
        _fingers.Press(faces);
        GameManager.UIManager!.DisplayPanel(PanelID.BuildableCreation);
        GameManager.UIManager.DisplayPanel(_town.Heart);
        _fingers.Wait(1);
        Assert.Equal(usual, Places());
    }

    [Fact]
    public void A_control_dropped_on_another_pushes_it_aside_for_as_long_as_it_stays_there()
    {
        // "taken" is where "build" stands at first and "first" where "center" does. Each Drag
        // begins where "center" is at that moment, so the order of the drags matters.
        var (taken, first) = (MiddleOf(Control("build")), MiddleOf(Control("center")));
        Edit();
        _fingers.Drag(first, taken);
        Assert.NotEqual(taken, MiddleOf(Control("build")));
        // Once "center" has gone back, "build" must return to its own place: being pushed aside
        // isn't remembered as a move.
        _fingers.Drag(taken, first);
        AssertPlaces(taken, first);

        _fingers.Drag(first, taken);
        var aside = MiddleOf(Control("build"));
        Assert.False(Control("build").RectTransform.ScreenRect.Overlaps(Control("center").RectTransform.ScreenRect));
        _fingers.Press("Save");
        // The new copy knows the layout from the preferences alone, so this shows that the place
        // of the pushed button was saved along with that of the dragged one.
        Restart();
        AssertPlaces(aside, taken);

        Edit();
        _fingers.Press("Defaults");
        AssertPlaces(taken, first);
        // "Defaults" shows the usual places at once but stores nothing until "Save", so "Discard"
        // brings the saved layout back.
        _fingers.Press("Discard");
        AssertPlaces(aside, taken);

        Edit();
        _fingers.Press("Defaults");
        _fingers.Press("Save");
        AssertPlaces(taken, first);
        // Saving the defaults removes the stored places instead of writing the usual ones, so no
        // key of the layout may be left in the file.
        Assert.DoesNotContain("TouchLayout", File.ReadAllText(Path.Combine(App.DataFolder, "preferences.txt")));

        static void AssertPlaces(Vector2 build, Vector2 center)
        {
            // A button yields a little to the finger that takes it.
            Assert.InRange(Vector2.Distance(build, MiddleOf(Control("build"))), 0, 4);
            Assert.InRange(Vector2.Distance(center, MiddleOf(Control("center"))), 0, 4);
        }
    }

    [Theory]
    [InlineData("NaN", "0.5")]
    [InlineData("0.5", "Infinity")]
    [InlineData("0.5", "")]
    public void A_stored_place_that_is_no_number_counts_as_missing(string x, string y)
    {
        // In each case one coordinate is a good 0.5 and the other is not a finite number. The pair
        // counts as a whole, so the good one must have no effect either.
        var usual = MiddleOf(Control("center"));
        Preferences.Set("Wrackle.TouchLayout.center.x", x);
        Preferences.Set("Wrackle.TouchLayout.center.y", y);
        Restart();
        Assert.Equal(usual, MiddleOf(Control("center")));
    }

    [Fact]
    public void The_settings_open_the_editor_for_a_mouse_too_and_cancel_closes_only_the_editor()
    {
        _town.Game.Tap(Key.Escape);
        foreach (var name in new[] { "Settings", "Input", "EditTouchLayout" })
        {
            // Each click opens the window that holds the next button, which has to be there before
            // it can be found.
            _fingers.Wait();
            _town.Game.Click(OneDevice.Find(name));
        }
        Assert.Equal(World, ShownIds);
        // In the editor a control is something to be moved, so a click on "build" must not open
        // the building menu.
        _town.Game.Click(Control("build"));
        Assert.False(GameManager.UIManager!.IsPanelOpen(PanelID.BuildableCreation));

        _town.Game.Tap(Key.Escape);
        _fingers.Wait();
        Assert.Equal("", ShownIds);
        // One Escape closes the editor and nothing more: the settings from which it was opened
        // must still be there.
        Assert.Single(Scenes.FindAll<MasterSettingsWindow>());
    }
}
