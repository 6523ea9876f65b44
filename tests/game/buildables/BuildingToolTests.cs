/*
 * Plays a player who builds: the tests move a pointer, press keys and tap in a running town, then
 * compare what was placed with what the preview, its tooltip and the cards say. xUnit makes a new
 * instance for each case, so the constructor starts a town with its hands and Dispose ends it. A
 * test usually sets the town up, takes a tool through the hands, points or clicks, and runs the
 * game briefly where the interface has to catch up. Some change private game values first, so that
 * one limit alone decides the answer.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using WrackleGame;
using static Wrackle.Tests.BuildingHands;

namespace Wrackle.Tests;

public sealed class BuildingToolTests : IDisposable
{
    /// <summary>
    /// Eighteen driftwood pay for three crate stacks but not for a fourth, and the tests on
    /// shortage and on weight count on that. Another amount here changes which reason they meet
    /// first.
    /// </summary>
    readonly Town _town = Town.Start(drifters: 1, stock: "driftwood 18");
    readonly BuildingHands _hands;

    /// <summary>
    /// The hands need the town, and a field initialiser cannot read another instance field, so they
    /// are made here, after the town has started.
    /// </summary>
    public BuildingToolTests() => _hands = new(_town);

    /// <summary>
    /// Asks the town again at each use, so an assertion after a click sees the new stack. The tests
    /// read the newest one at the end of the list.
    /// </summary>
    List<Buildable> Stacks => _town.Buildings("crate_stack");

    public void Dispose() => _town.Dispose();

    /// <summary>
    /// With snapping on, 1.3 along the edge becomes 1; with it off it stays 1.3. The coordinate
    /// across the edge comes from the dock either way, so 6.8 becomes 6. The last row has snapping
    /// off and still ends at -5, because the pointer at -6 is past the end of that edge.
    /// </summary>
    [Theory]
    [InlineData(1.3f, 6.8f, true, 1, 6, 180)]
    [InlineData(1.3f, 6.8f, false, 1.3f, 6, 180)]
    [InlineData(4.2f, -0.8f, true, 7, -1, 270)]
    [InlineData(7.5f, 5.5f, true, 7, 4, 270)] // Past the corner, and more to the side.
    [InlineData(-6, -7.5f, false, -5, -6, 0)]
    public void A_building_docks_to_the_nearest_edge_with_its_door_to_the_deck(
        float pointerX, float pointerZ, bool snaps, float x, float z, float heading)
    {
        Settings.Instance!.GameplayPlayerData.SnapBuilding = snaps;
        _hands.Take("crate_stack");
        _hands.Click(pointerX, pointerZ);

        var stack = Assert.Single(Stacks);
        AssertAt(x, z, stack.Transform.Position);
        Assert.Equal(heading, stack.Transform.Rotation.Euler().Y, 0.1f);
        // Docking must also tie the stack to the heart, and to nothing else. Without the
        // keep-building key the tool is put down after one placement, hence the null below.
        Assert.Equal([_town.Heart], stack.Get<Construction>()!.NeighbourConstructions.Select(other => other.Buildable));
        Assert.Null(Tool);
    }

    [Fact]
    public void With_the_keep_building_key_the_tool_stays_steps_aside_for_the_last_one_and_turns_red_when_the_wood_is_gone()
    {
        // The game speed goes to zero before anything is placed, so placing and the tooltip have
        // to work while the town's time stands still.
        GameSpeedManager.ToggleGameSpeedZero();
        _hands.Take("crate_stack");
        _hands.Hold(Key.LeftShift);
        _hands.Click(0, 6);
        _hands.Click(1, 6);
        _hands.Click(-1, 6);
        // The pointer moves by only 1, yet the stacks stand 4 apart: a click that would overlap
        // the last stack slides along the edge to the next free place, to 4 for the pointer at 1
        // and to -4 for -1.
        Assert.Equal([0, 4, -4], Stacks.Select(stack => MathF.Round(stack.Transform.Position.X, 2)));

        _hands.Click(0, -6);
        // The two flags differ on purpose here. The opposite edge is free, so CanPlace holds,
        // while IsValid also counts the materials and fails. Salvaging one stack frees enough of
        // them to turn the preview green without moving the pointer.
        Assert.Equal((3, true, false), (Stacks.Count, Preview.CanPlace, Preview.IsValid));
        Assert.Equal("Too little of its materials is free", BuildablePreviewTooltip.Instance!.Reason);
        Stacks[0].Salvage();
        _town.Run(0.1f);
        Assert.Equal((true, null), (Preview.IsValid, BuildablePreviewTooltip.Instance.Reason));
    }

    [Theory]
    [InlineData("crate_stack")]
    [InlineData("mooring_point")]
    [InlineData("treadwheel")]
    [InlineData("walkway")]
    public void Wherever_a_tool_points_the_preview_is_green_or_has_a_reason(string building)
    {
        // The materials, the stacks around the heart and the mooring point give the pointer a mix
        // of free, blocked and unreachable places, so that both answers can turn up.
        _town.Give("planks 20, rope 6");
        foreach (var (x, z) in new[] { (7, 2), (7, -2), (-3, 6), (3, -6), (-7, -2) })
            _town.Place("crate_stack", at: (x, z), finished: true);
        _town.Place("mooring_point", at: (-8, 2), finished: true);
        _town.Run(1);
        _hands.Take(building);
        var seen = new HashSet<bool>();
        for (var x = -21; x <= 21; x += 3)
            for (var z = -15; z <= 15; z += 3)
            {
                _hands.Point(x, z);
                // A walkway is drawn between two ends and has no single preview, so before the
                // first click its start preview is the one to ask.
                var isValid = (Tool is LineConstructionCursorProperties line ? line.StartPreview! : Preview).IsValid;
                var reason = BuildablePreviewTooltip.Instance!.Reason;
                // The pattern binds tighter than the comparison, so this reads as isValid ==
                // (reason is null): a green preview with a reason fails just as a red one without
                // any does.
                Assert.True(isValid == reason is null, $"{x}, {z}: {isValid}, {reason}");
                seen.Add(isValid);
            }
        // The set holds at most true and false, so a count of 2 proves that the sweep met both.
        // Otherwise a tool that is red everywhere would pass.
        Assert.Equal(2, seen.Count);
    }

    [Theory]
    [InlineData("crate_stack")]
    [InlineData("mooring_point")]
    [InlineData("SalvagingBoat")]
    [InlineData("walkway")]
    public void What_a_tap_would_build_does_not_depend_on_the_taps_before(string building)
    {
        _town.Give("planks 20, rope 6");
        foreach (var (x, z) in new[] { (7, 2), (7, -2), (-3, 6), (3, -6), (-7, -2) })
            _town.Place("crate_stack", at: (x, z), finished: true);
        _town.Place("mooring_point", at: (-8, 2), finished: true);
        _town.Run(1);
        var fingers = new Fingers(_town.Game);
        _hands.Take(building);
        _town.Run(1);
        // Takes ground points from -12 to 12 and from -8 to 8 in steps of 2, 117 in all, and keeps
        // those that land in the safe area with nothing in front of them, since a tap elsewhere
        // would not reach the water or the deck.
        var places =
            from x in Enumerable.Range(-6, 13)
            from z in Enumerable.Range(-4, 9)
            let point = CameraController.MainCamera!.WorldToScreen(new(2 * x, 0, 2 * z))
            let place = new Vector2(point.X, point.Y)
            where Screen.SafeArea.Contains(place) && !Fingers.Front(place).Exists()
            select place;
        // The query is lazy and depends on the camera. Fixing it in an array keeps the same taps
        // for both rounds.
        var taps = places.ToArray();
        Assert.True(taps.Length > 40);
        // The first round taps in grid order and remembers each answer. The two checks after it
        // make sure that both a place and a refusal occur.
        var answers = taps.ToDictionary(tap => tap, Answer);
        Assert.Contains(answers.Values, answer => answer is not null);
        Assert.Contains(null, answers.Values);
        // The second round repeats the taps in a scrambled order that is the same on each run: a
        // tap at (100, 50) sorts by 5000 % 101 = 51. Each tap thus tends to follow another one
        // than before, and must still give its first answer. The tap is in both tuples so that a
        // failure names it.
        foreach (var tap in taps.OrderBy(tap => (int)(tap.X * tap.Y) % 101))
            Assert.Equal((tap, answers[tap]), (tap, Answer(tap)));

        (int, int)? Answer(Vector2 tap)
        {
            fingers.Tap(tap);
            // Each kind of tool keeps its preview elsewhere, so a new kind of cursor in the rows
            // above may need its own arm here.
            BuildablePreview preview = Tool switch
            {
                LineConstructionCursorProperties line => line.StartPreview!,
                BerthCursorProperties boat => boat.Preview!,
                _ => Preview,
            };
            var place = preview.Transform.Position;
            // Rounds to tenths, so 6.98 becomes 70 and small float differences between the rounds
            // do not count. Where the preview is red its position does not matter, and the answer
            // is null.
            return preview.IsValid ? ((int)MathF.Round(place.X * 10), (int)MathF.Round(place.Z * 10)) : null;
        }
    }

    [Theory]
    [InlineData("crate_stack", 7, 7)]
    [InlineData("walkway", 5, 11)]
    public void What_is_held_over_the_water_when_the_window_loses_the_focus_is_built_only_by_the_next_click(
        string kind, float from, float to)
    {
        // Holds the button down by posting the event itself, because a click of the hands would
        // also release it. ReleaseAll then lets go as a lost focus does, and that release must not
        // count as the end of a click: the heart is still alone until the next press.
        _hands.Take(kind);
        _hands.Point(from, 0);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, Mouse.Position));
        _town.Game.Step();
        _hands.Point(to, 0);
        Devices.ReleaseAll();
        _town.Run(0.2f);
        Assert.Equal([_town.Heart], _town.Community.Buildables);
        _hands.Press(MouseButton.Left);
        Assert.NotEqual([_town.Heart], _town.Community.Buildables);
    }

    [Fact]
    public void The_keep_building_key_lays_no_more_than_the_town_can_tow()
    {
        _town.Run(0.1f);
        // Leaves 15 of towing capacity above the town's own weight, enough for one stack and too
        // little for two. The stock would pay for the second, so weight is what refuses it.
        Town.Override(_town.Heart.Get<Engine>()!, "_tugCapacity", Engine.TownWeight + 15);
        _town.Run(0.1f);
        _hands.Take("crate_stack");
        _hands.Hold(Key.LeftShift);
        _hands.Click(0, 6);
        _town.Run(0.1f);
        _hands.Click(0, -6);
        Assert.Equal("Too heavy for the town to tow. Sails and tugs pull more", BuildablePreviewTooltip.Instance!.Reason);
        Assert.Single(Stacks);
    }

    [Fact]
    public void The_card_of_what_the_town_cannot_tow_says_so_but_not_that_of_the_sails_which_add_to_its_pull()
    {
        const string Reason = "Too heavy for the town to tow. Sails and tugs pull more";
        var (store, sails) = (Town.Definition("general_store"), Town.Definition("Sails"));
        // With the usual capacity the card is silent. With only 5 to spare the store is too heavy,
        // while the sails stay buildable, as they raise the very limit that they weigh on.
        Assert.False(CardSays(store, Reason));
        Town.Override(_town.Heart.Get<Engine>()!, "_tugCapacity", Engine.TownWeight + 5);
        _town.Run(0.1f);
        Assert.Equal((true, false), (CardSays(store, Reason), CardSays(sails, Reason)));
    }

    [Fact]
    public void What_makes_sailing_dearer_says_so_on_its_card()
    {
        const string Warning = "Each metre will cost 2 energy, not 1";
        var (light, heavy) = (Town.Definition("walkway"), Town.Definition("general_store"));
        // Sets the heart's weight so that heart and store together make 550, where a metre gets
        // dearer. The walkway is lighter, stays below that and gives no warning.
        Town.Override(_town.Heart.Properties, "_weight", 550 - heavy.GetWeightModeWeight());
        _town.Run(0.1f);

        Assert.Equal((true, false), (CardSays(heavy, Warning), CardSays(light, Warning)));
        var slickHull = Assets.Get<ModuleProperties>("slick_hull");
        _town.Heart.Get<ModuleManager>()!.ActivateModule(slickHull);
        // The module takes a fifth off both prices, 2 to 1.6 and 1 to 0.8, and the card has to
        // show the reduced ones. It is switched off again because the last check expects the plain
        // prices.
        Assert.True(CardSays(heavy, "Each metre will cost 1.6 energy, not 0.8"));
        _town.Heart.Get<ModuleManager>()!.DeactivateModule(slickHull);

        // A walkway comes with the pontoon at its end.
        Town.Override(_town.Heart.Properties, "_weight", 550 - light.GetWeightModeWeight() - 1);
        // The heart and the walkway alone make 549 now, one short of 550, so the warning can come
        // only if the card counts the pontoon's weight as well.
        _town.Run(0.1f);
        Assert.True(CardSays(light, Warning));
    }

    [Fact]
    public void What_a_card_says_is_red_only_while_nothing_can_be_built()
    {
        var store = _town.Place("general_store", at: (0, -7), finished: true);
        _town.Place("rocket", at: (0, 8), finished: true);
        _town.Give("planks 24, fittings 12, bricks 12, rope 12", store);
        // Collects pairs of whether a kind can be built and which sort of line its card shows.
        // Warnings may stand on the card of something that can be built, reasons may not. The
        // first check below keeps the second from passing on an empty set.
        var seen = new HashSet<(bool CanBuild, string Line)>();
        foreach (var kind in BuildableSettings.Current.Buildables.Where(kind => kind.RequiredResources.Length > 0))
        {
            GameManager.UIManager!.StartBuildableTooltipTimer(kind, Scenes.FindFirst<Button>()!.SceneObject, delay: false, false);
            _town.Run(0.1f);
            var lines = Scenes.FindFirst<BuildableTooltip>()!.GetAllInChildren<Label>();
            var canBuild = kind.ReturnCanBePlaced(_town.Community);
            seen.UnionWith(lines.Where(line => line.Name is "Reason" or "Warning").Select(line => (canBuild, line.Name)));
            // Closes this card before the next kind opens its own, so that the lines are read
            // against the right building.
            GameManager.UIManager.ResetBuildableTooltipTimer(kind);
        }
        Assert.Contains((true, "Warning"), seen);
        Assert.DoesNotContain((true, "Reason"), seen);
    }

    /// <summary>
    /// The rows cover a material that is made, one that is found, and one that the town has enough
    /// of. For the last the name has to stand alone on its line, as CardSays compares whole lines.
    /// </summary>
    [Theory]
    [InlineData("forge", "Made by: Tar kiln")]
    [InlineData("research_station", "Found in: Tangle of nets, Slick of bottles")]
    [InlineData("crate_stack", "Driftwood")]
    public void A_card_names_where_what_is_lacking_comes_from(string building, string line) =>
        Assert.True(CardSays(Town.Definition(building), line));

    [Fact]
    public void A_card_names_what_is_lacking_also_while_it_lies_there_for_somebody_else()
    {
        const string Warning = "Too little is free: Driftwood";
        var kind = Town.Definition("crate_stack");
        Assert.False(CardSays(kind, Warning));
        // Reserving 15 of the 18 driftwood leaves 3 free, too few for a stack, although all 18
        // still lie in the town. The card must therefore count what is free, not what is there.
        Assert.True(ResourceManager.TryReserveItems(Town.Kind("driftwood"), 15, out var promised));
        Assert.True(CardSays(kind, Warning));
        promised.ForEach(item => item.CancelReservation());

        // An upgrade, too.
        var shelter = Town.Definition("shelter");
        var material = shelter.UpgradeResources[0].ItemProperties;
        _town.Give($"{material.Name} 1");
        Assert.True(ResourceManager.TryReserveItems(material, 1, out promised));
        // The expected words are worked out before the card opens, while the single item is still
        // reserved, so both describe the same shortage.
        Assert.True(CardSays(shelter, ResourceManager.ExplainShortage(shelter.UpgradeResources), isUpgrade: true));
        promised.ForEach(item => item.CancelReservation());
    }

    /// <summary>As a whole line.</summary>
    static bool IsOnScreen(string words) =>
        Scenes.FindAll<Label>().Exists(label => label.PlainText.Split('\n').Contains(words));

    /// <summary>
    /// Opens the card of a kind without delay, lets the game run so that its texts are filled in,
    /// reads the labels and closes it again. The answer is kept in a variable because the card has
    /// to be read before the reset. The search covers labels outside the card too, so pass words
    /// that nothing else on the screen shows.
    /// </summary>
    bool CardSays(BuildableProperties kind, string words, bool isUpgrade = false)
    {
        GameManager.UIManager!.StartBuildableTooltipTimer(
            kind, Scenes.FindFirst<Button>()!.SceneObject, delay: false, isUpgrade);
        _town.Run(0.2f);
        var says = IsOnScreen(words);
        GameManager.UIManager.ResetBuildableTooltipTimer(kind);
        return says;
    }

    [Fact]
    public void Over_another_building_the_preview_is_red_says_why_and_a_click_does_nothing()
    {
        _town.Place("general_store", at: (0, 7), finished: true);
        _hands.Take("crate_stack");
        _hands.Click(0, 6);
        var tooltip = GameManager.UIManager!.BuildablePreviewTooltip!;
        Assert.Equal((false, true, "In the way: Storehouse"), (Preview.IsValid, tooltip.IsOverlapping, tooltip.Reason));
        Assert.Empty(Stacks);
        // The store covers 8 by 6 squares, and these 48 are all that is blocked: the refused stack
        // has added none.
        Assert.Equal(8 * 6, BuildingGrid.Instance!.BlockedCellCount);

        // The right button puts the tool down, and both the tooltip and the grid have to go with
        // it.
        _hands.Press(MouseButton.Right);
        Assert.Equal((false, false), (tooltip.SceneObject.ActiveSelf, BuildingGrid.Instance.IsOn));
    }

    [Fact]
    public void The_squares_of_a_building_that_is_taken_down_turn_free_while_a_walkway_waits_for_its_second_end()
    {
        var store = _town.Place("general_store", at: (0, 7), finished: true);
        _hands.Take("walkway");
        // The first click fixes the start and the tool then waits for the other end. The grid
        // stays on meanwhile, so it must notice that the store goes without the tool being taken
        // up anew.
        _hands.Click(5, 6);
        _hands.Point(5, 12);
        Assert.NotEqual(0, BuildingGrid.Instance!.BlockedCellCount);
        store.Remove();
        _town.Run(0.2f);
        Assert.Equal((true, 0), (BuildingGrid.Instance.IsOn, BuildingGrid.Instance.BlockedCellCount));
    }

    [Fact]
    public void Wherever_the_pointer_is_the_cost_of_what_is_in_hand_covers_no_board()
    {
        Screen.Set(new(1280, 720));
        _hands.Take("crate_stack");
        var cost = BuildablePreviewTooltip.Instance!;
        List<PointerHit> hits = [];
        List<string> covered = [];
        // Between those at the left there is no room for it.
        for (var x = 320; x < Screen.Size.X; x += 60)
            for (var y = 20; y < Screen.Size.Y; y += 20)
            {
                Devices.Post(new MouseMoved(new(x, y), default));
                _town.Game.Step();
                _town.Game.Step();
                // Where the pointer is over a board itself, the place of the cost is not judged.
                if (WrackleInputManager.IsPointerOverUI) continue;
                var area = cost.RectTransform.ScreenRect;
                // Probes five points along both the top and the bottom edge of the tooltip. A step
                // of 0.25 is exact in a float, so the loop does reach 1 and tests the far corners.
                for (var share = 0f; share <= 1; share += 0.25f)
                    foreach (var height in new[] { area.Min.Y, area.Max.Y })
                    {
                        EventSystem.Current!.RaycastAll(new(area.Min.X + share * area.Width, height), hits);
                        covered.AddRange(hits.Where(hit => hit.Canvas is { Root.Space: not CanvasSpace.World })
                            .Select(hit => $"{x}, {y}: {hit.Object!.Transform.HierarchyPathToString()}"));
                    }
            }
        // The hits are gathered over the whole sweep, so one failure lists each covered board with
        // the pointer positions, without repeats from neighbouring probes.
        Assert.True(covered.Count == 0, string.Join('\n', covered.Distinct()));
    }

    [Fact]
    public void What_is_in_hand_shows_its_cost_and_a_walkway_that_of_its_length()
    {
        _town.Give("planks 1, herb_seed 1");
        _hands.Take("flower_tub");
        Assert.Equal("1 1", CostAt(0, 20));
        _hands.Take("walkway");
        Assert.Equal("1", CostAt(0, 6));
        _hands.Click(0, 6);
        Assert.Equal("1", CostAt(0, 10));
        // The price grows with the length: an end at 10 still costs 1, one at 20 costs 3. It is
        // shown even on open water, where the tub could not be placed.
        Assert.Equal("3", CostAt(0, 20));
        _hands.Press(MouseButton.Right);
        _hands.Press(MouseButton.Right);
        Assert.Equal("", CostAt(0, 20));

        string CostAt(float x, float z)
        {
            _hands.Point(x, z);
            var amounts = GameManager.UIManager!.BuildablePreviewTooltip!.GetAllInChildren<BuildableTooltipItemSlot>()
                .Select(slot => slot.Counter.Text);
            return string.Join(" ", amounts);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_town_that_is_left_with_a_cable_or_a_course_in_hand_is_not_kept_in_memory(bool isCourse)
    {
        _town.Run(0.1f);
        var left = TakeUp(_town, isCourse);
        _town.SaveAndLoad();
        _town.Run(0.1f);
        GC.Collect();
        Assert.False(left.IsAlive);

        // Touches the heart in a frame of its own that is gone before the collection. Inlined, a
        // leftover local could keep the old heart alive and fail the test with no leak in the
        // game.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference TakeUp(Town town, bool isCourse)
        {
            if (isCourse) town.OpenChart();
            else Assets.Get<EnergyGridConnectCursorProperties>("lay_cable").Start(town.Heart.Get<EnergyGridConnector>()!);
            town.Run(0.1f);
            return new(town.Heart);
        }
    }

    [Fact]
    public void Where_no_edge_has_room_the_preview_names_the_way_out()
    {
        // Fills the heart's edges with nine stacks and leaves only the place at (4, 6). A stack or
        // a walkway still fits there, so they are told what to touch, while the workshop is too
        // large for the gap.
        foreach (var side in new[] { -1, 1 })
        {
            _town.Place("crate_stack", at: (7 * side, 2), finished: true);
            _town.Place("crate_stack", at: (7 * side, -2), finished: true);
            _town.Place("crate_stack", at: (-4, 6 * side), finished: true);
            _town.Place("crate_stack", at: (0, 6 * side), finished: true);
        }
        _town.Place("crate_stack", at: (4, -6), finished: true);
        Assert.Equal("It must touch the town's heart or a walkway's side", ReasonFor("walkway"));
        Assert.Equal("No edge has room for it. Lay a walkway first", ReasonFor("workshop"));
        Assert.Equal("It must touch the town's heart or a walkway's side", ReasonFor("crate_stack"));

        // Places the stack that the last ReasonFor left in hand, so that call has to come right
        // before this click. It closes the last gap, and now even a walkway finds no edge.
        _hands.Click(4, 6);
        Assert.Equal("No edge has room for it. Lay a walkway first", ReasonFor("crate_stack"));
        Assert.Equal("No edge is free for it. Take a building down first", ReasonFor("walkway"));

        string? ReasonFor(string building)
        {
            _hands.Take(building);
            _hands.Click(0, 20);
            return BuildablePreviewTooltip.Instance!.Reason;
        }
    }

    /// <summary>
    /// Each row breaks one rule only. At radius 150 the point (0, 20) is near enough but touches
    /// nothing; at radius 5 the edge place (0, 6) would dock but lies one too far out.
    /// </summary>
    [Theory]
    [InlineData(150, 0, 20, "It must touch the town's heart or a walkway's side")]
    [InlineData(5, 0, 6, "Too far from the town's heart")]
    public void On_open_water_or_beyond_the_building_radius_a_click_does_nothing(int radius, float x, float z, string reason)
    {
        Town.Override(GameSettings.Instance!.GameplaySettings, "_constructionRadius", radius);
        _hands.Take("crate_stack");
        _hands.Click(x, z);
        Assert.Equal((false, reason), (Preview.IsValid, BuildablePreviewTooltip.Instance!.Reason));
        Assert.Empty(Stacks);
    }

    [Fact]
    public void A_side_snap_that_is_given_up_leaves_the_building_tied_to_the_walkway_that_it_touches()
    {
        _hands.Hold(Key.LeftShift);
        // With the key held the tool goes on from the end of the first walkway, so a single click
        // lays the second. The key is released before the stacks, which are placed one at a time.
        var near = _hands.Lay((0, 5), (0, 14.5f));
        _hands.Click(0, 23.5f);
        _hands.Hold(Key.LeftShift, false);
        _town.Place("crate_stack", at: (3, 11), finished: true);
        _town.Place("crate_stack", at: (3, 15), finished: true);

        _hands.Take("crate_stack");
        _hands.Point(3, 7);
        // The place behind the first stack lies on the second walkway, and is taken.
        _hands.Click(3, 11.8f);
        // The pointer at 11.8 is over the stack at 11. Sliding away from it would end on the
        // second walkway's side, so the new stack goes back to 7 and must name the first walkway
        // as its only neighbour.
        AssertAt(3, 7, Stacks[^1].Transform.Position);
        Assert.Equal([near.Construction], Stacks[^1].Get<Construction>()!.NeighbourConstructions);
    }

    [Fact]
    public void A_decoration_takes_the_nearest_free_cell_as_it_was_turned_and_the_other_tool_takes_it_away()
    {
        BuildingDevTools.InstantBuild = true;
        _town.Give("herb_seed 2, planks 2");
        var square = _town.Place("square", at: (0, 7), finished: true).Get<DecorationSlots>()!;
        _hands.Take("flower_tub");
        _hands.Hold(Key.Z);
        _hands.Hold(Key.Z, false);
        _hands.Click(0.2f, 7.1f, y: 0.7f);
        // The same click twice: the first tub takes the middle cell, and the second has to move to
        // a neighbouring one, which the distance range below allows for.
        _hands.Click(0.2f, 7.1f, y: 0.7f);
        var (first, second) = (square.Decorations[0], square.Decorations[1]);
        AssertAt(0, 7, first.Transform.Position);
        Assert.InRange(second.Transform.Position.DistanceToLeveled(first.Transform.Position), 1.4f, 2.1f);
        // One press of Z turns the tub by a quarter against the square. The tolerance of 5 degrees
        // leaves room for small deviations of the visual.
        Assert.Equal(90, Angles.Between(first.SpawnedVisual.Transform.Rotation, square.Transform.Rotation), 5f);

        // The removing tool takes only what is finished, so both tubs have to be done before it is
        // tried.
        _town.RunUntil(() => !first.IsInConstruction() && !second.IsInConstruction());
        Assets.Get<PlaceableUtilityProperties>("remove_decoration").ActivateCursor(null);
        _hands.Click(0, 7, y: 1.7f);
        _town.RunUntil(() => !first.Exists());
        Assert.Equal([second], square.Decorations);
    }
}
