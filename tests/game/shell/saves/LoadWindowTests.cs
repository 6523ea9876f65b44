using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The player chooses a save, and is asked about the town that he leaves.</summary>
public sealed class LoadWindowTests : SaveScreenTest
{
    [Fact]
    public void Loading_from_within_a_town_asks_first_unless_the_town_is_lost()
    {
        StartTown();
        void ClickSave() => Scenes.FindAll<CommunitySaveGroupOverviewSlot>()[0].Get<Button>()!.Click();
        void OpenSaves(string button)
        {
            Press(button);
            OpenTown();
        }
        OpenMenu();
        OpenSaves("Load");
        ClickSave();
        Game.Run(0.3f);
        Assert.False(LoadingScreen.IsLoading);
        Load(() => Press("Ok"));

        GameManager.UIManager!.DisplayPanel(PanelID.GameOver);
        Game.Run(0.3f);
        // The moment of the loss would be what Continue offers first.
        App.SetPaused(true);
        Assert.Equal(["Reef/Reef.wv"], Files());
        OpenSaves("Saves");
        Load(ClickSave);
        Assert.True(PersistenceManager.ReturnIsRestoredGame());
    }

    [Fact]
    public void Who_agrees_to_a_save_of_another_version_is_still_asked_about_the_town_that_he_leaves()
    {
        StartTown();
        var save = Run.Saves[0];
        save.SetMetaData(save.MetaData with { GameVersion = save.GameVersion with { Save = save.GameVersion.Save + 1 } });
        OpenMenu();
        Press("Load");
        OpenTown();
        Scenes.FindAll<CommunitySaveGroupOverviewSlot>()[0].Get<Button>()!.Click();
        Game.Run(0.3f);
        Press("Ok");
        Assert.False(LoadingScreen.IsLoading);
        Load(() => Press("Ok"));
    }

    [Fact]
    public void A_save_tells_the_hour_of_its_day_unless_an_earlier_version_wrote_it()
    {
        StartTown();
        GameManager.TimeManager!.CurrentDay!.SetPercentualTime(0.5f);
        OpenSaveWindow();
        Press("New");
        Press("Ok");
        Pass();
        var path = Run.Saves.Single(save => save.Name == "Reef 2").Path;
        SaveInfo Read() => new(SaveMetaInfo.ReadFacts(path, SaveType.Manual));
        Assert.Equal("1, 18:00", Read().DayAndHour);

        var facts = Read().MetaData with { ClockTime = default };
        SafeFile.Write(path, SaveFrame.Pack(new SaveMetaInfo("Reef 2", SaveType.Manual, facts).Serialize(), [1]));
        Assert.Equal("1", Read().DayAndHour);
    }

    [Fact]
    public void Two_saves_of_one_day_differ_by_name_and_every_question_tells_the_hour()
    {
        StartTown();
        foreach (var hour in new[] { 12, 15 })
        {
            GameManager.TimeManager!.CurrentDay!.SetPercentualTime(hour / 24f);
            App.SetPaused(true);
            App.SetPaused(false);
            Load(() => Run.Continue(Run.Saves.Single(save => save.Name == "Reef")));
        }
        var left = Run.Saves.Where(save => save.Type == SaveType.Autosave).ToArray();
        Assert.Equal((2, 1), (left.Length, left.Select(save => save.Day).Distinct().Count()));
        Assert.Equal(2, left.Select(save => save.Title).Distinct().Count());
        foreach (var save in left)
            Assert.All(Assets.All<SaveDialogProperties>(), question =>
                Assert.Contains($"{save.Title}</noparse>” from day {save.DayAndHour}", question.ReturnMessage(save)));
    }

    [Fact]
    public void A_save_that_a_bad_disk_has_damaged_during_play_is_marked_before_anybody_picks_it()
    {
        StartTown();
        var path = Run.Saves.Single().Path;
        var (bytes, writtenAt) = (File.ReadAllBytes(path), File.GetLastWriteTimeUtc(path));
        bytes[^1] ^= 1;
        File.WriteAllBytes(path, bytes);
        File.SetLastWriteTimeUtc(path, writtenAt);
        OpenMenu();
        Press("Load");
        OpenTown();
        Assert.Contains(Scenes.FindAll<Label>(), label => label.Text == SaveProblem.Damaged.Reason().Text);

        Game.Click(Card("Reef").Get<Button>()!);
        Assert.Contains(Scenes.FindAll<Label>(), label => label.Text == Texts.Get("LoadWindow_Refused"));
        Assert.Single(TakeLog());
    }

    [Fact]
    public void Loading_another_town_from_within_one_saves_that_first()
    {
        StartTown("Reef");
        StartTown("Drift");
        var drift = Run;
        OpenMenu();
        Press("Load");
        OpenTown(1);
        Scenes.FindAll<CommunitySaveGroupOverviewSlot>()[0].Get<Button>()!.Click();
        Game.Run(0.3f);
        Load(() => Press("Ok"));
        Assert.Equal("Reef", Community.PlayerCommunity!.Name);
        Assert.Equal(SaveFolders.PauseSave, drift.MostRecentSave!.Name);
    }

    [Fact]
    public void A_load_right_after_a_save_is_said_to_cost_nothing_until_time_has_run_or_that_save_is_gone()
    {
        StartTown();
        string Question()
        {
            OpenMenu();
            Press("Load");
            OpenTown();
            Card("Reef").Get<Button>()!.Click();
            Game.Run(0.3f);
            var shown = string.Join('\n', Scenes.FindAll<Label>().Select(label => label.PlainText));
            Press("Cancel");
            Scenes.FindFirst<LoadWindow>()!.Disable();
            return shown;
        }
        const string Lost = "What has happened since the last save";
        OpenSaveWindow();
        Press("New");
        Press("Ok");
        Pass();
        Assert.DoesNotContain(Lost, Question());
        Run.RemoveSave(Run.Saves.Single(save => save.Name == "Reef 2"));
        Assert.Contains($"{Lost} from day {Run.Saves.Single().DayAndHour} will be lost", Question());

        Game.Tap(Key.F5);
        Pass();
        Assert.DoesNotContain(Lost, Question());
        GameManager.UIManager!.ClosePanel(PanelID.GameMenu);
        Game.Run(0.5f);
        Assert.Contains($"{Lost} from day {Run.LastKept!.DayAndHour} will be lost", Question());
    }

    [Fact]
    public void The_question_tells_whether_the_save_lies_behind_the_town_ahead_of_it_or_in_another_attempt()
    {
        StartTown();
        SaveAt(0.1f, "Dawn");
        SaveAt(0.5f, "Dusk");
        Assert.Equal(("back", "back"), (WayTo("Dawn"), WayTo("Dusk")));
        Load(() => Run.Continue(Named("Dawn")));
        Assert.Equal(("back", "ahead"), (WayTo("Dawn"), WayTo("Dusk")));
        SaveAt(0.7f, "Night");
        Assert.Equal(("back", "aside", "back"), (WayTo("Dawn"), WayTo("Dusk"), WayTo("Night")));

        void SaveAt(float time, string name)
        {
            GameManager.TimeManager!.CurrentDay!.SetPercentualTime(time);
            Run.Save(name, SaveType.Manual);
            Pass();
        }

        SaveInfo Named(string name) => Run.Saves.Single(save => save.Name == name);

        string WayTo(string name)
        {
            var question = Assets.Get<SaveDialogProperties>("leave_saved_town").ReturnMessage(Named(name));
            return question.StartsWith("You go back to") ? "back" : question.StartsWith("You go ahead to") ? "ahead" : "aside";
        }
    }

    [Fact]
    public void The_save_that_the_question_names_is_deleted_also_when_the_list_grew_meanwhile()
    {
        StartTown();
        Run.Save("First", SaveType.Manual);
        Pass();
        OpenMenu();
        Press("Load");
        OpenTown();
        Card("First").Remove();
        Game.Run(0.3f);
        Game.Tap(Key.F5);

        // Minimised, the game saves the town.
        App.SetPaused(true);
        App.SetPaused(false);
        Game.Run(0.3f);
        Press("Ok");
        Pass();
        Assert.Equal([SaveFolders.PauseSave, "Reef"], Run.Saves.Select(save => save.Name).Order());
    }

    [Theory]
    [InlineData("deleted", true)]
    [InlineData("deleted", false)]
    [InlineData("loaded", true)]
    [InlineData("loaded", false)]
    public void A_newer_save_that_took_the_place_of_the_one_he_read_about_is_not(string done, bool isInTown)
    {
        StartTown();
        Run.Save("Old", SaveType.Manual);
        Pass();
        Run.Save("New", SaveType.Manual);
        Pass();
        var (place, newer) = (Run.Saves.Single(save => save.Name == "Old").Path, Run.Saves[0]);
        if (isInTown) OpenMenu();
        else Load(() => Profile.EndRun());
        Press("Load");
        OpenTown();
        var click = done == "deleted" ? Card("Old").Remove : (Action)Card("Old").Get<Button>()!.Click;
        var isAsked = done == "deleted" || isInTown;
        if (isAsked) click();
        Game.Run(0.3f);
        File.Copy(newer.Path, place, overwrite: true);
        if (isAsked) Press("Ok");
        else click();
        Game.Run(0.3f);
        Assert.Contains(Scenes.FindAll<Label>(), label => label.Text == Texts.Get("Dialog_SaveReplaced"));
        Assert.False(LoadingScreen.IsLoading);
        Assert.True(File.Exists(place));
        Assert.Equal(newer.Order, Card("Old").Save.Order);

        // Now he has read about this one.
        Press("Ok");
        Card("Old").Remove();
        Game.Run(0.3f);
        Press("Ok");
        Assert.False(File.Exists(place));
    }

    [Theory]
    [InlineData("Load", "Remove")]
    [InlineData("Load", null)]
    [InlineData("Save", null)]
    public void A_list_stays_where_it_is_with_whatever_device_a_question_over_it_is_answered(string window, string? button)
    {
        StartTown();
        for (var copy = 1; copy <= 15; copy++)
            File.Copy(Run.Saves[0].Path, Path.Combine(SaveFolders.Of("Reef"), $"Copy {copy}.wv"));
        Profile.FindSaves();
        Devices.Post(new PadConnected(0, "Pad", "xbox"));
        OpenMenu();
        Press(window);
        if (window == "Load") OpenTown();
        Game.Run(0.3f);
        var view = Scenes.FindAll<SaveSlot>()[0].GetInParents<ScrollView>()!;
        List<Action> answers =
        [
            () => Game.Tap(Key.Enter),
            () => Game.Tap(PadButton.East),
            () => Game.Click(Shown<Button>("Cancel")),
        ];
        if (button == "Remove")
            answers.Add(() =>
            {
                Shown<Button>("Ok").Select();
                Game.Tap(Key.Enter);
            });
        foreach (var answer in answers)
        {
            view.NormalizedPosition = default;
            Game.Step();
            var card = Scenes.FindAll<SaveSlot>().MinBy(slot => Hands.MiddleOf(slot).Y)!;
            Game.Click(card.GetAllInChildren<Button>().Single(found => found.Name == (button ?? card.Name)));
            Game.Run(0.5f);
            Assert.True(PopUpDialog.AwaitsDecision);
            answer();
            Game.Run(0.5f);
            Assert.True(PopUpDialog.CanPopup);
            Assert.InRange(view.NormalizedPosition.Y, 0, 0.01f);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_save_folder_that_cannot_be_read_is_not_said_to_be_empty(bool isFile)
    {
        if (OperatingSystem.IsWindows()) return;
        StartTown();
        Directory.Move(SaveFolders.Root, SaveFolders.Root + " aside");
        if (isFile) File.WriteAllText(SaveFolders.Root, "in the way of the folder");
        // Nobody can read a link to itself, whatever his rights.
        else File.CreateSymbolicLink(SaveFolders.Root, SaveFolders.Root);
        OpenMenu();
        Press("Load");
        string[] shown = [.. Scenes.FindAll<Label>().Select(label => label.Text)];
        Assert.Contains(Texts.Get("LoadWindow_OutOfReach"), shown);
        Assert.DoesNotContain(Texts.Get("LoadWindow_Empty"), shown);
        File.Delete(SaveFolders.Root);
        TakeLog();
    }

    [Fact]
    public void The_list_of_towns_names_the_one_whose_folder_cannot_be_read()
    {
        if (OperatingSystem.IsWindows()) return;
        StartTown();
        var shoal = SaveFolders.Of("Shoal");
        File.CreateSymbolicLink(shoal, "a drive that is gone");
        OpenMenu();
        Press("Load");
        Assert.Contains(Scenes.FindAll<Label>(), label => label.PlainText.Contains("“Saves/Shoal”"));
        Assert.Single(Scenes.FindAll<CommunitySavesOverviewSlot>());
        File.Delete(shoal);
        TakeLog();
    }

    [Fact]
    public void What_was_saved_last_heads_the_list_also_after_a_look_at_an_old_save()
    {
        StartTown();
        Run.Save("Later", SaveType.Manual);
        Pass();
        Load(() => Run.Continue(Run.Saves.Single(save => save.Name == "Reef")));
        App.SetPaused(true);
        App.SetPaused(false);
        Assert.Equal("Later", Run.SaveToContinue!.Name);
        OpenMenu();
        Press("Load");
        OpenTown();
        Assert.Equal([SaveFolders.PauseSave, "Later", "Reef"],
            Scenes.FindAll<CommunitySaveGroupOverviewSlot>().Select(slot => slot.Save.Name));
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
        Assert.Equal("Drift Reef", Towns());

        OpenTown();
        Press("Remove");
        Press("Ok");
        Assert.Equal("Reef", Towns());
        OpenTown();
        Load(() => Scenes.FindAll<CommunitySaveGroupOverviewSlot>()[0].Get<Button>()!.Click());
        Assert.Equal("Reef", Community.PlayerCommunity!.Name);
    }
}
