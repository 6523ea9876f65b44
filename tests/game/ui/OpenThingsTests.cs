/*
 * Opens panels, overlays and drifter lists over a running town, then checks what each one
 * displaces and what Escape leaves behind. The constructor builds the town and sorts whatever can
 * be opened into three dictionaries of opening actions, keyed by a readable name. The two tests
 * replay those actions in pairs, letting the game run after each step so the interface can settle.
 * Mismatches are gathered in a shared list and asserted once at the end, so one run reports them
 * together. xUnit makes a new instance per test, so entries added by one test don't reach the
 * other.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>What lies open over the town, and how it makes way.</summary>
public sealed class OpenThingsTests : IDisposable
{
    /// <summary>Only the story opens and closes these, or they are no windows.</summary>
    static readonly PanelID[] NoWindows =
    [
        PanelID.DialoguePanel, PanelID.GameStart, PanelID.TownNamingPanel, PanelID.GameOver, PanelID.GameEnd, PanelID.Achievement,
        PanelID.ArchitectBottomBar, PanelID.ArchitectBuildableCreation, PanelID.GameMenu,
    ];

    readonly Town _town = Town.Start(drifters: 2, stock: "driftwood 6");
    /// <summary>Over the town, beside it, and without a panel.</summary>
    readonly Dictionary<string, Action> _windows = [], _docked = [], _others = [];
    readonly List<string> _faults = [];

    public OpenThingsTests()
    {
        Screen.Set(new(1280, 800));
        var workshop = _town.Place("workshop", (-9, 0), finished: true);
        _town.Place("square", (-9, 9), finished: true);
        var battery = _town.Place("battery_bank", (0, 8), finished: true);
        Town.Cable(battery, _town.Heart);
        _town.Run(1);
        // The filter is evaluated lazily, so each ID is asked about only after the previous panel
        // was opened and closed again.
        foreach (var id in Enum.GetValues<PanelID>().Except(NoWindows).Where(id => Ui.CanDisplayPanel(id)))
        {
            // Whether a panel counts as a window or as docked is found by opening it once and
            // reading which front the input manager reports.
            Ui.DisplayPanel(id);
            _town.Run(0.1f);
            (WrackleInputManager.Front == Front.Window ? _windows : _docked)[$"{id}"] = () => Ui.DisplayPanel(id);
            // Closing before the next round keeps this panel from deciding how the next one is
            // classified.
            Ui.CloseAllPanels();
            _town.Run(0.3f);
        }
        foreach (var thing in new IPanelContext[] { workshop, battery, _town.Drifters[0] })
            _docked[$"{thing}"] = () => Ui.DisplayPanel(thing);
        foreach (var type in new[] { Overlays.Type.Energy, Overlays.Type.Beauty, Overlays.Type.Weight })
            _others[$"{type} overlay"] = () => Overlays.OverlayType = type;
        // A filter is listed only if it applies to the first drifter, so the set of lists depends
        // on the town built above.
        foreach (var filter in Scenes.FindAll<DrifterOverviewToggle>())
            if (DrifterOverview.ReturnIsEnabledWithFilter(_town.Drifters[0], filter.Filter))
                _others[$"list by {filter.Filter}"] = () => filter.Toggle.IsOn = true;
    }

    static UIManager Ui => GameManager.UIManager!;

    public void Dispose() => _town.Dispose();

    [Fact]
    public void Escape_closes_what_was_opened_last_and_the_game_menu_comes_when_nothing_is_left()
    {
        // These serve as the older thing already open. Prepending "nothing" makes each entry run
        // alone first.
        var first = _others.Where(other => other.Key is "Beauty overlay" or "list by Morale").ToList();
        foreach (var (name, open) in _windows.Concat(_docked).Concat(_others))
            foreach (var (before, openFirst) in first.Prepend(new("nothing", () => { })))
            {
                openFirst();
                _town.Run(0.4f);
                var older = Open();
                open();
                _town.Run(0.4f);
                // Only what wasn't open before counts as newer. Opening Beauty over Beauty adds
                // nothing, which is a fault only when nothing was open before.
                var newer = Open().Except(older).ToList();
                if (before == "nothing" && newer.Count == 0) _faults.Add($"{name} doesn't open");
                // Opening may itself replace something older. With Weight over Beauty, older is
                // Beauty, newer is Weight and kept is empty, so one Escape must leave nothing. The
                // comparison is ordered, which works because Open lists things in a fixed order.
                var kept = Open().Intersect(older).ToList();
                if (newer.Count > 0 && !Escape().SequenceEqual(kept)) _faults.Add($"{name} over {before} leaves {Said()}");
                while (Open().Count > 0 && !Ui.IsPanelOpen(PanelID.GameMenu)) Escape();
                // The loop above ends when nothing is open or the menu has appeared. The menu is
                // right only on one further Escape, and then alone.
                if (Ui.IsPanelOpen(PanelID.GameMenu)) _faults.Add($"{name} over {before}: the menu opens over {Said()}");
                else if (!Escape().SequenceEqual([$"{PanelID.GameMenu}"])) _faults.Add($"{name}: no menu after it");
                // Closes the menu and clears the overlay, so the next pair starts from an empty
                // screen.
                Escape();
                Overlays.OverlayType = Overlays.Type.None;
            }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    [Fact]
    public void A_window_makes_way_for_what_the_player_turns_to_in_the_town()
    {
        foreach (var tool in new[] { "swimming_marker", "fishing_marker" })
            _docked[tool] = () => GameManager.CursorManager!.Activate(Assets.Get<CursorProperties>(tool));
        foreach (var (window, open) in _windows)
            foreach (var (name, turn) in _docked)
            {
                open();
                _town.Run(0.4f);
                // Asserted at once rather than collected: if the window weren't in front, the
                // check after the turn would pass without proving anything.
                Assert.True(WrackleInputManager.Front >= Front.Window, window);
                turn();
                _town.Run(0.4f);
                if (WrackleInputManager.Front >= Front.Window) _faults.Add($"{window} stays over {name}");
                GameManager.CursorManager!.Deactivate(cancelled: true);
                Ui.CloseAllPanels();
                _town.Run(0.2f);
            }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>The open panels, the overlay without a panel, and the list of drifters.</summary>
    static List<string> Open()
    {
        List<string> open = [.. Ui.OpenPanels.Where(panel => panel.ID != PanelID.Achievement).Select(panel => $"{panel.ID}")];
        if (Overlays.OverlayType is Overlays.Type.Beauty or Overlays.Type.Weight) open.Add($"{Overlays.OverlayType}");
        if (Scenes.FindFirst<DrifterOverviewPortrait>().Exists()) open.Add("drifters");
        return open;
    }

    /// <summary>
    /// Read when called, so a fault message built after Escape names what is still open then.
    /// </summary>
    static string Said() => string.Join(", ", Open());

    List<string> Escape()
    {
        _town.Game.Tap(Key.Escape);
        _town.Run(0.4f);
        return Open();
    }
}
