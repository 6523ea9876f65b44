/*
 * Checks small parts of the UI that content can set up: flags held by a stick, a cancel trigger, a
 * hint shown once in a run, a search bar and a tooltip that names a key. Where a test needs a
 * component of its own, Author builds it from template text under the UI manager of the started
 * game; Push moves the stick of gamepad 1. The search tests follow UIManager.State, which is
 * Typing while somebody types and then goes back to the state before, unless that has ended
 * meanwhile.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>What content can forbid or undo while it is shown.</summary>
public sealed class FlagTests : GameTest
{
    public FlagTests() => StartGame();

    T Author<T>(string text) where T : class
    {
        Content.LoadText("Template flags: " + text);
        // Inactive ones count too, since a template may start hidden, as the cancel trigger does.
        return Assets.Get<Template>("flags").Root.Instantiate(GameManager.UIManager!.Transform)
            .GetInChildren<T>(includeInactive: true)!;
    }

    void Push(float stick)
    {
        Devices.Post(new PadAxisEvent(1, PadAxis.LeftX, stick));
        Game.Step();
    }

    static PanelContainerFlags Flags => GameManager.UIManager!.PanelContainerFlags;

    [Fact]
    public void A_flag_holds_for_the_gamepad_only_and_until_its_stick_is_let_go()
    {
        var setter = Author<UIFlagSetter>(
            "{ UIFlagSetter: { activeInputs: Joystick, panelContainerFlags: BlockCameraInput, blockCtlmap: true, "
                + "releaseCondition: LeftStickRelease } }");
        Game.Step();
        // No gamepad has been used yet, so the setter's flags don't hold although it is shown.
        Assert.Equal((PanelContainerFlags.None, true), (Flags, CtlmapComponent.AreInteractable));
        Devices.Post(new PadConnected(1, "Pad"));
        Push(0.9f);
        Game.Step();
        Assert.Equal((PanelContainerFlags.BlockCameraInput, false), (Flags, CtlmapComponent.AreInteractable));
        setter.SceneObject.SetActive(false);
        Game.Step();
        // The setter is hidden, but the stick is still at 0.9, so the block stays until Push(0).
        Assert.False(CtlmapComponent.AreInteractable);
        // Shown again and hidden again it still holds only one block.
        setter.SceneObject.SetActive(true);
        setter.SceneObject.SetActive(false);
        Push(0);
        Game.Step();
        Assert.Equal((PanelContainerFlags.None, true), (Flags, CtlmapComponent.AreInteractable));
    }

    [Fact]
    public void The_press_that_shows_something_does_not_cancel_it()
    {
        var trigger = Author<CancelTrigger>("{ active: false, CancelTrigger: {} }");
        var canceled = 0;
        trigger.Canceled.Add(() => canceled++);
        // Escape goes down and stays down: it opens the game menu, the listener then shows the
        // trigger, and the key still held must not cancel it. Only the fresh tap further below
        // counts.
        Devices.Post(new KeyEvent(Key.Escape, true));
        GameEventDispatcher.AddListener(GameEventType.PanelOpened, _ => trigger.SceneObject.SetActive(true));
        Game.Step();
        Game.Step();
        Assert.Equal(0, canceled);
        GameManager.UIManager!.ClosePanel(PanelID.GameMenu);
        Game.Run(0.5f);
        Devices.Post(new KeyEvent(Key.Escape, false));
        Game.Tap(Key.Escape);
        Assert.Equal(1, canceled);
    }

    [Fact]
    public void What_was_shown_once_in_a_run_is_not_shown_again()
    {
        const string Hint = "{ UIFlagToggle: { uiFlag: WorldMapMovementTutorialShow } }";
        Author<UIFlagToggle>(Hint);
        Game.Step();
        // A copy of the hint that has already been shown; it has to be hidden again after one
        // step.
        var second = GameManager.UIManager!.GetInChildren<UIFlagToggle>()!.SceneObject.Instantiate(
            GameManager.UIManager.Transform);
        Game.Step();
        Assert.False(second.ActiveSelf);
    }

    [Fact]
    public void Who_types_a_search_gives_back_what_he_was_doing()
    {
        var search = Author<SearchBar>(
            "{ size: 200 38, field: none, SearchBar: { clearButton: /Clear }, /Clear: { button: UI_Ok } }");
        UIManager.SetState(UIState.Building);
        // Hiding a search nobody typed in must leave the state alone, and so must the second Enter
        // below, which comes after typing has ended.
        search.SceneObject.SetActive(false);
        Assert.Equal(UIState.Building, UIManager.State);
        search.SceneObject.SetActive(true);
        Game.Click(search);
        Game.Type("rope");
        Assert.Equal(UIState.Typing, UIManager.State);
        Game.Tap(Key.Enter);
        Assert.Equal((UIState.Building, "rope"), (UIManager.State, search.Text));
        Game.Tap(Key.Enter);
        search.SceneObject.SetActive(false);
        Assert.Equal((UIState.Building, ""), (UIManager.State, search.Text));
    }

    [Theory]
    [InlineData(UIState.Building)]
    [InlineData(UIState.Map)]
    public void What_has_ended_while_somebody_typed_a_search_does_not_come_back(UIState ended)
    {
        var search = Author<SearchBar>(
            "{ size: 200 38, field: none, SearchBar: { clearButton: /Clear }, /Clear: { button: UI_Ok } }");
        UIManager.SetState(ended);
        Game.Click(search);
        // EndState doesn't interrupt the typing but changes what comes after it: Enter leads to
        // Normal instead of the ended state.
        UIManager.EndState(ended, UIState.Normal);
        Assert.Equal(UIState.Typing, UIManager.State);
        Game.Tap(Key.Enter);
        Assert.Equal((UIState.Normal, UIState.Normal), (UIManager.State, UIManager.Mode));
    }

    [Fact]
    public void A_question_that_comes_while_somebody_types_leaves_no_key_dead()
    {
        var search = Author<SearchBar>(
            "{ size: 200 38, field: none, SearchBar: { clearButton: /Clear }, /Clear: { button: UI_Ok } }");
        UIManager.SetState(UIState.Building);
        Game.Click(search);
        Game.Type("ro");
        PopUpDialog.Instance!.TryOpenPopUpDialog(Assets.Get<DialogProperties>("external_link"));
        Game.Step();
        // The question interrupts the typing, and closing it hands the field back: Building,
        // Typing, Paused, Typing and, after Enter, Building again.
        Assert.Equal((UIState.Paused, false), (UIManager.State, search.IsEditing));
        PopUpDialog.Instance.ClosePopUp();
        Game.Step();
        Assert.Equal((UIState.Typing, true), (UIManager.State, search.IsEditing));
        Game.Tap(Key.Enter);
        Assert.Equal(UIState.Building, UIManager.State);
    }

    [Fact]
    public void A_speed_button_tells_its_key()
    {
        var stop = Scenes.FindAll<GameSpeedToggle>().First(toggle => toggle.Name == "Stop");
        Assert.Equal($"Pause {LinguoLanguageData.OnCap("Space")}", FirstLine());
        Devices.Post(new PadConnected(1, "Pad"));
        Push(0.9f);
        Game.Step();
        // With the gamepad in use no key is named, and the space before it remains.
        Assert.Equal("Pause ", FirstLine());

        string FirstLine() => TooltipPanel.FormatTooltip(stop.Get<Tooltip>())!.Split('\n')[0];
    }
}
