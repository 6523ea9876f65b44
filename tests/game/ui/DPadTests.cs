/*
 * Checks the D-pad menus against a UI that the constructor builds: it puts three closed windows
 * under the UI manager, initializes it and sets the speed to Two, from which the tests count their
 * steps. Tap and Hold send presses to the pad and let the game run, GoTo walks a menu to an entry,
 * and OpenMenus and SelectedEntry read back what is open and chosen.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class DPadTests : InputTest
{
    const string Windows = """
        Template quick_windows:
          stretch: 0
          /Quests: { base: centre, /Panel: { active: false, Panel: { id: QuestLogPanel } } }
          /Grid: { base: centre, /Panel: { active: false, Panel: { id: EnergyGridOverview } } }
          /Cards: { base: drawer, /Panel: { active: false, Panel: { id: BuildableCreation } } }
        """;

    readonly UIManager _ui;

    public DPadTests()
    {
        _ui = GameManager.UIManager!;
        Content.LoadText(Windows);
        Assets.Get<Template>("quick_windows").Root.Instantiate(_ui.Transform);
        _ui.Initialize();
        GameSpeedManager.SetGameSpeed(GameSpeed.Two, true);
        Tap(PadButton.Guide);
    }

    /// <summary>
    /// Empty when no menu is open. Two open menus would both be named, so comparing the whole
    /// string also rules out a second one.
    /// </summary>
    static string OpenMenus => string.Join(" ", Scenes.FindAll<DPadMenuBase>().Select(menu => menu.Id));

    void Tap(params PadButton[] buttons)
    {
        foreach (var button in buttons) Hold(button, 0.05f);
    }

    /// <summary>
    /// The 0.3 s after letting go give a menu time to open or close before the next press.
    /// </summary>
    void Hold(PadButton button, float seconds)
    {
        Pad(button);
        Game.Run(seconds);
        Pad(button, false);
        Game.Run(0.3f);
    }

    static string SelectedEntry => EventSystem.Current!.Selected!.Get<ActionTrigger>()!.Action!.Name;

    void GoTo(string action)
    {
        // Gives up after twelve presses without failing; the caller's next assert has to notice
        // that.
        for (var i = 0; i < 12 && SelectedEntry != action; i++) Tap(PadButton.Down);
    }

    [Fact]
    public void The_speed_menu_opens_on_the_current_speed_and_does_its_entry_once()
    {
        // The menu opens on Two, so one Down reaches Three. Opened again it stands on Three, and
        // three Ups pass Two and One to Zero.
        Tap(PadButton.Right, PadButton.Down, PadButton.South);
        Assert.Equal((GameSpeed.Three, ""), (GameSpeedManager.GameSpeed, OpenMenus));
        Tap(PadButton.Right, PadButton.Up, PadButton.Up, PadButton.Up, PadButton.South);
        Assert.Equal(GameSpeed.Zero, GameSpeedManager.GameSpeed);
        Assert.Null(Selector.Selection);
        // The shoulder brings back the speed from before the stop, Three, not the Two that the
        // test began with.
        Tap(PadButton.RightShoulder);
        Assert.Equal(GameSpeed.Three, GameSpeedManager.GameSpeed);
    }

    [Theory]
    [InlineData(false, GameSpeed.Two)]
    [InlineData(true, GameSpeed.Zero)]
    public void Closing_a_menu_restarts_time_only_if_it_stopped_it(bool wasStopped, GameSpeed after)
    {
        // Both cases stand at Zero while the menu is open; only closing it tells them apart.
        if (wasStopped) GameSpeedManager.ToggleGameSpeedZero();
        Tap(PadButton.Up);
        Assert.Equal((GameSpeed.Zero, "Panels"), (GameSpeedManager.GameSpeed, OpenMenus));
        Tap(PadButton.East);
        Assert.Equal((after, ""), (GameSpeedManager.GameSpeed, OpenMenus));
    }

    [Fact]
    public void A_menu_goes_on_from_its_first_entry_to_its_last_but_not_with_the_press_that_opened_it()
    {
        // Held for 0.6 s, the opening press must not also move the selection. A fresh Up then
        // wraps from the first entry to the last.
        Hold(PadButton.Up, 0.6f);
        Assert.Equal("open_duties", SelectedEntry);
        Tap(PadButton.Up);
        Assert.Equal("open_lessons", SelectedEntry);
    }

    [Theory]
    [InlineData(PadButton.Up, "open_quests", PanelID.QuestLogPanel)]
    [InlineData(PadButton.Up, "open_energy", PanelID.EnergyGridOverview)]
    [InlineData(PadButton.Down, null, PanelID.BuildableCreation)]
    public void A_menu_opens_its_window_which_keeps_the_D_pad_until_it_closes(PadButton button, string? entry, PanelID panel)
    {
        Tap(button);
        // Down has no entry to choose, as it opens its window straight away.
        if (entry is not null)
        {
            GoTo(entry);
            Tap(PadButton.South);
        }
        Assert.True(_ui.IsPanelOpen(panel));
        Tap(PadButton.Right);
        Assert.DoesNotContain("GameSpeed", OpenMenus);
        Tap(PadButton.East, PadButton.Right);
        Assert.Equal((false, "GameSpeed"), (_ui.IsPanelOpen(panel), OpenMenus));
    }

    [Fact]
    public void The_left_shoulder_chooses_an_overlay()
    {
        CanvasPicture.Prepare();
        Tap(PadButton.LeftShoulder);
        GoTo("weight_overlay");
        CanvasPicture.Save("overlay_menu");
        Tap(PadButton.South);
        Assert.Equal((Overlays.Type.Weight, ""), (Overlays.OverlayType, OpenMenus));
    }

    [Theory]
    [InlineData(1, "GameSpeed")]
    [InlineData(2.5f, "")]
    public void Only_a_long_hold_chooses_by_letting_go(float seconds, string open)
    {
        Hold(PadButton.Right, seconds);
        Assert.Equal(open, OpenMenus);
    }

    [Fact]
    public void Another_set_holds_until_it_itself_is_removed_and_a_mouse_closes_the_menu()
    {
        var architect = Assets.Get<DPadProperties>("dpad_architect");
        DPad.Instance!.OverrideDPadProperties(architect);
        // Removing a set that isn't the one in force changes nothing: Right still opens no menu.
        DPad.Instance.RemoveOverrideDPadProperties(Assets.Get<DPadProperties>("dpad_town"));
        Tap(PadButton.Right);
        Assert.Equal("", OpenMenus);
        DPad.Instance.RemoveOverrideDPadProperties(architect);
        Tap(PadButton.Right);
        Assert.Equal("GameSpeed", OpenMenus);
        Move(new(500, 500));
        Game.Run(0.2f);
        Assert.Equal("", OpenMenus);
    }
}
