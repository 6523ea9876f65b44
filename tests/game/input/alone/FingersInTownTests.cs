/*
 * Tests touch behaviour that has no equal on other devices: long holds that explain, double taps,
 * drags by a handle, and taps that must not fall through to the town or the chart. Each test
 * starts a town through the shared base class and gets a player, cast to Fingers where it needs
 * raw touches. Many tests make a gesture that should do nothing and then a close relative that
 * should work, which shows that the first was aimed at a live target.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>What fingers do in a town in their own way.</summary>
public sealed class FingersInTownTests : OneDeviceInTown
{
    [Fact]
    public void A_tap_on_the_chart_plans_a_course_that_its_button_sails()
    {
        var player = (Fingers)Start(DeviceKind.Touch);
        var start = _town.Position;
        player.Press("Chart");
        player.Wait(1);
        // The tap is off the middle of the screen, so that the course leads away from where the
        // town lies.
        player.Tap(Screen.Size / 2 + new Vector2(90, 60));
        player.Wait(0.5f);
        player.Press("SetSail");
        player.Wait(5);
        player.Press("MapButton");
        player.Wait(1);
        Assert.True(Vector3.Distance(start, _town.Position) > 5);
    }

    [Fact]
    public void Quick_taps_past_the_end_of_a_talk_plan_no_course_on_the_chart_behind_it()
    {
        // A talk of two lines, much shorter than the seven taps that follow, so several of them
        // come after its end.
        var player = (Fingers)Start(DeviceKind.Touch, content: """
            DialogueTreeProperties offer: { script: { main: [Tea?, Good.] } }
            """);
        // A planned course is recognised by its button, which exists only then.
        static bool IsCoursePlanned() => Scenes.FindFirst<MovementEventButton>().Exists();
        player.Press("Chart");
        player.Wait(1);
        _town.Talk("offer");
        player.Wait(1);
        // Taken while the talk is open, since the prompt can't be asked for its place once it is
        // gone.
        var spot = Fingers.MiddleOf(DialoguePanel.Instance!.AdvancePrompt);
        player.Pace = 0.25f;
        for (var taps = 0; taps < 7; taps++) player.Tap(spot);
        Assert.Equal((false, false), (Talks.AreGoingOn, IsCoursePlanned()));
        // After a pause the same spot does plan a course. Without this, the check above would also
        // pass on a spot where the chart takes no taps.
        player.Wait(1);
        player.Tap(spot);
        Assert.True(IsCoursePlanned());
    }

    [Fact]
    public void A_finger_that_reads_about_a_good_keeps_it_and_a_double_tap_throws_one_overboard()
    {
        var player = (Fingers)Start(DeviceKind.Touch, "driftwood 3");
        player.Select(Construction.TownheartPosition);
        player.Press("Store");
        var good = Scenes.FindAll<InventoryViewSelectable>()[0];
        var finger = player.Hold(good);
        player.Wait(1);
        Assert.Contains("double tap throws one", TooltipPanel.Instance!.GetInChildren<Label>()!.PlainText);
        // Lifting the finger after reading must not count as the first half of a double tap.
        player.Up(finger);
        // A second single tap. Up waits after each lift, so the two stay apart and all three
        // pieces are still there.
        player.Up(player.Hold(good));
        Assert.Equal(3, _town.Stock("driftwood"));
        // Exactly one piece goes: 3 becomes 2.
        player.DoubleTap(good);
        Assert.Equal(2, _town.Stock("driftwood"));
    }

    /// <summary>
    /// Once with nothing in store and once with plenty, because a card should explain itself either
    /// way and a long hold should never take it in hand.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("driftwood 30")]
    public void What_a_held_card_says_stays_to_be_read_and_a_tap_beside_it_puts_it_away(string stock)
    {
        var player = (Fingers)Start(DeviceKind.Touch, stock);
        player.Open(PanelID.BuildableCreation);
        player.Wait(1);
        var finger = player.Hold(OneDevice.Find("walkway"));
        player.Wait(1.5f);
        player.Up(finger);
        // The text has to outlast the finger, so it is looked for a second after the lift.
        player.Wait(1);
        Assert.Null(Tool);
        Assert.NotNull(Scenes.FindFirst<BuildableTooltip>());
        player.Tap(Screen.Size * new Vector2(0.6f, 0.6f));
        player.Wait(1);
        Assert.Null(Scenes.FindFirst<BuildableTooltip>());
    }

    [Fact]
    public void Fingers_type_a_limit_on_a_board_of_digits()
    {
        var player = Start(DeviceKind.Touch);
        // Makes the game show its own board of letters instead of relying on a keyboard of the
        // system.
        TextEntry.HasScreenKeyboard.Value = false;
        _town.Place("workshop", (-9, 0), finished: true);
        GameManager.UIManager!.DisplayPanel(PanelID.ResourceManagementPanel);
        player.Wait(1);
        var limit = Scenes.FindAll<ResourceManagementInputField>()[0];
        player.Press(limit.GetInChildren<InputField>()!);
        var keys = Scenes.FindFirst<LetterBoard>()!.GetAllInChildren<Label>();
        // Compares the labels in their order, so a further key with a label on it would fail here
        // too.
        Assert.Equal("1234567890", string.Concat(keys.Select(key => key.Text)));
        player.Write("777");
        // A long hold has to empty the whole field. Were a single 7 left, the limit below would be
        // 7120 and not 120.
        var delete = ((Fingers)player).Hold(OneDevice.Find("Delete"));
        player.Wait(1.5f);
        ((Fingers)player).Up(delete);
        player.Write("120");
        player.Press("Ok");
        Assert.Equal(120, GameManager.ResourceManager!.ReturnResourceLimit(limit.ItemProperties));
    }

    [Fact]
    public void A_finger_that_reads_about_a_batch_leaves_it_in_the_queue_and_a_tap_cancels_it()
    {
        var player = (Fingers)Start(DeviceKind.Touch, "old_net 7");
        var workshop = _town.Place("workshop", (-9, 0), finished: true).Get<Producer>()!;
        // Put in the queue directly, so the test begins with exactly one batch to hold.
        workshop.QueueRecipe(workshop.Recipe("twist_rope"));
        GameManager.UIManager!.DisplayPanel(workshop.Buildable);
        player.Wait(1);
        var batch = Scenes.FindFirst<ProductionPanel>()!.SceneObject.Find("Queue")!.GetInChildren<Button>()!;
        var finger = player.Hold(batch);
        player.Wait(1.5f);
        player.Up(finger);
        Assert.Single(workshop.QueuedRecipes);
        // The same button with a short press, which shows that the hold before was on the right
        // thing.
        player.Press(batch);
        Assert.Empty(workshop.QueuedRecipes);
    }

    [Fact]
    public void What_a_buoy_would_gather_is_not_written_over_a_window_or_a_menu()
    {
        var player = (Fingers)Start(DeviceKind.Touch);
        _town.Float("driftwood 3", (-9, 6));
        player.TakeBuoy();
        // The town's places are pairs on the ground: (-9, 6) there is x = -9 and z = 6 here.
        player.Tap(CameraController.MainCamera!.WorldToScreen(new(-9, 0, 6)).AsVector2());
        Assert.NotEmpty(Scenes.FindAll<TooltipItemSlot>());
        foreach (var window in new[] { PanelID.GameMenu, PanelID.TechTreePanel })
        {
            GameManager.UIManager!.DisplayPanel(window);
            player.Wait(1);
            Assert.Empty(Scenes.FindAll<TooltipItemSlot>());
            GameManager.UIManager.ClosePanel(window);
            player.Wait(1);
            // The slots come back after each window, so they were only hidden and the buoy is
            // still in hand.
            Assert.NotEmpty(Scenes.FindAll<TooltipItemSlot>());
        }
    }

    [Fact]
    public void A_finger_that_drags_a_building_leaves_the_view_where_it_is()
    {
        var player = (Fingers)Start(DeviceKind.Touch);
        var heart = CameraController.MainCamera!.WorldToScreen(Construction.TownheartPosition).AsVector2();
        // Compared exactly below: even a slight shift of the view during the drag fails.
        var view = CameraController.OwnPlace;
        player.Drag(heart, heart + new Vector2(90, 0));
        Assert.Equal(view, CameraController.OwnPlace);
    }

    [Fact]
    public void A_tap_on_a_grey_button_says_why_long_enough_to_be_read()
    {
        var player = Start(DeviceKind.Touch);
        // Time stands still in the town, yet the bubble must still appear and go away again.
        GameSpeedManager.ToggleGameSpeedZero();
        GameManager.UIManager!.DisplayPanel(PanelID.DailyReportPanel);
        player.Wait(1);
        ((Fingers)player).Tap(Fingers.MiddleOf(OneDevice.Find("Previous")));
        var bubble = TooltipPanel.Instance!.SceneObject.Find("Error")!;
        player.Wait(2);
        Assert.Equal((true, "This is the first."), (bubble.ActiveSelf, bubble.GetInChildren<Label>()?.Text));
        // Seven seconds after the tap it must be gone. Together with the check at two seconds this
        // bounds how long it stays.
        player.Wait(5);
        Assert.False(bubble.ActiveSelf);
    }

    [Fact]
    public void A_finger_gets_to_an_older_notice()
    {
        var player = (Fingers)Start(DeviceKind.Touch);
        foreach (var drifter in _town.Drifters)
            NotificationHandler.AddNotification(Assets.Get<NotificationProperties>("notice_boat_abandoned"),
                new AgentObjectOfInterest(drifter));
        player.Wait(1);
        // Looked up again at every tap, because the lines move when the log opens or closes.
        NotificationLogLine LineOf(Agent drifter) => Scenes.FindAll<NotificationLogLine>()
            .Single(line => line.Data?.ObjectOfInterest is AgentObjectOfInterest target && target.Agent == drifter);
        void Tap(Agent drifter)
        {
            player.Tap(Fingers.MiddleOf(LineOf(drifter)));
            player.Wait(0.5f);
        }
        var log = Scenes.FindFirst<NotificationLog>()!;
        // The first tap on a closed log only opens it, so nothing is selected yet.
        Tap(_town.Drifters[1]);
        Assert.Equal((true, null), (log.IsOpen, Selector.Selection));
        // A tap on the open sea closes the log again, which puts the next part back at its start.
        player.Select(new(18, 0, 0));
        player.Wait(0.5f);
        Assert.False(log.IsOpen);

        // The first of these opens the log and the second follows the line it hits, which selects
        // the other drifter and closes the log.
        Tap(_town.Drifters[1]);
        Tap(_town.Drifters[0]);
        Assert.Equal((false, _town.Drifters[0].SelectionLink), (log.IsOpen, Selector.Selection));
    }

    [Fact]
    public void A_tap_on_a_grey_card_tells_what_is_missing()
    {
        var player = (Fingers)Start(DeviceKind.Touch);
        player.TakeCard("crate_stack");
        player.Wait(1);
        // The tap gives no tool, just the explanation, and a tap elsewhere removes it.
        Assert.Null(Tool);
        Assert.Single(Scenes.FindAll<BuildableTooltip>());
        player.Tap(Screen.Size * new Vector2(0.6f, 0.4f));
        player.Wait(1);
        Assert.Empty(Scenes.FindAll<BuildableTooltip>());
    }

    [Theory]
    [InlineData(1f)]
    [InlineData(1.25f)]
    [InlineData(1.5f)]
    public void The_arrow_that_shows_the_way_home_lies_on_no_board(float interfaceScale)
    {
        var player = Start(DeviceKind.Touch, "driftwood 6");
        GameManager.UIManager!.DisplayPanel(_town.Place("workshop", (-9, 0), finished: true));
        Settings.Instance!.GraphicsPlayerData.UIScale = interfaceScale;
        SettingsEvent.DispatchUIScaleChangedEvent(interfaceScale);
        player.Wait(1);
        var arrow = (RectTransform)Scenes.FindFirst<TownheartTracker>()!.Transform.GetChild(0);
        List<PointerHit> hits = [];
        List<string> covered = [];
        // Goes round in 24 directions, so the arrow visits all sides of the screen.
        for (var angle = 0; angle < 360; angle += 15)
        {
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            // The view stands on a circle of 150 around the raft: angle 0 gives (150, 0, 0) and
            // angle 90 gives (0, 0, 150).
            CameraController.Instance!.Transform.Position = new(cos * 150, 0, sin * 150);
            player.Wait(0.1f);
            if (!arrow.SceneObject.ActiveInHierarchy) continue;
            var area = arrow.ScreenRect;
            // Only the four corners are probed. Hits on the arrow itself don't count, all others
            // on a canvas do.
            foreach (var corner in new[] { area.Min, area.Max, new(area.Min.X, area.Max.Y), new(area.Max.X, area.Min.Y) })
            {
                EventSystem.Current!.RaycastAll(corner, hits);
                covered.AddRange(hits.Where(hit => hit.Canvas.Exists() && !hit.Object!.Transform.IsChildOf(arrow))
                    .Select(hit => $"{angle}: {hit.Object!.Transform.HierarchyPathToString()}"));
            }
        }
        Assert.True(covered.Count == 0, string.Join('\n', covered));
    }

    [Theory]
    [InlineData(PanelID.BuildableCreation)]
    [InlineData(PanelID.DecorationCreation)]
    public void A_tap_between_two_buttons_of_a_row_doesnt_reach_the_town_behind(PanelID drawer)
    {
        const float WidestGap = 6;
        Start(DeviceKind.Touch).Open(drawer);
        _town.Run(1);
        var rows = Selectable.All.GroupBy(button => button.Transform.Parent, button => button.RectTransform.ScreenRect);
        // Each button is paired with each one under the same parent, sideways and along y. Two of
        // them from x = 0 to 40 and from 44 to 84 at one height give a gap of length 4 around x =
        // 42. Pairs in the wrong order come out longer than WidestGap, and touching ones have
        // length 0, so both drop out.
        var gaps =
            from row in rows
            from one in row
            from next in row
            let gap = Rect.Between(new(one.Max.X, one.Center.Y), next.Min with { Y = next.Center.Y })
            let below = Rect.Between(new(one.Center.X, one.Max.Y), next.Min with { X = next.Center.X })
            from between in new[] { gap, below }
            where between.Size.Length() is > 0 and < WidestGap
            select (Row: row.Key!.HierarchyPathToString(), between.Center);
        // Without this the next check would pass on an empty list.
        Assert.NotEmpty(gaps);
        Assert.DoesNotContain(gaps, gap => !Fingers.Front(gap.Center).Exists());
    }

    [Fact]
    public void A_finger_moves_a_row_of_the_standing_orders_by_its_handle_and_scrolls_the_list_elsewhere()
    {
        var player = (Fingers)Start(DeviceKind.Touch);
        // Makes the list longer than its view, or there would be nothing to scroll.
        for (var i = 0; i < 20; i++) GameManager.AgentManager!.SpawnStartingAgent(AgentDescriptor.CreateInstance());
        GameManager.UIManager!.DisplayPanel(PanelID.OrderPanel);
        player.Wait(1);
        var list = Scenes.FindFirst<DraggableScrollRect>()!.ScrollRect;
        AssignmentPanelEntry[] Rows() => [.. list.Content!.SceneObject.GetAllInChildren<AssignmentPanelEntry>()];
        var usual = Rows();
        var row = usual[7];
        // Four rows upwards, which should take the row from index 7 to index 3.
        var up = new Vector2(0, 4 * row.RectTransform.ScreenRect.Height);
        UiElement PartOf(string path) => row.SceneObject.Find(path)!.Get<Image>()!;
        foreach (var part in new[] { row.GetInChildren<AssignmentBox>()!, PartOf("Who/Face"), PartOf("Who") })
        {
            // Each part is dragged from the same scroll position, and MiddleOf is read only after
            // the list has come to rest there.
            list.GoToTop();
            player.Wait();
            player.Drag(Fingers.MiddleOf(part), Fingers.MiddleOf(part) + up);
            // The list has moved down from 1, which is its top, while the order of the rows has
            // stayed.
            Assert.True(list.NormalizedPosition.Y < 0.9f, part.Name);
            Assert.Equal(usual, Rows());
        }
        list.GoToTop();
        player.Wait();
        var handle = Fingers.MiddleOf(PartOf("Who/Grip"));
        player.Drag(handle, handle + up);
        Assert.Equal(row, Rows()[3]);
        // The reverse of the drags above: the row has moved and the list has not.
        Assert.Equal(1, list.NormalizedPosition.Y, 0.001f);
    }

    [Fact]
    public void A_finger_moves_a_buoy_in_the_list_by_its_sign_only()
    {
        var player = (Fingers)Start(DeviceKind.Touch);
        foreach (var x in (float[])[-60, 60])
        {
            _town.Float("driftwood 1", (x, 0));
            _town.Mark((x, 0), size: 0);
        }
        GameManager.UIManager!.DisplayPanel(PanelID.MarkerOrderPanel);
        player.Wait(1);
        MarkerOrderPanelEntry Row(int place) =>
            Scenes.FindAll<MarkerOrderPanelEntry>().Single(row => row.ReturnPanelIndex() == place);
        // Keeps hold of this row itself, so its index can be asked again after it has moved.
        var last = Row(1);
        void Drag(string part)
        {
            // The finger goes straight up to the height of the first row and keeps its x.
            var start = ((RectTransform)last.SceneObject.Find(part)!.Transform).ScreenRect.Center;
            player.Drag(start, start with { Y = Fingers.MiddleOf(Row(0)).Y });
        }
        Drag("Items");
        Assert.Equal((1, true), (last.ReturnPanelIndex(), GameManager.UIManager.IsPanelOpen(PanelID.MarkerOrderPanel)));
        Drag("Kind");
        Assert.Equal(0, last.ReturnPanelIndex());
    }
}
