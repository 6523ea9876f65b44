using WrackleGame;

namespace Wrackle.Tests;

/// <summary>On the smallest canvas every screen fits, explains its numbers, signs and grey buttons, and has its texts.</summary>
public sealed class FinishedScreenTests
{
    static readonly PanelID[] NotInThisTown =
    [
        PanelID.GameStart, PanelID.GameOver, PanelID.GameEnd, PanelID.DialoguePanel, PanelID.Achievement,
        PanelID.ArchitectBuildableCreation, PanelID.QuestLogPanel,
    ];

    static void Inspect(Headless game, Action<ScreenTour> walk)
    {
        Screen.Set(new(1280, 778));
        Settings.Instance!.GraphicsPlayerData.UIScale = 1.3f;
        SettingsEvent.DispatchUIScaleChangedEvent(1.3f);
        var inspector = new Inspector(game);
        walk(new(game, inspector.Inspect));
        inspector.AssertNoFaults();
    }

    [Fact]
    public void In_a_new_town_and_in_the_main_menu()
    {
        using var town = Town.Start(needs: true, weather: true, researched: false, world: "story_world");
        Inspect(town.Game, tour =>
        {
            tour.ThroughTheTown();
            town.LeaveToMainMenu();
            tour.ThroughTheMainMenu();
            tour.ThroughANewGame();
        });
    }

    [Theory]
    [InlineData(DeviceKind.Mouse)]
    [InlineData(DeviceKind.Gamepad)]
    public void In_a_late_town(DeviceKind device)
    {
        using var voyage = new Voyage(new(From: LateSaveTests.Save));
        if (device == DeviceKind.Gamepad) voyage.Game.TakeGamepad();
        Inspect(voyage.Game, tour => tour.ThroughTheTown());
        Assert.Empty(voyage.Errors);
    }

    [Fact]
    public void With_one_of_everything()
    {
        using var town = Town.Start(needs: true);
        town.BuildOneOfEverything();
        Inspect(town.Game, tour =>
        {
            tour.ThroughTheTown();
            tour.ThroughTheBooks();
            tour.ThroughTheGamepadMenus();
            // Else the town lacks something, and its panel goes unseen.
            Assert.Empty(GameManager.UIManager!.AllPanels.Select(panel => panel.ID).Except(tour.Seen).Except(NotInThisTown));
        });
    }

    [Fact]
    public void With_a_gamepad()
    {
        using var town = Town.Start(needs: true);
        town.BuildOneOfEverything();
        Assert.NotNull(town.Mark((-12, -30)));
        town.Game.TakeGamepad();
        Inspect(town.Game, tour => tour.ThroughTheTown());
    }

    [Fact]
    public void With_fingers()
    {
        using var town = Town.Start(needs: true);
        town.BuildOneOfEverything();
        var fingers = new Fingers(town.Game);
        Inspect(town.Game, tour =>
        {
            tour.ThroughTheTown();
            tour.ThroughTheTouchControls(fingers);
        });
    }

    [Theory]
    [InlineData(1f)]
    [InlineData(1.3f)]
    public void The_hints_offer_what_a_gamepad_can_do_and_nothing_else(float interfaceScale)
    {
        using var town = Town.Start(needs: true);
        town.BuildOneOfEverything();
        Assert.NotNull(town.Mark((-12, -30)));
        Screen.Set(new(1280, 800));
        Settings.Instance!.GraphicsPlayerData.UIScale = interfaceScale;
        SettingsEvent.DispatchUIScaleChangedEvent(interfaceScale);
        town.Game.TakeGamepad();
        var inspector = new Inspector(town.Game);
        new ScreenTour(town.Game, Look).ThroughTheTown();
        Devices.Post(new PadAxisEvent(0, PadAxis.RightTrigger, 1));
        town.Run(1);
        Look("notices");
        town.LeaveToMainMenu();
        town.Game.Run(2, frame: 0.1f);
        new ScreenTour(town.Game, Look).ThroughTheMainMenu();
        inspector.AssertNoFaults();

        // On a small screen the menus and the letters for the town's name need the hints' place. They have no special buttons.
        void Look(string screen)
        {
            var makesRoom = WrackleInputManager.Front == Front.Window && screen != $"{PanelID.TownNamingPanel}";
            if (interfaceScale == 1 || makesRoom) inspector.CheckHints(screen);
        }
    }

    [Fact]
    public void Every_sentence_of_the_story_fits_the_talk_box()
    {
        using var town = Town.Start();
        town.Talk("d_heavy");
        town.Run(1);
        var label = town.Box.GetAllInChildren<Label>().Single(label => label.PlainText == town.Box.Text);
        var wordings = Assets.All<DialogueTreeProperties>().SelectMany(talk => talk.Nodes)
            .OfType<DialogueNodeSentenceProperties>().SelectMany(sentence => sentence.Wordings);
        Assert.All(wordings, wording =>
        {
            label.Text = wording.FallbackText;
            Assert.True(label.TextRect.Height <= label.RectTransform.Height + 1, wording.FallbackText);
        });
    }
}
