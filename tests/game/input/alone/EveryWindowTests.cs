/*
 * Opens one window after another in a prepared town and checks that touch, gamepad and arrow keys
 * can work in it and leave it. The constructor builds the town and fills one list of named opening
 * actions, which the tests walk through. Most findings are gathered as text and asserted at the
 * end, so one run reports the faults of many windows. Each window is closed before the next opens,
 * except where only the text fields are searched.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>In a town that has something to show in all its windows, nobody gets lost or stuck in one.</summary>
public sealed class EveryWindowTests : IDisposable
{
    /// <summary>Only the story opens and closes these; the architect's bar and the drawers are no windows.</summary>
    static readonly PanelID[] NoWindows =
    [
        PanelID.DialoguePanel, PanelID.GameStart, PanelID.TownNamingPanel, PanelID.GameOver, PanelID.GameEnd, PanelID.Achievement,
        PanelID.ArchitectBottomBar, PanelID.ArchitectBuildableCreation, PanelID.BuildableCreation, PanelID.DecorationCreation,
    ];

    readonly Town _town = Town.Start(drifters: 2, stock: "driftwood 6");
    /// <summary>
    /// The actions run only when a test calls them, so a window opens in the state the town has by
    /// then.
    /// </summary>
    readonly List<(string Name, Action Open)> _windows = [];
    readonly List<string> _faults = [];

    /// <summary>
    /// The buildings, the landmark and the first second of running must come before the lists are
    /// filled, because CanDisplayPanel is asked here and not later in the tests.
    /// </summary>
    public EveryWindowTests()
    {
        Screen.Set(new(1280, 800));
        var workshop = _town.Place("workshop", (-9, 0), finished: true);
        var battery = _town.Place("battery_bank", (0, 8), finished: true);
        Town.Cable(battery, _town.Heart);
        var landmark = _town.Landmark("ship_wreck", (0, -70));
        _town.Run(1);

        foreach (var id in Enum.GetValues<PanelID>().Except(NoWindows).Where(id => Ui.CanDisplayPanel(id)))
            _windows.Add(($"{id}", () => Ui.DisplayPanel(id)));
        foreach (var thing in new IPanelContext[] { workshop, battery, _town.Drifters[0], landmark.Behaviour() })
            _windows.Add(($"{thing}", () => Ui.DisplayPanel(thing)));
        // DropBuoy runs inside the action, so the goods and the buoy appear only when this entry
        // is opened.
        _windows.Add(("buoy", () => Ui.DisplayPanel(DropBuoy())));
    }

    static UIManager Ui => GameManager.UIManager!;

    /// <summary>
    /// Looked up afresh at each read. An achievement that pops up on top is passed over, so it
    /// isn't mistaken for the window under test.
    /// </summary>
    static PanelContainer? Window => Ui.OpenPanels.FindLast(open => open.ID != PanelID.Achievement);

    public void Dispose() => _town.Dispose();

    [Theory]
    [InlineData(DeviceKind.Touch)]
    [InlineData(DeviceKind.Gamepad)]
    public void Every_window_can_be_used_and_left(DeviceKind kind)
    {
        var player = OneDevice.Take(kind, _town.Game);
        foreach (var (name, open) in _windows)
        {
            open();
            player.Wait(0.5f);
            // This one stops the test at once, since the steps below read Window and need it to be
            // there.
            Assert.True(Window.Exists(), $"{name} didn't open");
            if (kind == DeviceKind.Gamepad) CheckSelectionAndLists(name, Window);

            // Fingers leave the game menu by its Resume button; CloseWindow would look for one
            // called Close.
            if (kind == DeviceKind.Touch && Window.ID == PanelID.GameMenu) player.Press("Resume");
            else player.CloseWindow();
            if (Window.Exists()) _faults.Add($"{name} stays open");
            // Clears away a window that refused to close, so that it isn't taken for the next one.
            Ui.CloseAllPanels();
            player.Wait();
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    [Fact]
    public void After_a_click_beside_a_window_the_arrow_keys_begin_in_it()
    {
        // Without a caller the radio has nothing to select.
        foreach (var (name, open) in _windows.Where(window => window.Name != $"{PanelID.RadioMessagePanel}"))
        {
            open();
            _town.Run(0.5f);
            _town.Game.Tap(Key.Up);
            // The selection is emptied once for all four keys: Down starts from nothing, and Left,
            // Up and Right go on from wherever the key before them led.
            EventSystem.Current!.Select(null);
            foreach (var key in new[] { Key.Down, Key.Left, Key.Up, Key.Right })
            {
                _town.Game.Tap(key);
                _town.Run(0.1f);
                var selected = EventSystem.Current.Selected;
                // Losing the selection is as much a fault as moving it to something outside the
                // window.
                if (!selected.Exists() || !selected.Transform.IsChildOf(Window!.Transform))
                    _faults.AddUnique($"{name}: {key} leads to '{selected.OrNull()?.Transform.HierarchyPathToString()}'");
            }
            Ui.CloseAllPanels();
            _town.Run(0.3f);
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    [Fact]
    public void Every_text_can_be_written_without_a_keyboard()
    {
        // Their lists have fields, too.
        foreach (var (_, open) in _windows) open();
        var boards = Scenes.FindAll<LetterBoard>(includeInactive: true);
        // A field passes if it has a LetterPrompt of its own or sits under the same parent as a
        // letter board. Hidden fields count too, and whatever is left over is a fault.
        var fields = Scenes.FindAll<InputField>(includeInactive: true)
            .Where(field => !field.Get<LetterPrompt>().Exists())
            .Where(field => !boards.Exists(board => field.Transform.IsChildOf(board.Transform.Parent!)))
            .Select(field => field.Transform.HierarchyPathToString())
            .Where(path => !path.Contains("DevTools", StringComparison.Ordinal));
        Assert.True(!fields.Any(), string.Join('\n', fields));
    }

    Marker DropBuoy()
    {
        _town.Float("driftwood 3", (20, 0));
        return _town.Mark((20, 0))!;
    }

    /// <summary>
    /// The selection must be alive, interactable, inside the window and drawn with a ring. Each
    /// list, even a hidden one, needs one of four ways to scroll without a pointer.
    /// </summary>
    void CheckSelectionAndLists(string name, PanelContainer window)
    {
        var selected = EventSystem.Current!.Selected.OrNull()?.Get<Selectable>();
        if (selected is not { IsAlive: true, TargetGraphic: Image { HasRing: true } } || !selected.IsInteractable()
            || !selected.Transform.IsChildOf(window.Transform))
            _faults.Add($"{name} shows no selection that can be used, but '{selected.OrNull()?.Name}'");

        foreach (var list in window.GetAllInChildren<ScrollView>(includeInactive: true))
        {
            var scrolls = list.FollowsSelection || list.Get<ScrollRectAxisScroller>().Exists()
                || list.Get<ScrollRectSelectionScroller>().Exists()
                || list.GetInParents<DrifterTable>(includeInactive: true).Exists();
            if (!scrolls) _faults.AddUnique($"Only a pointer scrolls {list.Transform.HierarchyPathToString()}");
        }
    }
}
