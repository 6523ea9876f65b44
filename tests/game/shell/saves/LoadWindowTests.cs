using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The player chooses a save.</summary>
public sealed class LoadWindowTests : SaveScreenTest
{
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
    public void A_lost_town_is_not_saved_and_leads_to_its_saves()
    {
        StartTown();
        LoseTown();
        Game.Run(0.3f);
        Press("Saves");
        OpenTown();
        Load(Card("Reef").Get<Button>()!.Click);
        Assert.True(PersistenceManager.ReturnIsRestoredGame());
        Assert.Equal(["Reef/Reef.wv"], Files());
    }

    [Fact]
    public void A_save_of_another_version_is_loaded_once_the_player_agrees()
    {
        StartTown();
        var save = Run.Saves[0];
        save.SetMetaData(save.MetaData with { GameVersion = save.GameVersion with { Save = save.GameVersion.Save + 1 } });
        OpenMenu();
        Press("Load");
        OpenTown();
        Card("Reef").Get<Button>()!.Click();
        Game.Run(0.3f);
        Assert.False(LoadingScreen.IsLoading);
        Load(() => Press("Ok"));
    }

    [Fact]
    public void Questions_about_a_save_tell_its_day_and_hour_unless_nobody_knows_it()
    {
        StartTown();
        GameManager.TimeManager!.CurrentDay!.SetPercentualTime(0.5f);
        var save = SaveAs("Evening");
        var question = Assets.Get<SaveDialogProperties>("remove_save");
        Assert.Contains($"“<noparse>Evening</noparse>” from day {save.DayAndHour}", question.ReturnMessage(save));
        File.WriteAllText(save.Path, "no save");
        Profile.FindSaves();
        Assert.DoesNotContain("day", question.ReturnMessage(Run.Saves.Single(found => found.Name == "Evening")));
        Assert.Single(TakeLog());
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
        Assert.Equal(["Quick save", "Reef", "Where you left off"], Run.Saves.Select(save => save.Name).Order());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_save_that_was_lost_since_it_was_listed_says_so_when_it_is_clicked_and_nobody_leaves_his_town(bool isDeleted)
    {
        StartTown();
        var path = SaveAs("Evening").Path;
        OpenMenu();
        Press("Load");
        OpenTown();
        if (isDeleted) File.Delete(path);
        else File.WriteAllBytes(path, File.ReadAllBytes(path)[..^1000]);
        Card("Evening").Get<Button>()!.Click();
        Game.Run(0.3f);
        Assert.False(LoadingScreen.IsLoading);
        Assert.Contains((isDeleted ? SaveProblem.Unreadable : SaveProblem.Damaged).Reason().Text, ShownTexts);
        Assert.Equal(2, Run.Saves.Count);
        TakeLog();
    }

    [Theory]
    [InlineData("Load", "Remove")]
    [InlineData("Save", null)]
    public void A_list_stays_where_it_is_with_whatever_device_a_question_over_it_is_answered(string window, string? button)
    {
        StartTown();
        for (var copy = 1; copy <= 15; copy++)
            File.Copy(Run.Saves[0].Path, Path.Combine(SaveFolders.Of("Reef"), $"Copy {copy}.wv"));
        Profile.FindSaves();
        Devices.Post(new PadConnected(0, "Pad", GamepadModel.XboxOne));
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
