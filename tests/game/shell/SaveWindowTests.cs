/*
 * Uses the save and load windows the way a player does and compares the result with the real files
 * below SaveFolders.Root. Press, Type and OpenSaveWindow each let the game run a little, because
 * windows and questions need frames to appear; Pass comes between a save and a look at the files.
 * Whether a file was written again is told by comparing its bytes or its save's order before and
 * after. Many tests change files behind the game's back, or save while a window is open, since
 * lists and questions may then be out of date.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class SaveWindowTests : SaveTest
{
    /// <summary>
    /// Finds active components alone, so a hidden button fails the test here.
    /// </summary>
    static T Shown<T>(string name) where T : Component => Scenes.FindAll<T>().First(found => found.Name == name);

    /// <summary>
    /// Clicks the button itself. Where it matters what lies under the pointer, the tests use
    /// Game.Click instead.
    /// </summary>
    void Press(string name)
    {
        Shown<Button>(name).Click();
        Game.Run(0.3f);
    }

    /// <summary>
    /// Replaces the whole proposed name, unlike Game.Type, which enters text key by key.
    /// </summary>
    void Type(string text)
    {
        Scenes.FindAll<InputField>().First(field => field.IsActiveAndEnabled).Text = text;
        Press("Ok");
    }

    void OpenSaveWindow()
    {
        // The menu may still be open from an earlier save, so it is opened only if needed.
        if (!GameManager.UIManager!.IsPanelOpen(PanelID.GameMenu)) GameManager.UIManager.OpenGameMenu();
        Game.Run(0.3f);
        Press("Save");
    }

    [Fact]
    public void Overwriting_asks_first_and_no_keeps_the_file_as_it_was()
    {
        StartTown();
        OpenSaveWindow();
        Press("New");
        // "Reef" is taken by the town's first save, so the next free number is proposed.
        Assert.Equal("Reef 2", Scenes.FindAll<InputField>().First(field => field.IsActiveAndEnabled).Text);
        // The first letter replaces the proposal. The slash, colon and question mark are dropped,
        // which leaves "Evening".
        foreach (var sign in "Eve/n:ing?") Devices.Post(new TextTyped($"{sign}"));
        Game.Step();
        Assert.Equal("Evening", Scenes.FindAll<InputField>().First(field => field.IsActiveAndEnabled).Text);
        Press("Ok");
        Pass();
        Assert.Equal(["Reef/Evening.wv", "Reef/Reef.wv"], Files());
        Assert.Empty(Scenes.FindAll<SaveAsWindow>());

        var before = File.ReadAllBytes(Path.Combine(SaveFolders.Root, "Reef", "Evening.wv"));
        OpenSaveWindow();
        Press("New");
        // Differs from the existing file in case alone, and still has to count as the same name.
        Type("evening");
        Press("Cancel");
        Press("New");
        Scenes.FindAll<InputField>().First(field => field.IsActiveAndEnabled).Text = "evening";
        Game.Click(Shown<Button>("Ok"));
        // The second half of a double click: the first click on Ok has raised the question, and
        // this one lands at the same place while the question is new.
        foreach (var isDown in new[] { true, false })
        {
            Devices.Post(new MouseButtonEvent(MouseButton.Left, isDown, Mouse.Position));
            Game.Step();
        }
        Game.Run(0.3f);
        Assert.False(PopUpDialog.CanPopup, "a double click has answered a question that nobody could read");
        Press("Cancel");
        Pass();
        // Cancelled twice, the file must be the same to the last byte.
        Assert.Equal(before, File.ReadAllBytes(Path.Combine(SaveFolders.Root, "Reef", "Evening.wv")));
        // Choosing the existing save in the list and agreeing is what finally writes over it.
        Scenes.FindAll<SaveAsSlot>().First(slot => slot.Save.Name == "Evening").Get<Button>()!.Click();
        Game.Run(0.3f);
        Press("Ok");
        Pass();
        Assert.NotEqual(before, File.ReadAllBytes(Path.Combine(SaveFolders.Root, "Reef", "Evening.wv")));
    }

    [Fact]
    public void Quick_saves_have_a_file_of_their_own_and_never_ask_also_when_all_saves_are_gone()
    {
        StartTown();
        GameManager.UIManager!.OpenGameMenu();
        Game.Run(0.3f);
        Press("QuickSave");
        Pass();
        Assert.Equal(["Reef/Quick save.wv", "Reef/Reef.wv"], Files());
        // Saves are listed newest first, so this is the quick save just made.
        var save = Run.Saves[0];

        Press("Resume");
        Game.Tap(Key.F5);
        Game.Run(0.5f);
        Assert.Equal(1, Scenes.FindFirst<SaveNotice>()!.Get<CanvasGroup>()!.Alpha);

        GameManager.UIManager.DisplayPanel(PanelID.SurvivalGuide);
        Game.Run(0.3f);
        var search = Scenes.FindFirst<SearchBar>()!;
        Game.Click(search);
        Game.Type("wat");
        var before = File.ReadAllBytes(save.Path);
        // Pressed in the middle of a word: the field has to keep its text and go on taking
        // letters, while the file is written again.
        Game.Tap(Key.F5);
        Game.Type("er");
        Pass();
        Assert.Equal("water", search.Text);
        Assert.NotEqual(before, File.ReadAllBytes(save.Path));
        GameManager.UIManager.ClosePanel(PanelID.SurvivalGuide);
        Game.Run(0.3f);

        // Copied first, because RemoveSave changes the list that is being walked.
        foreach (var known in Run.Saves.ToArray()) Run.RemoveSave(known);
        Pass();
        Game.Tap(Key.F5);
        Pass();
        Assert.Equal(["Reef/Quick save.wv"], Files());
        // Even the root folder is gone now; the next quick save has to create it again.
        Directory.Delete(SaveFolders.Root, recursive: true);
        Game.Tap(Key.F5);
        Pass();
        Assert.Equal(["Reef/Quick save.wv"], Files());
        // No question is open and no menu has come up: all this happened without asking.
        Assert.Equal((true, false), (PopUpDialog.CanPopup, GameManager.UIManager.IsPanelOpen(PanelID.GameMenu)));
    }

    [Fact]
    public void A_quick_save_leaves_the_name_that_is_being_typed_and_its_question()
    {
        StartTown();
        string? name = null;
        PopUpDialog.Instance!.TryPopUpInput(Assets.Get<DialogProperties>("save_name"), "", (typed, _) => name = typed);
        Game.Step();
        Game.Type("Old");
        Game.Tap(Key.F5);
        Pass();
        Assert.Contains("Reef/Quick save.wv", Files());
        // The letters go on where they stopped, so the question kept both its text and the
        // keyboard.
        Game.Type(" Bess");
        Game.Tap(Key.Enter);
        Assert.Equal("Old Bess", name);
    }

    [Fact]
    public void A_town_without_a_name_is_said_at_once_to_have_no_saves_yet_also_during_a_scene()
    {
        StartGame();
        // Run after each attempt to save: the reason is shown, no window for a name opens, and Ok
        // puts the message away.
        void AssertSaid()
        {
            Game.Run(0.3f);
            Assert.Contains(Scenes.FindAll<Label>(), label => label.Text == Texts.Get("SaveFault_Unnamed"));
            Assert.Empty(Scenes.FindAll<SaveAsWindow>());
            Press("Ok");
        }
        GameManager.UIManager!.OpenGameMenu();
        Game.Run(0.3f);
        foreach (var button in new[] { "QuickSave", "Save" })
        {
            Press(button);
            AssertSaid();
        }
        Press("Resume");
        Content.LoadText("DialogueTreeProperties opening: { staging: Scene, script: { main: [Morning., Tea?] } }");
        // A talk staged as a scene pauses the UI. The message has to appear over it without
        // bringing up the game menu.
        Assets.Get<DialogueTreeProperties>("opening").StartDialogue();
        Game.Run(0.5f);
        Assert.True(UIManager.IsPaused);
        Game.Tap(Key.F5);
        AssertSaid();
        Assert.False(GameManager.UIManager.IsPanelOpen(PanelID.GameMenu));
    }

    [Fact]
    public void An_autosave_that_reaches_the_disk_leaves_the_name_of_a_new_save_to_be_typed()
    {
        StartTown();
        OpenSaveWindow();
        Press("New");
        // Pausing the app makes an autosave, so the list of saves changes while the new name is
        // being asked for.
        App.SetPaused(true);
        App.SetPaused(false);
        Game.Run(0.3f);
        Assert.Contains(Run.Saves, save => save.Type == SaveType.Autosave);
        Assert.Single(Scenes.FindAll<SaveAsWindow>());
        Type("Evening");
        Pass();
        Assert.Contains("Reef/Evening.wv", Files());
        Assert.Empty(Scenes.FindAll<SaveAsWindow>());
    }

    [Fact]
    public void A_quick_save_never_replaces_another_attempt_or_what_the_player_named()
    {
        StartTown();
        // The new day brings an autosave, which is continued from further down as "Autosave Day
        // 2".
        Time.NextDay();
        Pass();
        App.SetPaused(true);
        App.SetPaused(false);
        AssertSavedAs("Quick save", after: "Mobile Resume");

        // Begins like a quick save's name but was given by the player, so it must be left alone.
        Run.Save("Quick save before the storm", SaveType.Manual);
        Pass();
        AssertSavedAs("Quick save");
        // Continuing from the quick save carries on the same attempt, which may write over its own
        // file.
        AssertSavedAs("Quick save", after: "Quick save");
        // The other was made later, in another attempt.
        AssertSavedAs("Quick save (2)", after: "Autosave Day 2");
        // "Reef" was made before all the quick saves, so none of them belongs to the attempt that
        // begins from it.
        AssertSavedAs("Quick save (3)", after: "Reef");

        // A copy was laid there to be kept.
        File.Copy(Run.Saves[0].Path, Path.Combine(SaveFolders.Of("Reef"), "Quick save (9).wv"));
        // The attempt goes on in its own file, and the copy numbered 9 is neither written over nor
        // counted on from.
        AssertSavedAs("Quick save (3)", after: "Quick save (3)");
        // Another running game wrote over it.
        File.Copy(Run.Saves.Single(save => save.Name == "Quick save (2)").Path, Run.Saves[0].Path, overwrite: true);
        // The file no longer holds what this attempt wrote, so it is spared and the next free
        // number is used.
        AssertSavedAs("Quick save (4)");
        AssertSavedAs("Quick save (5)", after: "Quick save before the storm");

        // Makes a quick save and names the file that it went to. With "after", the profile is
        // opened anew and that save continued first, which begins another attempt; without it the
        // current one goes on.
        void AssertSavedAs(string name, string? after = null)
        {
            if (after is not null)
            {
                OpenProfile();
                Load(() => Profile.Runs[0].Continue(Profile.Runs[0].Saves.Single(save => save.Name == after)));
            }
            var before = Run.Saves.ToDictionary(save => save.Name, save => save.Order);
            Game.Tap(Key.F5);
            Pass();
            Assert.True(PopUpDialog.CanPopup);
            // A save was written if its order changed. A new name has no earlier entry and yields
            // the default instead. Single also fails if more than one file was touched.
            Assert.Equal(name, Run.Saves.Single(save => before.GetValueOrDefault(save.Name) != save.Order).Name);
        }
    }

    [Fact]
    public void Loading_from_within_a_town_asks_first_unless_the_town_is_lost()
    {
        StartTown();
        void ClickSave() => Scenes.FindAll<CommunitySaveGroupOverviewSlot>()[0].Get<Button>()!.Click();
        // The game menu and the screen of a lost town open the same list, through buttons of
        // different names.
        void OpenSaves(string button)
        {
            Press(button);
            Scenes.FindAll<CommunitySavesOverviewSlot>()[0].Get<Button>()!.Click();
            Game.Step();
        }
        GameManager.UIManager!.OpenGameMenu();
        Game.Run(0.3f);
        OpenSaves("Load");
        ClickSave();
        Game.Run(0.3f);
        Assert.False(LoadingScreen.IsLoading);
        Load(() => Press("Ok"));

        GameManager.UIManager!.DisplayPanel(PanelID.GameOver);
        Game.Run(0.3f);
        // The moment of the loss would be what Continue offers first.
        App.SetPaused(true);
        // Pausing has written nothing, because the town is already lost.
        Assert.Equal(["Reef/Reef.wv"], Files());
        OpenSaves("Saves");
        // No question comes in between this time: there is no town left to leave.
        Load(ClickSave);
        Assert.True(PersistenceManager.ReturnIsRestoredGame());
    }

    [Fact]
    public void Who_agrees_to_a_save_of_another_version_is_still_asked_about_the_town_that_he_leaves()
    {
        StartTown();
        var save = Run.Saves[0];
        // Raises the version in the loaded data alone, which is enough for the save to count as
        // one of another version.
        save.SetMetaData(save.MetaData with { GameVersion = save.GameVersion with { Save = save.GameVersion.Save + 1 } });
        GameManager.UIManager!.OpenGameMenu();
        Game.Run(0.3f);
        Press("Load");
        Scenes.FindAll<CommunitySavesOverviewSlot>()[0].Get<Button>()!.Click();
        Game.Step();
        Scenes.FindAll<CommunitySaveGroupOverviewSlot>()[0].Get<Button>()!.Click();
        Game.Run(0.3f);
        // This Ok accepts the other version. Nothing loads yet, since the town that would be left
        // is asked about separately.
        Press("Ok");
        Assert.False(LoadingScreen.IsLoading);
        Load(() => Press("Ok"));
    }

    [Fact]
    public void Loading_another_town_from_within_one_saves_that_first()
    {
        StartTown("Reef");
        StartTown("Drift");
        // Kept here because Run is another town's after the load.
        var drift = Run;
        GameManager.UIManager!.OpenGameMenu();
        Game.Run(0.3f);
        Press("Load");
        // Towns are listed by their newest save, so Drift comes first and Reef second.
        Scenes.FindAll<CommunitySavesOverviewSlot>()[1].Get<Button>()!.Click();
        Game.Step();
        Scenes.FindAll<CommunitySaveGroupOverviewSlot>()[0].Get<Button>()!.Click();
        Game.Run(0.3f);
        Load(() => Press("Ok"));
        Assert.Equal("Reef", Community.PlayerCommunity!.Name);
        Assert.Equal(SaveFolders.PauseSave, drift.MostRecentSave!.Name);
    }

    [Fact]
    public void What_the_player_does_in_the_folder_of_saves_shows_when_he_is_back()
    {
        StartTown();
        Run.Save("First", SaveType.Manual);
        Pass();
        string In(string file) => Path.Combine(SaveFolders.Root, file);
        // Sorted by name, so that the checks don't depend on which town saved last.
        string[] Towns() => [.. Scenes.FindAll<CommunitySavesOverviewSlot>().Select(TextsOf).Order()];
        static string TextsOf(Component slot) => slot.GetInChildren<Label>()!.PlainText;
        // Losing and regaining the focus is what makes the game look at the folder again.
        void ComeBack()
        {
            App.SetFocused(false);
            App.SetFocused(true);
            Game.Step(2);
        }
        GameManager.UIManager!.OpenGameMenu();
        Game.Run(0.3f);
        Press("Load");
        Assert.Equal(["Reef"], Towns());
        // A folder made by hand with a save in it is a town too, and takes its name from the
        // folder.
        Directory.CreateDirectory(In("Atoll/Autosaves"));
        File.Copy(In("Reef/Reef.wv"), In("Atoll/Here.wv"));
        ComeBack();
        Assert.Equal(["Atoll", "Reef"], Towns());

        // Copied over, the file is another save; a town without any goes.
        var atoll = Session.Runs.Single(run => run.CommunityName == "Atoll");
        File.Copy(In("Reef/First.wv"), In("Atoll/Here.wv"), overwrite: true);
        File.Move(In("Reef/First.wv"), In("Reef/Kept.wv"));
        ComeBack();
        // The run object is the one from before, but its save is now the newer "First", as the
        // order shows.
        Assert.Equal(Run.Saves[0].Order, atoll.Saves.Single().Order);
        Assert.Equal(["Kept", "Reef"], Run.Saves.Select(save => save.Name));
        Directory.CreateDirectory(In("Reef/Autosaves"));
        File.Copy(In("Reef/Reef.wv"), In("Reef/Autosaves/Laid.wv"));
        ComeBack();
        Assert.Contains(Run.Saves, save => save.Name == "Laid");

        // A synchronised folder goes and comes back.
        App.SetPaused(true);
        App.SetPaused(false);
        string[] files = Files();
        // Moved beside the root, where the game doesn't look, and with its contents intact.
        Directory.Move(In("Reef"), In("../Reef"));
        ComeBack();
        Assert.Equal(["Atoll"], Towns());
        Directory.Move(In("../Reef"), In("Reef"));
        ComeBack();
        // Kept, Reef, Laid and the save made by pausing: each is found again, and none twice.
        Assert.Equal(4, Run.Saves.Count);
        App.SetPaused(true);
        App.SetPaused(false);
        // Pausing once more writes over the same pause save, so the list of files is unchanged.
        Assert.Equal(files, Files());

        Directory.Delete(In("Atoll"), recursive: true);
        ComeBack();
        Assert.Equal(["Reef"], Towns());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_save_repaired_while_the_game_runs_can_be_loaded_and_a_deleted_one_is_said_to_be_gone(bool isInTown)
    {
        StartTown();
        Run.Save("First", SaveType.Manual);
        Pass();
        Run.Save("Second", SaveType.Manual);
        Pass();
        var path = Run.Saves.Single(save => save.Name == "First").Path;
        var good = File.ReadAllBytes(path);
        // The second case goes through the main menu, where there is no town to be left.
        if (!isInTown) Load(() => Profile.EndRun());
        // Opens the list afresh, closing one that is still open, so the cards are built from the
        // files as they are now.
        CommunitySaveGroupOverviewSlot Open()
        {
            if (isInTown && !GameManager.UIManager!.IsPanelOpen(PanelID.GameMenu)) GameManager.UIManager!.OpenGameMenu();
            Game.Run(0.3f);
            Scenes.FindFirst<LoadWindow>()?.Disable();
            Press("Load");
            Scenes.FindAll<CommunitySavesOverviewSlot>()[0].Get<Button>()!.Click();
            Game.Step();
            return Scenes.FindAll<CommunitySaveGroupOverviewSlot>().Single(slot => slot.Save.Name == "First");
        }
        // Two kinds of damage: the last byte inverted with the length unchanged, and the last
        // hundred bytes cut off.
        foreach (var damaged in new[] { [.. good[..^1], (byte)~good[^1]], good[..^100] })
        {
            File.WriteAllBytes(path, damaged);
            Assert.Equal(SaveProblem.Damaged, Open().Save.Problem);
            File.WriteAllBytes(path, good);
            Assert.Equal(SaveProblem.None, Open().Save.Problem);
        }

        // While the list is open.
        foreach (var damaged in new[] { [.. good[..^1], (byte)~good[^1]], good[..^100], new byte[50] })
        {
            // The card is made while the file is still good. The damage comes after that, so it
            // has to be noticed at the click.
            var click = Open().Get<Button>()!.Click;
            File.WriteAllBytes(path, damaged);
            click();
            Game.Run(0.3f);
            Assert.True(PopUpDialog.CanPopup, "nobody is asked to leave the town for it");
            Assert.False(LoadingScreen.IsLoading);
            // Looked up by path, which holds whatever can still be read from the damaged file.
            var card = Scenes.FindAll<CommunitySaveGroupOverviewSlot>().Single(slot => slot.Save.Path == path);
            Assert.NotEqual(SaveProblem.None, card.Save.Problem);
            File.WriteAllBytes(path, good);
        }

        // The same with a file that is gone: the click has to say so, and the card must disappear.
        var deleted = Open();
        File.Delete(path);
        deleted.Get<Button>()!.Click();
        Game.Run(0.3f);
        Assert.Contains(Scenes.FindAll<Label>(), label => label.PlainText.Contains("deleted “First”"));
        Assert.DoesNotContain(Scenes.FindAll<CommunitySaveGroupOverviewSlot>(), slot => slot.Save.Name == "First");
        Assert.False(LoadingScreen.IsLoading);
        TakeLog();
    }

    [Fact]
    public void A_save_that_was_damaged_before_the_game_began_or_while_it_asks_costs_no_town()
    {
        StartTown();
        foreach (var name in new[] { "First", "Second", "Third" })
        {
            Run.Save(name, SaveType.Manual);
            Pass();
        }
        // Flips the lowest bit of one byte two thirds into the file, so with 900 bytes the one at
        // index 600. Length and time stay the same, and neither can give the damage away.
        static void Damage(string name)
        {
            var path = SaveFolders.FileIn(SaveFolders.Of("Reef"), name, SaveType.Manual);
            var (bytes, writtenAt) = (File.ReadAllBytes(path), File.GetLastWriteTimeUtc(path));
            bytes[bytes.Length * 2 / 3] ^= 1;
            File.WriteAllBytes(path, bytes);
            // A failing disk doesn't touch the time.
            File.SetLastWriteTimeUtc(path, writtenAt);
        }
        static CommunitySaveGroupOverviewSlot Card(string name) =>
            Scenes.FindAll<CommunitySaveGroupOverviewSlot>().Single(slot => slot.Save.Name == name);
        static bool IsMarked(string name) =>
            Card(name).GetAllInChildren<Label>().Any(label => label.IsActiveAndEnabled && label.PlainText == "Damaged");

        Damage("First");
        // The profile is opened after the damage, as if the game had just begun. Continue then
        // takes the newest save, "Third", which is whole.
        OpenProfile();
        Load(() => Profile.Runs[0].Continue());
        var town = Community.PlayerCommunity;
        GameManager.UIManager!.OpenGameMenu();
        Game.Run(0.3f);
        Press("Load");
        Scenes.FindAll<CommunitySavesOverviewSlot>()[0].Get<Button>()!.Click();
        Game.Step();
        Assert.Equal((true, false), (IsMarked("First"), IsMarked("Second")));
        Card("Second").Get<Button>()!.Click();
        Game.Run(0.3f);
        // The question is already open, so the card was still unmarked when the player clicked it.
        Damage("Second");
        Press("Ok");
        Assert.False(LoadingScreen.IsShown);
        Assert.True(IsMarked("Second"));
        // The very same object, so the town was not taken down and loaded again.
        Assert.Same(town, Community.PlayerCommunity);
        Assert.Equal(2, TakeLog().Length);
    }

    [Fact]
    public void A_load_right_after_a_save_is_said_to_cost_nothing_until_time_has_run_or_that_save_is_gone()
    {
        StartTown();
        // Asks to load "Reef", gathers all the text on screen and cancels. The game menu stays
        // open afterwards, so time stands still between two calls.
        string Question()
        {
            if (!GameManager.UIManager!.IsPanelOpen(PanelID.GameMenu)) GameManager.UIManager.OpenGameMenu();
            Game.Run(0.3f);
            Press("Load");
            Scenes.FindAll<CommunitySavesOverviewSlot>()[0].Get<Button>()!.Click();
            Game.Step();
            Scenes.FindAll<CommunitySaveGroupOverviewSlot>().Single(slot => slot.Save.Name == "Reef").Get<Button>()!.Click();
            Game.Run(0.3f);
            var shown = string.Join('\n', Scenes.FindAll<Label>().Select(label => label.PlainText));
            Press("Cancel");
            Scenes.FindFirst<LoadWindow>()!.Disable();
            return shown;
        }
        const string Lost = "Unsaved progress will be lost";
        OpenSaveWindow();
        Press("New");
        // Accepts the proposed name, "Reef 2", which is the one removed below.
        Press("Ok");
        Pass();
        Assert.DoesNotContain(Lost, Question());
        Run.RemoveSave(Run.Saves.Single(save => save.Name == "Reef 2"));
        // No time has passed, but the file that held this moment is gone, so there is something to
        // lose again.
        Assert.Contains(Lost, Question());

        Game.Tap(Key.F5);
        Pass();
        Assert.DoesNotContain(Lost, Question());
        // Closing the menu lets time run for a moment, and from then on the quick save is behind
        // the town.
        GameManager.UIManager!.ClosePanel(PanelID.GameMenu);
        Game.Run(0.5f);
        Assert.Contains(Lost, Question());
    }

    [Fact]
    public void The_save_that_the_question_names_is_deleted_also_when_the_list_grew_meanwhile()
    {
        StartTown();
        Run.Save("First", SaveType.Manual);
        Pass();
        GameManager.UIManager!.OpenGameMenu();
        Game.Run(0.3f);
        Press("Load");
        Scenes.FindAll<CommunitySavesOverviewSlot>()[0].Get<Button>()!.Click();
        Game.Step();
        // Raises the question about "First". The answer has to apply to this save and not to its
        // place in the list, which shifts before Ok is pressed.
        Scenes.FindAll<CommunitySaveGroupOverviewSlot>().Single(slot => slot.Save.Name == "First").Remove();
        Game.Run(0.3f);
        // Has no effect while this question is open: the final list holds no quick save.
        Game.Tap(Key.F5);

        // Minimised, the game saves the town.
        App.SetPaused(true);
        App.SetPaused(false);
        Game.Run(0.3f);
        Press("Ok");
        Pass();
        Assert.Equal([SaveFolders.PauseSave, "Reef"], Run.Saves.Select(save => save.Name).Order());
    }

    [Fact]
    public void A_gamepad_goes_back_from_the_saves_to_the_towns_to_the_menu()
    {
        StartTown();
        var player = new PadInHand(Game);
        player.Open(PanelID.GameMenu);
        player.Press("Load");
        player.Press(Scenes.FindAll<CommunitySavesOverviewSlot>()[0].Get<Button>()!);
        Assert.Single(Scenes.FindAll<CommunitySaveGroupOverview>());
        // One step back at a time: first from the saves to the towns, then out of the window to
        // the menu.
        player.CloseWindow();
        Assert.Single(Scenes.FindAll<CommunitySavesOverview>());
        player.CloseWindow();
        Assert.Empty(Scenes.FindAll<LoadWindow>());
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.GameMenu));
    }

    [Fact]
    public void The_hints_say_what_a_gamepad_does_on_a_save_and_beside_it_and_no_way_back_from_the_towns_name()
    {
        StartTown();
        // The same hint can be shown more than once, so duplicates are dropped. The order is kept
        // and checked.
        static IEnumerable<string> Hints() =>
            Scenes.FindAll<CtlmapActionInfoBarAction>().Select(hint => hint.GetInChildren<Label>()!.PlainText).Distinct();
        var player = new PadInHand(Game);
        player.Open(PanelID.GameMenu);
        Assert.Contains("Back", Hints());
        player.Press("Load");
        player.Press(Scenes.FindAll<CommunitySavesOverviewSlot>()[0].Get<Button>()!);
        Assert.Equal(["Load", "Delete"], Hints());
        // Beside the card the main button no longer loads but presses what is selected, and the
        // hint has to follow.
        player.GoTo(OneDevice.Find("Remove"));
        Assert.Equal(["Select", "Delete"], Hints());

        // A new game has no name yet, and its naming panel can't be left, so no way back may be
        // promised.
        StartGame();
        GameManager.UIManager!.DisplayPanel(PanelID.TownNamingPanel);
        player.Wait();
        Assert.Contains("Select", Hints());
        Assert.DoesNotContain("Back", Hints());
    }

    [Fact]
    public void A_gamepad_that_deletes_one_save_after_another_stays_where_it_is_in_the_list()
    {
        StartTown();
        foreach (var name in new[] { "First", "Second", "Third" })
        {
            Run.Save(name, SaveType.Manual);
            Pass();
        }
        var player = new PadInHand(Game);
        player.Open(PanelID.GameMenu);
        player.Press("Load");
        player.Press(Scenes.FindAll<CommunitySavesOverviewSlot>()[0].Get<Button>()!);
        // Null if the selection is not on a save, which would show in the list of places.
        string? Place() => EventSystem.Current!.Selected.OrNull()?.Get<CommunitySaveGroupOverviewSlot>()?.Save.Name;
        // The list runs Third, Second, First, Reef, so two steps down from the top lead to
        // "First".
        player.Tap(PadButton.Down);
        player.Tap(PadButton.Down);
        List<string?> places = [Place()];
        for (var i = 0; i < 2; i++)
        {
            player.Tap(PadButton.West);
            player.Press("Ok");
            Pass();
            player.Wait();
            places.Add(Place());
        }
        // With "First" deleted the selection stays in place, where "Reef" has moved up. "Reef" was
        // the last entry, so deleting it moves the selection back to "Second".
        Assert.Equal(["First", "Reef", "Second"], places);
    }

    [Fact]
    public void Towns_are_sorted_by_their_newest_save_and_go_with_their_last_one()
    {
        StartTown("Reef");
        StartTown("Drift");
        Load(() => Profile.EndRun());
        Press("Load");
        string Towns() =>
            string.Join(" ", Scenes.FindAll<CommunitySavesOverviewSlot>().Select(slot => slot.GetInChildren<Label>()!.Text));
        // Drift was started later and has the newer save.
        Assert.Equal("Drift Reef", Towns());

        Scenes.FindAll<CommunitySavesOverviewSlot>()[0].Get<Button>()!.Click();
        Game.Step();
        // Its only save goes, and the town with it. The window is back at the list of towns
        // without further clicks.
        Press("Remove");
        Press("Ok");
        Assert.Equal("Reef", Towns());
        Scenes.FindAll<CommunitySavesOverviewSlot>()[0].Get<Button>()!.Click();
        Game.Step();
        Load(() => Scenes.FindAll<CommunitySaveGroupOverviewSlot>()[0].Get<Button>()!.Click());
        Assert.Equal("Reef", Community.PlayerCommunity!.Name);
    }

    [Fact]
    public void A_renamed_folder_is_the_towns_name_as_it_is_written_and_thousands_of_saves_are_listed_as_they_are_seen()
    {
        StartTown("Reef");
        var (folder, save) = (Path.Combine(SaveFolders.Root, "<b>Cliff"), Run.Saves.Single().Path);
        // The town is left before its folder is renamed, so no running game still writes to the
        // old one.
        Load(() => Profile.EndRun());
        Directory.Move(SaveFolders.Of("Reef"), folder);
        for (var copy = 0; copy < 2000; copy++)
            File.Copy(Path.Combine(folder, "Reef.wv"), Path.Combine(folder, $"Copy {copy}.wv"));
        // Reads the folder anew, with the new name and the 2000 copies in it.
        OpenProfile();
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Press("Load");
        Assert.Equal("<b>Cliff", Scenes.FindAll<CommunitySavesOverviewSlot>().Single().GetInChildren<Label>()!.PlainText);
        Scenes.FindAll<CommunitySavesOverviewSlot>()[0].Get<Button>()!.Click();
        Game.Run(0.5f);
        // There are 2001 saves, but cards are made for little more than what fits on the screen.
        Assert.InRange(Scenes.FindAll<CommunitySaveGroupOverviewSlot>().Count, 10, 60);
        var view = Scenes.FindAll<CommunitySaveGroupOverviewSlot>()[0].GetInParents<ScrollView>()!;
        // Scrolling to the end makes further cards, a batch at a time, until there are enough to
        // click one far down.
        while (Scenes.FindAll<CommunitySaveGroupOverviewSlot>().Count < 200)
        {
            view.NormalizedPosition = default;
            Game.Step();
        }
        Load(Scenes.FindAll<CommunitySaveGroupOverviewSlot>()[150].Get<Button>()!.Click);
        // In the list the folder's name is shown as written. The loaded town can't keep the angle
        // brackets, so "<b>Cliff" becomes "bCliff".
        Assert.Equal("bCliff", Community.PlayerCommunity!.Name);
    }

    [Fact]
    public void A_town_is_named_once_by_a_name_that_is_free()
    {
        StartTown("Reef");
        StartGame();
        GameManager.UIManager!.DisplayPanel(PanelID.TownNamingPanel);
        Game.Run(0.3f);
        var (field, start) = (Scenes.FindFirst<InputField>()!, Shown<Button>("CastOff"));
        // The name proposed at the start is free, so the town could be named at once.
        Assert.True(start.Interactable);
        // "reef" differs from the existing town in case alone, " / " has nothing usable in it, and
        // "con" is a device name on Windows. In the last one the slash and the closing dot are
        // dropped, which leaves "New Reef"; null means no fault.
        foreach (var (name, fault) in new[] { ("reef", "Taken"), (" / ", "Unusable"), ("con", "Reserved"), ("New/ Reef.", null) })
        {
            field.Text = name;
            Assert.Equal(fault is null, start.Interactable);
            Assert.Equal(fault is null ? "" : Texts.Get("TownNaming_" + fault), Shown<Label>("Fault").Text);
        }
        Assert.Equal("New Reef", field.Text);
        start.Click();
        Pass();
        Assert.Equal("New Reef", Community.PlayerCommunity!.Name);
        Assert.Equal(["New Reef/New Reef.wv", "Reef/Reef.wv"], Files());
        Assert.Equal(UIState.Normal, UIManager.State);
    }

    [Fact]
    public void A_mouse_names_the_town_though_the_gamepads_pointer_is_out()
    {
        StartGame();
        Game.TakeGamepad();
        GameManager.UIManager!.DisplayPanel(PanelID.TownNamingPanel);
        // Brings out the pointer that the gamepad moves. The press that follows comes from the
        // real mouse and must still reach the button.
        Game.Tap(PadButton.Back, wait: 0.3f);
        Assert.True(WrackleInputManager.IsJoystickMouse);
        Game.Hold(Shown<Button>("CastOff"), 0.1f);
        Pass();
        Assert.True(Run.IsNamed);
    }

    [Fact]
    public void The_keyboard_writes_the_towns_name_after_a_press_beside_the_field_and_after_a_name_that_is_refused()
    {
        StartTown("Reef");
        StartGame();
        GameManager.UIManager!.DisplayPanel(PanelID.TownNamingPanel);
        Game.Run(0.3f);
        var field = Scenes.FindFirst<InputField>()!;
        Game.Type("Reef");
        // "Reef" is taken, so the click is refused. The letters typed next are added to it and
        // make "Reefer".
        Game.Click(Shown<Button>("CastOff"));
        Game.Type("er");
        // A press at the edge of the screen, away from the field. The keyboard must still write
        // into the field afterwards.
        Devices.Post(new MouseMoved(new(3, 300), Vector2.One));
        Game.Step();
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, new(3, 300)));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, new(3, 300)));
        Game.Step();
        Game.Tap(Key.F5);
        Assert.Equal(Texts.Get("TownNaming_Unsaved"), Shown<Label>("Fault").Text);
        Game.Type("s");
        // The next letter both continues the name and clears the message that F5 had put there.
        Assert.Equal(("Reefers", ""), (field.Text, Shown<Label>("Fault").Text));

        field.Text = "Reef";
        Game.Tap(Key.Enter);
        Game.Step();
        Game.Type("Atoll");
        // After a name refused by Enter the whole text is replaced by what is typed, or this would
        // read "ReefAtoll".
        Assert.Equal("Atoll", field.Text);
    }
}
