/*
 * Operates the main menu, the game menu, the speed buttons and the end screens as a player would,
 * by button, key, gamepad or mouse, and then reads scene, UI state and game speed. Most steps are
 * followed by a short run of the game, since panels and loads need frames before their result can
 * be seen. Find looks buttons up by name, hidden ones included, which lets IsShown tell a hidden
 * button from a missing one.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class MenuTests : GameTest
{
    /// <summary>
    /// Throws if no button has the name, so a renamed button fails the test instead of passing as
    /// hidden.
    /// </summary>
    static Button Find(string name) => Scenes.FindAll<Button>(includeInactive: true).First(button => button.Name == name);

    static bool IsShown(string name) => Find(name).SceneObject.ActiveInHierarchy;

    void OpenMenu() => Load(() => LoadingScreen.LoadScene("_01_MainMenu"));

    [Fact]
    public void Only_who_has_a_save_can_continue()
    {
        OpenMenu();
        Assert.False(IsShown("Continue"));
        Find("New").Click();
        Game.Step();
        Find("Onward").Click();
        // Both pages call their button "Onward": the first click turns to the difficulty page, the
        // second begins the game. The wait keeps the two from counting as a double click.
        Game.Run(0.4f);
        Load(Find("Onward").Click);
        Assert.Equal("_02_GameWorld", Scenes.Active.Name);
        Assert.True(Profile.ActiveRun!.SetCommunityName("Reef"));
        Game.Run(1);
        Load(() => Profile.EndRun());
        Assert.True(IsShown("Continue"));
        Assert.Contains(Scenes.FindAll<Label>(), label => label.Text == "Reef: day 1, 6:00");
        Load(Find("Continue").Click);
        Assert.Equal("Reef", Community.PlayerCommunity!.Name);
        Assert.True(PersistenceManager.ReturnIsRestoredGame());
    }

    [Fact]
    public void The_game_menu_stops_time_and_gives_it_back_as_it_was()
    {
        StartGame();
        // A speed other than the usual one, so that a menu which merely went back to normal speed
        // would be caught.
        GameSpeedManager.SetGameSpeed(GameSpeed.Two, true);
        GameManager.UIManager!.OpenGameMenu();
        Game.Run(0.5f);
        Assert.Equal((UIState.Paused, GameSpeed.Paused), (UIManager.State, GameSpeedManager.GameSpeed));
        Find("Resume").Click();
        Game.Run(0.5f);
        Assert.Equal((UIState.Normal, GameSpeed.Two), (UIManager.State, GameSpeedManager.GameSpeed));
    }

    [Fact]
    public void A_gamepad_finds_resume_selected_whatever_it_chose_before()
    {
        StartGame();
        Game.TakeGamepad();
        // The first round leaves the menu with QuickSave selected. The second shows that this
        // choice is not remembered.
        for (var i = 0; i < 2; i++)
        {
            Game.Tap(PadButton.Start, wait: 0.5f);
            Assert.Equal("Resume", EventSystem.Current!.Selected!.Name);
            Game.Tap(PadButton.Down, wait: 0.5f);
            Assert.Equal("QuickSave", EventSystem.Current!.Selected!.Name);
            Game.Tap(PadButton.East, wait: 0.5f);
        }
    }

    [Fact]
    public void Stopped_time_lights_its_own_button_and_that_of_the_speed_that_waits()
    {
        StartGame();
        Game.Step();
        string Lit() =>
            string.Join(" ", Scenes.FindAll<GameSpeedToggle>().Where(toggle => toggle.IsOn).Select(toggle => toggle.Name));
        void Press(string name)
        {
            Scenes.FindAll<GameSpeedToggle>().First(toggle => toggle.Name == name).Get<Toggle>()!.OnSubmit(new());
            Game.Step();
        }
        Assert.Equal("One", Lit());
        Press("Three");
        Assert.Equal("Three", Lit());
        Press("Stop");
        // While time stands still the speed that will come back stays lit beside Stop.
        Assert.Equal(("Stop Three", 0), (Lit(), Clock.TimeScale));
        Press("Three");
        Assert.Equal(("Three", 3), (Lit(), Clock.TimeScale));
        // A plain toggle would go out when pressed again; the button of the current speed has to
        // stay lit.
        Press("Three");
        Assert.Equal(("Three", 3), (Lit(), Clock.TimeScale));
    }

    /// <summary>
    /// Two equals signs give a large bold heading, three a bold one of normal size. Each asterisk
    /// after the first indents by three spaces, so "***" gets six.
    /// </summary>
    [Theory]
    [InlineData("== 1.2 ==", "<size=26><b>1.2</b></size>")]
    [InlineData("=== Sea ===", "<b>Sea</b>")]
    [InlineData("* a\n** b\n*** c", "• a\n   • b\n      • c")]
    public void The_change_log_is_written_in_plain_signs(string text, string shown) =>
        Assert.Equal(shown, ChangeLog.ParseText(text));

    [Fact]
    public void The_difficulty_page_has_a_way_back()
    {
        OpenMenu();
        Find("New").Click();
        Assert.False(IsShown("Back"));
        Find("Onward").Click();
        Game.Step();
        Game.Click("Back");
        Assert.Single(Scenes.FindAll<ScenarioSelectionPage>());
    }

    [Fact]
    public void Notifications_wait_for_each_other_also_after_the_queue_ran_empty()
    {
        OpenMenu();
        var (menu, log) = (Scenes.FindFirst<MainMenu>()!, Scenes.FindFirst<ChangeLog>(includeInactive: true)!);
        // The second round begins with a queue that has run empty, which must show its first entry
        // at once again.
        for (var round = 0; round < 2; round++)
        {
            menu.QueueNotification(log);
            menu.QueueNotification(Assets.Get<DialogProperties>("save_failed"));
            Game.Run(0.2f);
            // No dialog is up yet: it waits until the change log is closed.
            Assert.True(PopUpDialog.CanPopup);
            log.Disable();
            Game.Run(0.2f);
            Game.Click("OK");
        }
    }

    [Theory]
    [InlineData(PanelID.GameOver, "_02_GameWorld")]
    [InlineData(PanelID.GameEnd, "_03_Ending")]
    public void Both_ends_of_a_run_cannot_be_cancelled_and_lead_to_the_menu(PanelID end, string scene)
    {
        StartGame();
        Profile.ActiveRun!.SetCommunityName("Reef");
        GameManager.UIManager!.DisplayPanel(end);
        Game.Step();
        // Escape may not close the panel; the expected scene must still be reached afterwards.
        Game.Tap(Key.Escape);
        Game.Run(3);
        Assert.Equal(scene, Scenes.Active.Name);
        // Runs for GameEnd alone, whose ending has seven pictures to click through. For GameOver
        // the condition fails at once.
        for (var picture = 0; end == PanelID.GameEnd && picture < 7; picture++)
        {
            Game.Run(9);
            Game.Click("Continue ›");
        }
        Game.Run(2);
        Load(() => Game.Click("Main menu"));
        Assert.Equal(("_01_MainMenu", null), (Scenes.Active.Name, Profile.ActiveRun));
    }

    [Fact]
    public void The_corner_button_opens_the_menu_and_the_plus_and_minus_keys_step_through_the_speeds()
    {
        StartGame();
        Game.Step();
        // Select is lazy: the keys are tapped one by one when ToArray runs, and the speed is read
        // right after each tap.
        var speeds = new[] { Key.Equals, Key.Minus, Key.Minus, Key.Minus, Key.Equals }.Select(key =>
        {
            Game.Tap(key);
            return GameSpeedManager.GameSpeed;
        });
        // From One the speed goes up to Two and down to Zero. The third minus finds no lower step
        // and leaves it there, so one plus is enough to reach One.
        Assert.Equal([GameSpeed.Two, GameSpeed.One, GameSpeed.Zero, GameSpeed.Zero, GameSpeed.One], speeds.ToArray());
        Game.Click(Find("CornerMenu"));
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.GameMenu));
    }

    [Fact]
    public void The_boot_menu_goes_on_by_itself_and_the_prototype_intro_at_any_key()
    {
        Scenes.Load("BootMenu");
        Assert.True(Game.RunUntil(() => Scenes.Active.Name == "_01_MainMenu" && !LoadingScreen.IsLoading, 5));
        Scenes.Load("PrototypeIntro");
        Game.Run(0.5f);
        Game.Click("New game");
        Game.Run(0.5f);
        // The click alone doesn't leave the intro; the key does.
        Assert.Equal("PrototypeIntro", Scenes.Active.Name);
        Game.Tap(Key.Space);
        Assert.True(Game.RunUntil(() => GameManager.Initialized, 5));
    }

    /// <summary>
    /// Claims to have a clip and merely records whether it was told to play, so the trailer can be
    /// tested without a video.
    /// </summary>
    sealed class Film : Component, IVideoPlayer
    {
        public bool HasClip => true;
        public bool IsPlaying { get; private set; }
        public void Play() => IsPlaying = true;
        public void Stop() => IsPlaying = false;
    }

    [Fact]
    public void The_trailer_hides_the_menu_until_the_mouse_moves_and_goes_without_a_film()
    {
        OpenMenu();
        var (film, empty) = (new SceneObject("Trailer").Add<Film>(), new SceneObject("Empty").Add<VideoTrailer>());
        // The film is on the object before the trailer is added, so it is there whenever the
        // trailer looks for it.
        film.SceneObject.Add<VideoTrailer>();
        var menu = Scenes.FindFirst<MainMenu>()!.Get<Canvas>()!;
        Game.Run(31, 0.25f);
        // The trailer without a film has removed itself, which accounts for the single message in
        // the log.
        Assert.Equal((true, false, false), (film.IsPlaying, menu.Enabled, empty.Exists()));
        Assert.Single(TakeLog());
        Devices.Post(new MouseMoved(new(5, 5), new(5, 5)));
        Game.Step();
        Assert.Equal((false, true), (film.IsPlaying, menu.Enabled));
    }
}
