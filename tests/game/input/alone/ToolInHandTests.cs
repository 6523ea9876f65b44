/*
 * Combines every tool with every screen that can open over it. The constructor fills _tools and
 * _screens, a test may add or remove screens for its device, and TryEverywhere then takes the
 * tool, aims, opens the screen, presses once and compares Deeds from before and after. Each tool
 * is also used once with nothing open, where something has to change. Differences are collected in
 * _faults and reported together at the end, so one run shows them all.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// Something opens while the player has a tool in hand, or nothing. What he presses then does one thing, and the town and the
/// tool don't hear of it.
/// </summary>
public sealed class ToolInHandTests : IDisposable
{
    /// <summary>Only the story opens and closes these, and the architect's bar belongs to a tool.</summary>
    static readonly PanelID[] NoWindows =
    [
        PanelID.DialoguePanel, PanelID.GameStart, PanelID.GameOver, PanelID.GameEnd, PanelID.Achievement,
        PanelID.ArchitectBottomBar,
    ];

    /// <summary>Their buttons take tools up or choose something in the town, and they end the architect's work.</summary>
    static readonly PanelID[] Drawers = [PanelID.BuildableCreation, PanelID.DecorationCreation, PanelID.MarkerOrderPanel,
        PanelID.EnergyGridOverview];

    const PanelID Store = PanelID.ArchitectBuildableCreation;

    readonly Town _town = Town.Start(drifters: 2, stock: "driftwood 30, planks 10, fittings 2, glass 2",
        content: """
            DialogueTreeProperties offer: { script: { main: [Tea?, Good.] } }
            DialogueTreeProperties choice: { script: { main: [{ choose: { Please.: [Good.], No.: [Well.] } }] } }
            """);
    /// <summary>
    /// Where to aim and how to take up each tool. The aim has to be a place where the tool really
    /// does something, or the check without a screen reports it.
    /// </summary>
    readonly Dictionary<string, (Vector3 Aim, Action Take)> _tools = [];
    /// <summary>
    /// Opens a screen and tells whether it opened; on false the combination is passed over.
    /// </summary>
    readonly Dictionary<string, Func<bool>> _screens = [];
    readonly List<string> _faults = [];

    public ToolInHandTests()
    {
        Screen.Set(new(1280, 800));
        // One of the buttons shows a folder.
        Extensions.StartProgram.Value = _ => { };
        var workshop = _town.Place("workshop", (-9, 0), finished: true);
        var battery = _town.Place("battery_bank", (0, 8), finished: true);
        var wheel = _town.Place("treadwheel", (9, 9), finished: true);
        _town.Place("square", (-9, 9), finished: true);
        var stored = _town.Place("crate_stack", (0, -12), finished: true);
        // Gives the architect's store something to show.
        _town.Community.AddStoredBuildable(stored.Properties, stored, toggleCategory: true);
        var landmark = _town.Landmark("ship_wreck", (0, -70));
        _town.Float("driftwood 40", (20, 0));
        _town.Float("driftwood 3", (-20, -20));
        var buoy = _town.Mark((20, 0))!;
        _town.Run(1);

        // The empty hand counts as a tool too. Its aim is the battery bank, which a press with
        // nothing open selects.
        _tools["nothing"] = (new(0, 0.5f, 8), () => { });
        _tools["crates"] = (new(7, 0, 0), () => Take("crate_stack"));
        _tools["walkway"] = (new(0, 0, -5), () => Take("walkway"));
        _tools["lamp"] = (new(-9, 0.5f, 9), () => Take("lamp_post"));
        _tools["buoy"] = (new(-20, 0, -17), () => Cursor.Activate(Assets.Get<CursorProperties>("swimming_marker")));
        // Begins at the treadwheel and aims at the battery bank, so that using it would join two
        // grids and change their count.
        _tools["cable"] = (new(0, 0.5f, 8), () =>
            Assets.Get<EnergyGridConnectCursorProperties>("lay_cable").Start(wheel.Get<EnergyGridConnector>()!));
        _tools["architect"] = (new(0, 0.5f, 8), () => Ui.DisplayPanel(PanelID.ArchitectBottomBar));

        // Asks the interface for its panels, so a new panel is tried without being listed here.
        // Those that can't open without a thing to show are left out, and the loop over things
        // below opens some of them with one.
        var panels = Ui.AllPanels.Select(panel => panel.ID).Distinct().Except(NoWindows);
        foreach (var id in panels.Where(id => Ui.CanDisplayPanel(id)))
            _screens[$"{id}"] = () => Ui.DisplayPanel(id);
        var menu = Ui.AllPanels.Single(panel => panel.ID == PanelID.GameMenu);
        // Includes inactive windows, as those that aren't being shown at this moment would be
        // missing otherwise.
        foreach (var window in menu.GetAllInChildren<PauseMenuWindow>(includeInactive: true))
            _screens[$"game menu, {window.Name}"] = () =>
            {
                Ui.DisplayPanel(PanelID.GameMenu);
                window.Enable();
                return true;
            };
        foreach (var thing in new IPanelContext[] { workshop, battery, _town.Drifters[0], landmark.Behaviour(), buoy })
            _screens[$"{thing}"] = () => Ui.CanDisplayPanel(thing.PanelID, thing) && Ui.DisplayPanel(thing);
        _screens["question"] = () => Questions.TryOpenPopUpDialog(Assets.Get<DialogProperties>("external_link"));
        _screens["prompt"] = () => Questions.TryPopUpInput(Assets.Get<DialogProperties>("save_name"), "");
        // The talk gets 0.3 seconds to appear before its box is asked whether it is shown.
        foreach (var talk in new[] { "offer", "choice" })
            _screens[$"talk, {talk}"] = () =>
            {
                _town.Talk(talk);
                _town.Run(0.3f);
                return _town.Box.IsShown;
            };
    }

    static UIManager Ui => GameManager.UIManager!;

    static CursorManager Cursor => GameManager.CursorManager!;

    static PopUpDialog Questions => PopUpDialog.Instance!;

    public void Dispose() => _town.Dispose();

    [Theory]
    [InlineData(PadButton.South)]
    [InlineData(PadButton.East)]
    [InlineData(PadButton.West)]
    [InlineData(PadButton.North)]
    [InlineData(PadButton.LeftShoulder)]
    [InlineData(PadButton.RightShoulder)]
    public void A_gamepads_button(PadButton button)
    {
        var player = new PadInHand(_town.Game);
        // These two menus open only from the pad, so they are added here and not in the
        // constructor. The test framework makes a new instance for each case, so the other tests
        // don't see them.
        foreach (var menu in new[] { PadButton.Up, PadButton.Right })
            _screens[$"menu {menu}"] = () =>
            {
                player.Tap(menu);
                return Scenes.FindAll<DPadMenuBase>().Count > 0;
            };
        // South is the button that presses the selected control. The others press none, so they
        // can be tried on the drawers as well.
        TryEverywhere(() => player.Tap(button), player.UseTool, isOnControls: button == PadButton.South);
    }

    [Fact]
    public void A_finger()
    {
        var player = new Fingers(_town.Game);
        // Without a tool a tap on the world selects, and with one it uses the tool, so the check
        // without a screen has to tell them apart.
        TryEverywhere(() => player.Press(Pressable()), place =>
        {
            if (Cursor.Properties is null) player.Select(place);
            else player.UseTool(place);
        });
    }

    [Theory]
    [InlineData("click")]
    [InlineData("slip off")]
    [InlineData("Escape")]
    public void A_mouse_or_a_key(string deed)
    {
        var hands = new ToolHands(_town.Game);
        // It doesn't close a talk, so it is for the tool.
        if (deed == "Escape") _ = _screens.Remove("talk, offer") && _screens.Remove("talk, choice");
        // Only a click completes a press on a control, so the other two deeds are tried on the
        // drawers too. The hands' Click takes X and Z first and the height last.
        TryEverywhere(() =>
        {
            if (deed == "Escape")
            {
                // Before a panel that stands beside the view, it puts the tool away.
                if (WrackleInputManager.Front != Front.Tool) _town.Game.Tap(Key.Escape);
            }
            else if (deed == "click") _town.Game.Click(Pressable());
            else hands.SlipOff(Pressable());
        }, place => hands.Click(place.X, place.Z, place.Y), isOnControls: deed == "click");
    }

    /// <summary>A button of what lies in front.</summary>
    static Selectable Pressable()
    {
        // Casts a ray at the middle of each control and accepts it only if the topmost hit belongs
        // to it, so a covered button is never chosen. The architect's bar doesn't count as lying
        // in front. If nothing qualifies, Last throws.
        List<PointerHit> hits = [];
        return Selectable.All.Last(control =>
        {
            EventSystem.Current!.RaycastAll(control.RectTransform.ScreenRect.Center, hits);
            var isInFront = control.GetInParents<PanelContainer>() is { ID: not PanelID.ArchitectBottomBar }
                || control.GetInParents<PopUpDialog>().Exists();
            return isInFront && control.IsInteractable()
                && hits is [{ Object: { } hit }, ..] && hit.Transform.IsChildOf(control.Transform);
        });
    }

    /// <summary>
    /// With isOnControls the press lands on a button, and drawers are skipped because their buttons
    /// are there to change the tool. Without it, each drawer is tried with the tools that go with
    /// it.
    /// </summary>
    void TryEverywhere(Action press, Action<Vector3> useTool, bool isOnControls = true)
    {
        foreach (var (tool, (aim, take)) in _tools)
        {
            foreach (var (screen, open) in _screens)
            {
                // The architect has a drawer of his own, and works with no other.
                var isDrawer = screen == $"{Store}" || Drawers.Any(drawer => $"{drawer}" == screen);
                // True when both sides hold or neither does: the architect with his store, or the
                // walkway with the general drawer. The architect with the general drawer gives
                // false.
                var isHis = tool == "architect" == (screen == $"{Store}");
                if (isDrawer && (isOnControls || !isHis)) continue;
                take();
                PointAt(aim);
                // Noted before the screen opens, so that a screen which drops the tool by opening
                // is reported separately from what the press does.
                var held = Cursor.Properties;
                if (open())
                {
                    _town.Run(0.3f);
                    // Taken only once the screen has had its 0.3 seconds, so the effects of
                    // opening aren't blamed on the press.
                    var before = Deeds();
                    if (Cursor.Properties != held) _faults.Add($"{screen} ends the {tool}");
                    press();
                    // Gives effects that come late time to show.
                    _town.Run(0.7f);
                    if (Deeds() is var after && after != before) _faults.Add($"{tool}, {screen}: {before} -> {after}");
                }
                // Runs even if the screen didn't open, because the tool has been taken up by then.
                PutAllAway();
            }
            // Else the place was no good, and nothing could have happened.
            take();
            // The spot where a talk was clicked stays its own for a moment.
            _town.Run(3);
            PointAt(aim);
            var idle = Deeds();
            useTool(aim);
            if (Deeds() == idle) _faults.Add($"{tool} does nothing: {idle}");
            PutAllAway();
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    static void Take(string placeable)
    {
        // The callback ends the Building state that is set below, so the two belong together.
        Assets.Get<PlaceableProperties>(placeable)
            .ActivateCursor((_, _) => UIManager.EndState(UIState.Building, UIState.Normal));
        UIManager.SetState(UIState.Building);
    }

    /// <summary>
    /// Moves the camera, not the pointer. The ray through the middle of the screen meets the height
    /// place.Y at aimed, and the camera shifts by the difference: with aimed at (2, 0.5, 3) and
    /// place at (0, 0.5, 8) it moves by (-2, 0, 5). Its own height stays, since both points lie
    /// equally high.
    /// </summary>
    void PointAt(Vector3 place)
    {
        _town.Run(0.1f);
        CameraController.MainCamera!.ScreenToRay(Screen.Size / 2).HitsHeight(place.Y, out var aimed);
        CameraController.Instance!.Transform.Position += place - aimed;
        _town.Run(0.1f);
    }

    /// <summary>All that a tool could have done, and where the player is.</summary>
    string Deeds()
    {
        // Includes the tool's inner state, such as the step of a line or the turn of a decoration.
        // A press that only turned the tool would leave its name and the town unchanged and go
        // unnoticed.
        var tool = Cursor.Properties switch
        {
            LineConstructionCursorProperties line => $"{line.Name} {line.Step}",
            MoveBuildableCursorProperties architect => $"{architect.Name} {architect.IsCarrying}",
            DecorationCursorProperties decoration => $"{decoration.Name} {decoration.Turn}",
            MarkerCursorProperties buoy => $"{buoy.Name} {buoy.RadiusIntervalIndex}",
            var other => other?.Name ?? "no tool",
        };
        return $"{_town.Community.Buildables.Count} buildings, {ArchitectBottomBar.StoredBuildableCount} stored, "
            + $"{_town.Community.DecorationSlots.Sum(slots => slots.Decorations.Count)} decorations, "
            + $"{Scenes.FindAll<Marker>().Count} buoys, {EnergyGridManager.Grids.Count()} grids, "
            + $"{Selector.Selection.OrNull()?.ObjectToSelect.OrNull()?.Name} selected, {UIManager.Mode}, {tool}";
    }

    /// <summary>
    /// Clears what any combination may have left behind, so the next one starts with an empty hand,
    /// no selection and no window.
    /// </summary>
    void PutAllAway()
    {
        if (!PopUpDialog.CanPopup) Questions.ClosePopUp();
        PauseMenuWindow.DisableShown();
        Ui.CloseAllPanels();
        foreach (var menu in Scenes.FindAll<DPadMenuBase>()) menu.Disable();
        Cursor.Deactivate(cancelled: true);
        Selector.DeselectAll();
        _town.Run(0.2f);
        // The map needs a second to close, which is spent only if it was open.
        if (GameManager.WorldMapManager!.TryCloseMap()) _town.Run(1);
        _town.Hear();
        // A toggle, so it is used only while the game runs; at speed zero it would set the game
        // going again. From the second combination on, each one thus starts at speed zero.
        if (GameSpeedManager.GameSpeed != GameSpeed.Zero) GameSpeedManager.ToggleGameSpeedZero();
    }
}
