/*
 * Works the menus with a gamepad, and in one case by touch too, from the main menu to a run that
 * is saved and quit. Each test loads the main menu and runs the game for a second before it
 * creates the player. Which control has the focus is read from EventSystem, and which card is
 * chosen from IsOn of the ScenarioToggles.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class OneDeviceMenuTests : GameTest
{
    [Fact]
    public void A_gamepad_leafs_back_through_the_choices_for_a_new_game()
    {
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Run(1);
        var player = new PadInHand(Game);
        player.Press("New");
        player.Press("Onward");
        // Goes back one page, to the cards with "FreePlay"; the second call leaves the setup
        // altogether.
        player.CloseWindow();
        Assert.True(OneDevice.Find("FreePlay").IsActiveAndEnabled);
        player.CloseWindow();
        Assert.Empty(Scenes.FindAll<GameSetupPanel>());
    }

    [Fact]
    public void The_card_that_a_gamepad_stands_on_is_the_chosen_one()
    {
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Run(1);
        var player = new PadInHand(Game);
        player.Press("New");
        player.GoTo(OneDevice.Find("FreePlay"));
        // GoTo moves without pressing. Standing on "Onward", which is no card, must leave the card
        // passed before it chosen.
        player.GoTo(OneDevice.Find("Onward"));
        Assert.Equal("FreePlay", Scenes.FindAll<ScenarioToggle>().Single(card => card.IsOn).Name);

        player.Press("FreePlay");
        // Pressing the card also turns the page: the cards are gone and the focus waits on
        // "Onward".
        Assert.Empty(Scenes.FindAll<ScenarioToggle>());
        Assert.Equal("Onward", EventSystem.Current!.Selected.OrNull()?.Name);

        player.Tap(PadButton.Up);
        player.Tap(PadButton.East);
        Assert.Equal("FreePlay", Scenes.FindAll<ScenarioToggle>().Single(card => card.IsOn).Name);
    }

    [Fact]
    public void A_gamepad_goes_aboard_the_heart_that_it_comes_back_to()
    {
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Run(1);
        Load(() => Session.Profile!.StartRun(new() { TownheartProperties = Assets.Get<BuildableProperties>("town_heart") }));
        var player = new PadInHand(Game);
        player.Wait(1);
        // Only passes over "Barge". The heart that counts is the one pressed at the end, so "Raft"
        // must give town_heart.
        player.GoTo(OneDevice.Find("Barge"));
        player.Press("Raft");
        Assert.Equal("town_heart", Construction.Townheart!.Buildable.Properties.AssetName);
        Assert.True(Scenes.FindFirst<CharacterSelector>().Exists());
    }

    [Fact]
    public void The_pages_of_the_settings_take_a_gamepad_along_and_it_begins_at_the_top_again()
    {
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Run(1);
        var player = new PadInHand(Game);
        // Names the selected tab, then the focused control: "Video Value" is a control on the
        // page, "Video Video" the tab itself.
        string Place() => $"{Scenes.FindFirst<TabGroup>()!.SelectedTab!.Name} {EventSystem.Current!.Selected.OrNull()?.Name}";
        player.Press("Settings");
        Assert.Equal("Video Value", Place());
        player.Tap(PadButton.LeftShoulder);
        Assert.Equal("Gamepad Gamepad", Place());
        player.Tap(PadButton.LeftShoulder);
        player.Tap(PadButton.Down);
        Assert.Equal("Input Gamepad", Place());
        player.Tap(PadButton.Up);
        // Two steps right undo the two steps left, from Input over Gamepad to Video.
        player.Tap(PadButton.RightShoulder);
        player.Tap(PadButton.RightShoulder);
        Assert.Equal("Video Video", Place());
        player.Press("Close");
        player.Press("Settings");
        Assert.Equal("Video Value", Place());
    }

    [Theory]
    [InlineData(DeviceKind.Touch)]
    [InlineData(DeviceKind.Gamepad)]
    public void Start_a_game_choose_a_crew_save_and_quit(DeviceKind kind)
    {
        Screen.Set(new(1280, 800));
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Run(1);
        var player = OneDevice.Take(kind, Game);
        player.Press("New");
        player.Press("FreePlay");
        // The presses run inside Load because the last "Onward" starts the game's scene. The loop
        // ends when the setup panel is gone, after three pages at most.
        Load(() =>
        {
            for (var page = 0; page < 3 && Scenes.FindFirst<GameSetupPanel>().Exists(); page++) player.Press("Onward");
        });
        player.Wait(1);
        player.Press("Choose");

        var second = Scenes.FindFirst<CharacterSelector>()!.AgentPreviews[1];
        // Kept before the reroll, since AgentDescriptor is read again afterwards and must give
        // another name.
        var declined = second.AgentDescriptor.Name;
        player.Press(second.SceneObject.Find("End/Reroll")!.Get<Button>()!);
        var chosen = second.AgentDescriptor;
        Assert.NotEqual(declined, chosen.Name);
        player.Press("AllAboard");
        Assert.Equal(chosen.Name, Community.PlayerCommunity!.Agents[1].Name);

        player.Wait(1);
        // Stops where the talk waits for a deed, here "CastOff"; the second loop hears out what
        // follows. The limit of 60 keeps either from running forever.
        for (var i = 0; i < 60 && Talks.AreGoingOn && !Talks.WaitForDeed; i++) player.GoOn();
        player.Press("CastOff");
        for (var i = 0; i < 60 && Talks.AreGoingOn; i++) player.GoOn();

        player.Open(PanelID.GameMenu);
        player.Press("Save");
        player.Press("New");
        player.Press("Ok");
        // The save has to be finished before the run's list of saves is read.
        WrackleSaveTask.FinishRunning();
        player.Wait();
        Assert.Contains(Profile.ActiveRun!.Saves, save => save.Type == SaveType.Manual);
        // Closes a window that may still be open, so that "Quit" can be reached.
        if (Scenes.FindAll<PauseMenuWindow>().Count > 0) player.CloseWindow();

        player.Press("Quit");
        Assert.True(App.QuitRequested);
    }
}
