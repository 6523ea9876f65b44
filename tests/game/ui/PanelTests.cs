/*
 * Tests how the UI manager opens, swaps and closes panels inside their containers, and how pausing
 * stacks on top of that. Each test starts a game and adds three containers of its own, differing
 * in tween and exclusivity, so timing and order are known. Opened and closed events go into one
 * shared log, which Take reads and empties, so an assertion covers only what happened since the
 * previous Take. Many effects arrive on a later frame, so the steps between a call and its check
 * are part of what is tested.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class PanelTests : GameTest
{
    /// <summary>
    /// Left slides linearly from 0 to 100 in one second, so its position divided by 100 is the
    /// elapsed time in seconds. Right and Whole have no tween, and Whole is exclusive. Several
    /// tests below rely on these numbers.
    /// </summary>
    const string Windows = """
        Template windows:
          stretch: 0
          /Left:
            active: false
            PanelContainer: { panels: [/Left/Guide, /Left/Report], openEasing: Linear, closeEasing: Linear,
              openDuration: 1, closeDuration: 1, to: 100 0 }
            /Guide: { active: false, Panel: { id: SurvivalGuide } }
            /Report: { active: false, Panel: { id: DailyReportPanel } }
          /Right:
            active: false
            PanelContainer: { panels: [/Right/Diet], tween: None }
            /Diet: { active: false, Panel: { id: DietPanel }, /List: { dropdown: [UI_Ok, UI_Cancel] },
              /Field: { pin: UpperLeft 0 60, field: {} } }
          /Whole:
            active: false
            PanelContainer: { panels: [/Whole/Tree], tween: None, exclusivity: Exclusive }
            /Tree: { active: false, Panel: { id: TechTreePanel } }
        """;

    readonly UIManager _ui;
    /// <summary>
    /// Events in order of arrival, "+" for opened and "-" for closed, followed by the panel's ID.
    /// </summary>
    readonly List<string> _heard = [];

    public PanelTests()
    {
        StartGame();
        _ui = GameManager.UIManager!;
        Content.LoadText(Windows);
        Assets.Get<Template>("windows").Root.Instantiate(_ui.Transform);
        _ui.Initialize();
        // The listeners come last, so nothing raised during the setup gets into the log.
        GameEventDispatcher.AddListener(GameEventType.PanelOpened, e => _heard.Add("+" + ((PanelEvent)e!).ID));
        GameEventDispatcher.AddListener(GameEventType.PanelClosed, e => _heard.Add("-" + ((PanelEvent)e!).ID));
    }

    string Take()
    {
        var heard = string.Join(" ", _heard);
        _heard.Clear();
        return heard;
    }

    [Fact]
    public void A_window_shows_one_panel_and_the_new_one_stands_before_the_old_one_goes()
    {
        Assert.True(_ui.DisplayPanel(PanelID.SurvivalGuide));
        Game.Step();
        Assert.Equal("+SurvivalGuide", Take());
        _ui.DisplayPanel(PanelID.DailyReportPanel);
        // Both panels share the Left container. The swap is visible in IsPanelOpen at once, while
        // the events are read after a step, the opening before the closing.
        Assert.True(_ui.IsPanelOpen(PanelID.DailyReportPanel));
        Assert.False(_ui.IsPanelOpen(PanelID.SurvivalGuide));
        Game.Step();
        Assert.Equal("+DailyReportPanel -SurvivalGuide", Take());
        // None of the containers can show this panel, so the call returns false and logs exactly
        // one message.
        Assert.False(_ui.DisplayPanel(PanelID.Feedback));
        Assert.Contains("Unable to open UI Panel with ID 'Feedback'", Assert.Single(TakeLog()).Message);
    }

    [Fact]
    public void A_close_button_takes_the_window_with_its_panel()
    {
        _ui.DisplayPanel(PanelID.TechTreePanel);
        Game.Step();
        _ui.OpenPanels[0].OpenPanel!.ClickClose();
        Game.Run(0.1f);
        Assert.Empty(_ui.OpenPanels);
        Assert.Equal("+TechTreePanel -TechTreePanel", Take());
    }

    [Fact]
    public void An_exclusive_window_closes_the_others_and_no_frame_is_without_a_window()
    {
        _ui.DisplayPanel(PanelID.SurvivalGuide);
        _ui.DisplayPanel(PanelID.DietPanel);
        // Longer than the one second slide, so Left is at rest. Take then drops the events of this
        // preparation.
        Game.Run(1.1f);
        Take();
        _ui.DisplayPanel(PanelID.TechTreePanel);
        // The two others still count as open right after the call. They go only once the exclusive
        // window is there.
        Assert.Equal(3, _ui.OpenPanels.Count);
        Game.Step();
        Assert.True(_ui.IsPanelOpen(PanelID.TechTreePanel));
        Game.Run(1.1f);
        // DietPanel's container has no tween, while SurvivalGuide's needs a second to slide out,
        // hence the run of 1.1 seconds before this check.
        Assert.Equal("+TechTreePanel -DietPanel -SurvivalGuide", Take());
        Assert.Single(_ui.OpenPanels);
    }

    [Fact]
    public void A_sliding_window_turned_back_on_its_way_takes_that_share_of_the_time()
    {
        _ui.DisplayPanel(PanelID.SurvivalGuide);
        var window = _ui.OpenPanels[0];
        Game.Run(0.3f, 0.05f);
        var way = window.RectTransform.AnchoredPosition.X;
        // About 30 is expected after 0.3 seconds. The range leaves room for the frame steps.
        Assert.InRange(way, 20, 35);
        window.Close();
        // Going back should take way / 100 seconds. From 30 that is 0.3: after 0.24 the window is
        // still closing, and after 0.44 it is closed and inactive. A full-length close would still
        // be running then.
        Game.Run(way / 100 - 0.06f, 0.05f);
        Assert.Equal(PanelContainerState.Closing, window.State);
        Game.Run(0.2f, 0.05f);
        Assert.Equal((PanelContainerState.Closed, false), (window.State, window.SceneObject.ActiveSelf));
    }

    [Fact]
    public void A_window_that_is_closed_in_the_frame_in_which_it_comes_to_rest_does_close()
    {
        _ui.DisplayPanel(PanelID.SurvivalGuide);
        var window = _ui.OpenPanels[0];
        Game.Run(0.9f, 0.05f);
        window.Close();
        // About 0.1 seconds of the opening are left, less than one step of 0.25. The opening would
        // thus finish in the very frame that handles the close, and the close must win.
        Game.Run(2, 0.25f);
        Assert.Equal(PanelContainerState.Closed, window.State);
    }

    [Fact]
    public void A_window_that_is_opened_again_while_it_closes_ends_fully_open()
    {
        _ui.DisplayPanel(PanelID.SurvivalGuide);
        var window = _ui.OpenPanels[0];
        Game.Run(1.1f);
        Take();
        window.Close();
        // Closed and reopened without a frame between, so the log must show an opening and no
        // closing.
        _ui.DisplayPanel(PanelID.SurvivalGuide);
        Game.Step();
        Assert.Equal("+SurvivalGuide", Take());
        window.Close();
        Game.Run(0.5f);
        _ui.DisplayPanel(PanelID.SurvivalGuide);
        Game.Run(1.1f);
        Assert.Equal(PanelContainerState.Open, window.State);
        // Turned round half way, the slide must still end at its own target rather than at a
        // distance from where it turned.
        Assert.Equal(100, window.RectTransform.AnchoredPosition.X);
    }

    [Fact]
    public void Pausing_returns_to_what_the_player_was_doing_and_to_his_speed()
    {
        GameSpeedManager.SetGameSpeed(GameSpeed.Two, true);
        UIManager.SetState(UIState.Map);
        _ui.PauseGame(UIState.Paused);
        _ui.PauseGame(UIState.Typing);
        Assert.Equal((UIState.Typing, GameSpeed.Paused), (UIManager.State, GameSpeedManager.GameSpeed));
        _ui.UnpauseGame();
        // Pauses nest: the first unpause only uncovers the earlier pause, and the game stays
        // stopped. State and speed from before return with the second.
        Assert.Equal((UIState.Paused, GameSpeed.Paused), (UIManager.State, GameSpeedManager.GameSpeed));
        _ui.UnpauseGame();
        Assert.Equal((UIState.Map, GameSpeed.Two), (UIManager.State, GameSpeedManager.GameSpeed));
    }

    [Fact]
    public void Pausing_windows_may_open_twice_and_close_in_any_order()
    {
        GameSpeedManager.SetGameSpeed(GameSpeed.Two, true);
        _ui.DisplayPanel(PanelID.TownNamingPanel);
        // Showing the panel again must not add a pause that its single close would leave behind.
        _ui.DisplayPanel(PanelID.TownNamingPanel);
        _ui.DisplayPanel(PanelID.GameMenu);
        Game.Run(0.5f);
        // The window opened first is closed first, so the remaining menu must hold the pause by
        // itself.
        _ui.ClosePanel(PanelID.TownNamingPanel);
        Game.Run(0.5f);
        Assert.Equal((UIState.Paused, GameSpeed.Paused), (UIManager.State, GameSpeedManager.GameSpeed));
        _ui.ClosePanel(PanelID.GameMenu);
        Game.Run(0.5f);
        Assert.Equal((UIState.Normal, GameSpeed.Two), (UIManager.State, GameSpeedManager.GameSpeed));
    }

    [Fact]
    public void A_press_of_cancel_closes_the_window_but_not_the_one_it_opened()
    {
        Devices.Post(new MouseButtonEvent(MouseButton.Right, true, new(600, 300)));
        Devices.Post(new MouseButtonEvent(MouseButton.Right, false, new(600, 300)));
        // The right click is used up in this step, before the panel opens, so the panel must
        // survive the following one.
        Game.Step();
        _ui.DisplayPanel(PanelID.DietPanel);
        Game.Step();
        Assert.True(_ui.IsPanelOpen(PanelID.DietPanel));
        Devices.Post(new KeyEvent(Key.Escape, true));
        Game.Step();
        Game.Step();
        Assert.False(_ui.IsPanelOpen(PanelID.DietPanel));
    }

    [Fact]
    public void Escape_closes_an_open_list_and_ends_typing_before_it_closes_the_window()
    {
        _ui.DisplayPanel(PanelID.DietPanel);
        Game.Step();
        var list = Scenes.FindFirst<Dropdown>()!;
        Game.Click(list);
        Game.Tap(Key.Down);
        // Opening the list puts the selection on its first item, so one Down reaches index 1.
        Assert.Same(list.Items[1].Toggle.SceneObject, EventSystem.Current!.Selected);
        Game.Tap(Key.Escape);
        Game.Step();
        // Each Escape undoes one layer: first the list, then the typing, and only the third closes
        // the window.
        Assert.Equal((false, true), (list.IsExpanded, _ui.IsPanelOpen(PanelID.DietPanel)));
        Game.Click(Scenes.FindFirst<InputField>()!);
        Game.Type("x");
        Game.Tap(Key.Escape);
        Game.Step();
        Assert.True(_ui.IsPanelOpen(PanelID.DietPanel));
        Game.Tap(Key.Escape);
        Game.Step();
        Assert.False(_ui.IsPanelOpen(PanelID.DietPanel));
    }

    [Fact]
    public void One_press_of_cancel_closes_one_window_and_opens_no_menu()
    {
        _ui.DisplayPanel(PanelID.DietPanel);
        _ui.DisplayPanel(PanelID.SurvivalGuide);
        Game.Step();
        Game.Tap(Key.Escape);
        Game.Run(1.1f);
        // One window left of two proves both halves: a second close would leave none, and a menu
        // would make it two.
        Assert.Single(_ui.OpenPanels);
    }

    [Fact]
    public void A_state_set_under_a_pause_holds_when_the_pause_ends()
    {
        UIManager.SetState(UIState.Building);
        _ui.PauseGame(UIState.Paused);
        // Listening starts after the pause, so the single change counted covers only the new state
        // and the unpausing.
        var changes = Listen(GameEventType.UIStateChanged);
        UIManager.SetState(UIState.Normal);
        Assert.True(UIManager.IsPaused);
        _ui.UnpauseGame();
        // The state set during the pause replaces Building as the one to return to.
        Assert.Equal((UIState.Normal, 1), (UIManager.State, changes.Count));
    }

    [Fact]
    public void A_paused_map_shows_no_layer_of_the_town()
    {
        UIManager.SetState(UIState.Map);
        GameEvent.Dispatch(GameEventType.MapActivated);
        _ui.PauseGame(UIState.Paused);
        // The layer is asked for explicitly while the map is paused, and it must still not appear.
        _ui.SetUILayersActive(UIElementsLayerID.BottomBar_Game, true);
        Assert.DoesNotContain(Scenes.FindAll<UIElementsLayer>(), layer => layer.LayerID == UIElementsLayerID.BottomBar_Game);
    }
}
