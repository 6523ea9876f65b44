/*
 * Walks through the pages of a new game, checking that the chosen scenario, rules, town heart and
 * crew arrive in the run. OpenSetup leads to the scenario page, TurnPage to the rules, and the
 * next Onward begins the load; after it come the choices "Choose", "AllAboard" and "CastOff", in
 * that order. The waits between clicks matter, because Onward ignores a second click that follows
 * too soon. Loops that press until something is selected have an upper bound, so broken navigation
 * ends in a failed assertion and not in a hang.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>From the first menu to a named town.</summary>
public sealed class NewGameTests : GameTest
{
    static Button Find(string name) => Scenes.FindAll<Button>().First(button => button.Name == name);

    /// <summary>
    /// The controls are told apart by the row they sit in, so it is the parent's name that is
    /// compared.
    /// </summary>
    static T Get<T>(string row) where T : Component =>
        Scenes.FindAll<T>().First(found => found.Transform.Parent!.SceneObject.Name == row);

    /// <summary>
    /// Null when there is no event system or nothing is selected, so it can be compared with a name
    /// at any moment.
    /// </summary>
    static string? Selected => EventSystem.Current?.Selected.OrNull()?.Name;

    void OpenSetup()
    {
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Find("New").Click();
        Game.Step(3);
    }

    // The second click of a double click turns no further page, and begins no game.
    void TurnPage()
    {
        Game.Click(Find("Onward"));
        Game.Click(Find("Onward"));
        Assert.False(LoadingScreen.IsLoading);
        // After this pause Onward takes clicks again.
        Game.Run(0.6f);
    }

    [Fact]
    public void The_chosen_rules_hold_in_the_run()
    {
        Content.LoadText("Difficulty slow: { runSettings: { dayNightCycleScale: 2, weatherMode: VisualsAndGameplay } }");
        // The player's own rules begin from these values. The day scale of 2 is not touched on the
        // page and must still reach the run; the weather is lowered by one step below.
        Assets.Get<Difficulty>("custom").RunSettings.Restore(Assets.Get<Difficulty>("slow").RunSettings);
        OpenSetup();
        Game.Click(Scenes.FindAll<ScenarioToggle>().First(toggle => !toggle.IsTutorial));
        TurnPage();

        // A preset has a picture; only the rules of one's own are shown.
        var preset = Get<ArrowList>("Preset");
        Assert.Equal((1, false), (preset.Index, Scenes.FindAll<ArrowToggle>().Any()));
        preset.Next();
        var weather = Get<ArrowList>("Weather");
        // Hunger is switched and thirst is not, so rules that were mixed up on the way would show.
        Get<ArrowToggle>("Hunger").Toggle();
        weather.Previous();
        // Without weather in the gameplay its detailed rules mean nothing, and their rows
        // disappear.
        Assert.DoesNotContain(Scenes.FindAll<ArrowToggle>(),
            toggle => toggle.Transform.Parent!.SceneObject.Name.StartsWith("Weather"));
        // A look at another preset changes none of them.
        preset.Previous();
        preset.Next();
        Load(Find("Onward").Click);

        var run = Profile.ActiveRun!;
        var rules = GameManager.Instance!.RunSettings;
        Assert.Equal((false, "town_heart"), (run.IsTutorial, ((Asset?)run.TownheartProperties)?.Name));
        Assert.Equal((WeatherMode.VisualsOnly, WeatherFlags.None, true, false),
            (rules.WeatherMode, rules.WeatherFlags, rules.HungerResetOnConsume, rules.ThirstResetOnConsume));
        Assert.Equal(2, rules.DayNightCycleScale);
    }

    [Fact]
    public void Whoever_points_at_the_name_of_a_rule_is_told_what_it_does()
    {
        OpenSetup();
        Game.Click(Scenes.FindAll<ScenarioToggle>().First(toggle => !toggle.IsTutorial));
        TurnPage();
        Get<ArrowList>("Preset").Next();
        Game.Run(0.3f);
        var rules = Get<ArrowList>("Preset").GetInParents<DifficultyPage>()!.GetAllInChildren<ArrowList>()
            .Select(row => row.Transform.Parent!.SceneObject).Where(row => row.Name != "Preset");
        HashSet<string?> tips = [.. rules.Select(rule =>
        {
            Game.Point(rule.Find("Name")!.Get<Label>()!);
            // The tooltip needs a moment under a resting pointer before it appears.
            Game.Run(1);
            return TooltipPanel.FormatTooltip(TooltipPanel.Provider);
        })];
        // The set drops duplicates, so eight entries mean eight different tips. Rules that shared
        // a text, or had none, would bring the count down.
        Assert.Equal(8, tips.Count);
    }

    [Theory]
    [InlineData("FreePlay", GameMode.Narrative)]
    [InlineData("Classic", GameMode.Classic)]
    public void The_chosen_card_decides_the_world(string card, GameMode mode)
    {
        OpenSetup();
        Game.Click(Scenes.FindAll<ScenarioToggle>().First(toggle => toggle.Name == card));
        TurnPage();
        Load(Find("Onward").Click);

        Assert.Equal(mode, GameManager.WorldManager!.World!.TileProperties.GameMode);
    }

    [Fact]
    public void A_player_with_a_gamepad_begins_and_names_a_town()
    {
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        void Press(PadButton button) => Game.Tap(button, wait: 0.1f);
        Game.TakeGamepad();
        Assert.Equal("New", Selected);
        Press(PadButton.South);
        Assert.Equal("Tutorial", Selected);
        Press(PadButton.Right);
        // Two presses in quick succession must not run through the rules page into the game:
        // Onward is selected, but nothing loads.
        for (var presses = 0; presses < 2; presses++) Press(PadButton.South);
        Assert.Equal(("Onward", false), (Selected, LoadingScreen.IsLoading));
        Game.Run(0.6f);
        // Ends at once if Onward is still selected, else walks down the rules to it.
        for (var i = 0; i < 12 && Selected != "Onward"; i++) Press(PadButton.Down);
        Load(() => Press(PadButton.South));
        Assert.False(Profile.ActiveRun!.IsTutorial);

        Game.Run(0.3f);
        Assert.Equal(("Choose", false), (Selected, Construction.Townheart.Exists()));
        Press(PadButton.Left);
        Assert.Equal("Barge", Selected);
        Press(PadButton.South);
        Game.Run(0.3f);
        Assert.Equal("AllAboard", Selected);
        var crew = Scenes.FindFirst<CharacterSelector>()!.AgentPreviews;
        var wish = crew[1].GetInChildren<Txt_DrifertAttributeTypeDropDown>()!;
        // Goes through the eight wishes twenty times, since the backgrounds are drawn at random: i
        // = 0 picks entry 1, i = 7 entry 8 and i = 8 entry 1 again.
        for (var i = 0; i < 160; i++)
        {
            // Entry 0 is no wish. The drifter is rolled without one, so that setting the wish
            // afterwards has to bring the fitting backgrounds by itself.
            wish.Get<Dropdown>()!.Value = 0;
            crew[1].Reroll();
            wish.Get<Dropdown>()!.Value = 1 + i % 8;
            // Compared with the highest sum of any skill, so a tie is allowed.
            Assert.Equal(Enum.GetValues<DrifterAttributes.AttributeType>().Max(Points), Points(wish.Value));
        }
        // The last wish is still set (159 % 8 = 7, so entry 8), and each new roll has to respect
        // it.
        for (var i = 0; i < 20; i++)
        {
            crew[1].Reroll();
            Assert.Contains(Backgrounds(), background => background.ReturnModifier(wish.Value) > 0);
        }
        int Points(DrifterAttributes.AttributeType skill) => Backgrounds().Sum(background => background.ReturnModifier(skill));
        DrifterAttributesEffect[] Backgrounds() =>
            [crew[1].AgentDescriptor.PastBackground!, crew[1].AgentDescriptor.PresentBackground!];
        // Taken before boarding, to be compared in the same order with the crew that arrives.
        var chosen = crew.Select(preview => preview.AgentDescriptor.Name).ToList();
        Press(PadButton.South);
        Game.Run(0.3f);
        Assert.Equal(chosen, Community.PlayerCommunity!.Agents.Select(drifter => drifter.Name));
        // Inactive ones are searched too: no other town heart may be left over, even hidden.
        var heart = Assert.Single(Scenes.FindAll<Construction>(includeInactive: true)).Buildable;
        Assert.True(heart.Get<MooringPoint>()!.MooredBoat.Exists());
        Assert.Equal(("Old barge", 3), (heart.Name, Community.PlayerCommunity!.Agents.Count));
        Assert.Equal(18, Community.PlayerCommunity.Inventory.ReturnCount(Town.Kind("water")));
        // Talks his way through the opening until it waits for the player to do something.
        for (var i = 0; i < 40 && !Talks.WaitForDeed; i++) Game.Tap(PadButton.South, wait: 0.6f);
        // He has to see the name that is proposed.
        Game.Run(1);
        for (var i = 0; i < 4 && Selected != "CastOff"; i++) Press(PadButton.Down);
        Press(PadButton.South);
        Game.Run(0.6f);
        Assert.True(Profile.ActiveRun.IsNamed);
        for (var i = 0; i < 40 && Talks.AreGoingOn; i++) Game.Tap(PadButton.South, wait: 0.6f);
        Assert.Equal(UIState.Normal, UIManager.State);

        // The save has to be finished before Continue reads it.
        WrackleSaveTask.FinishRunning();
        Load(() => Profile.ActiveRun.Continue());
        Assert.Equal("Old barge", Assert.Single(Scenes.FindAll<Construction>()).Buildable.Name);
    }

    /// <summary>
    /// Before the crew is aboard there is nothing to lose, whether or not the town heart has been
    /// chosen.
    /// </summary>
    [Theory]
    [InlineData("Main menu", false)]
    [InlineData("Main menu", true)]
    [InlineData("Quit", false)]
    public void Who_leaves_before_his_crew_is_aboard_is_warned_of_no_loss(string way, bool hasHeart)
    {
        OpenSetup();
        Game.Click(Scenes.FindAll<ScenarioToggle>().First(toggle => toggle.Name == "Classic"));
        TurnPage();
        Load(Find("Onward").Click);
        Game.Run(0.5f);
        if (hasHeart) Game.Click(Find("Choose"));
        Game.Run(0.5f);
        Game.Tap(Key.Escape);
        Game.Run(0.5f);
        Game.Click(way);
        // A warning would hold both ways back until it was answered, and neither of these would be
        // true.
        Assert.True(App.QuitRequested || LoadingScreen.IsLoading);
    }

    [Fact]
    public void The_menu_opens_in_front_of_each_choice_of_a_new_town_and_leads_back_to_it()
    {
        OpenSetup();
        Game.Click(Scenes.FindAll<ScenarioToggle>().First(toggle => toggle.Name == "Classic"));
        TurnPage();
        Load(Find("Onward").Click);

        // Faults are gathered and asserted once at the end, so one run reports every combination
        // that fails.
        List<string> faults = [];
        foreach (var choice in new[] { "Choose", "AllAboard", "CastOff" })
        {
            Game.Run(0.5f);
            Expect(choice, "");
            foreach (var (way, press) in new (string, Action)[]
            {
                ("Escape", () => Game.Tap(Key.Escape)),
                ("Start", () => Game.Tap(PadButton.Start)),
                ("B", () => Game.Tap(PadButton.East)),
            })
            {
                // It takes the name that is proposed.
                if ((way, choice) == ("Escape", "CastOff")) continue;
                if (way != "Escape") Game.TakeGamepad();
                press();
                Game.Run(0.5f);
                var hasMenu = GameManager.UIManager!.IsPanelOpen(PanelID.GameMenu);
                // B is free to open the menu or not, and so is any way over the town's name. What
                // counts then is that the choice stays in front.
                if (choice != "CastOff" && way != "B" && !hasMenu) faults.Add($"{way} over {choice} opens no menu");
                Expect(hasMenu ? "Resume" : choice, $" after {way}");
                if (!hasMenu) continue;
                // The way that opened the menu has to close it too.
                press();
                Game.Run(0.5f);
                Expect(choice, $" after {way} twice");
            }
            // Takes this choice, which brings up the next one of the list.
            Game.Click(Find(choice));
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        Assert.True(Profile.ActiveRun!.IsNamed);

        // The button must really be reachable: whatever lies frontmost at its middle has to belong
        // to it, and with a gamepad it must be selected as well.
        void Expect(string button, string when)
        {
            var front = Fingers.Front(Fingers.MiddleOf(Find(button)));
            if (!front.Exists() || !front.Transform.IsChildOf(Find(button).Transform))
                faults.Add($"{button} lies under {front.OrNull()?.Transform.HierarchyPathToString()}{when}");
            if (WrackleInputManager.IsJoystick && Selected != button) faults.Add($"{Selected} is selected, not {button}{when}");
        }
    }
}
