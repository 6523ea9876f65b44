using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Where Continue leads when saves are damaged or gone, and what it says first.</summary>
public sealed class ContinueTests : SaveTest
{
    static Button Button(string name) => Scenes.FindAll<Button>().Last(button => button.Name == name);

    [Fact]
    public void Continue_leads_back_to_where_the_main_menu_was_called()
    {
        StartTown();
        Time.NextDay();
        Pass();
        Load(() => Run.Continue(Run.Saves.Single(save => save.Name == "Reef")));
        Game.Run(7);
        GameManager.UIManager!.OpenGameMenu();
        Game.Run(0.5f);
        Game.Click("Main menu");
        Load(() => Game.Click("Save and leave"));
        Assert.True(Session.TryGetMostRecentlySavedRun(out var run));
        Assert.Equal(("Mobile Resume", 1), (run.MostRecentSave!.Name, run.MostRecentSave.Day));
        // The next town is saved again when its window is minimised.
        Load(() => run.Continue());
        File.Delete(run.MostRecentSave.Path);
        App.SetPaused(true);
        Assert.True(File.Exists(run.MostRecentSave.Path));
    }

    [Theory]
    [InlineData("camera")]
    [InlineData("town")]
    [InlineData("day")]
    public void A_save_with_right_hashes_and_impossible_values_is_refused_and_Continue_takes_the_next(string lacking)
    {
        StartTown();
        var newest = SaveAs("Evening");
        var world = (WorldPersistentData)PersistenceLifeCycle.Deserialize(WorldIn(newest));
        if (lacking == "camera") world.Camera!.Position.X = 5e7f;
        if (lacking == "town") world.Communities = [];
        if (lacking == "day") world.GameTime!.Days = [];
        File.WriteAllBytes(newest.Path,
            SaveFrame.Pack(new SaveMetaInfo(newest).Serialize(), PersistenceLifeCycle.Serialize(world)));

        Load(() => Run.Continue());
        Assert.NotEmpty(TakeLog());
        Assert.Contains(newest.Path, ShownTexts);
        Game.Tap(Key.Escape);
        Assert.False(GameManager.UIManager!.IsPanelOpen(PanelID.GameMenu));
        Load(Button("MainMenu").Click);
        Load(Button("Continue").Click);
        Assert.Equal((SaveProblem.Damaged, "Reef"), (newest.Problem, Run.LoadedSave!.Name));
    }

    [Theory]
    [InlineData(false, "Reef, “Night”: Damaged.")]
    [InlineData(true, "is no longer in the save folder")]
    public void Continue_says_first_that_the_save_it_named_was_lost_while_the_menu_was_open(bool isDeleted, string told)
    {
        StartTown();
        var night = SaveAs("Night");
        Load(() => Profile.EndRun());
        if (isDeleted) File.Delete(night.Path);
        else File.WriteAllBytes(night.Path, File.ReadAllBytes(night.Path)[..^1000]);
        Game.Click("Continue");
        Assert.False(LoadingScreen.IsLoading);
        Assert.Contains(told, Scenes.FindAll<Label>().Select(label => label.PlainText).Aggregate((all, text) => all + text));
        Game.Run(0.5f);
        Game.Click("OK");
        Load(() => Game.Click("Continue"));
        Assert.Equal("Reef", Run.LoadedSave!.Name);

        // The damaged file gives way to a new one, and nobody claims to have gone on with a part of it.
        Run.Save("Night", SaveType.Manual);
        Pass();
        Load(() => Profile.EndRun());
        Game.Run(0.5f);
        Assert.True(PopUpDialog.CanPopup, ShownTexts);
        TakeLog();
    }

    [Fact]
    public void Continue_tells_of_each_damaged_save_before_it_leads_further_back()
    {
        StartTown();
        SaveInfo[] saves = [SaveAs("Night"), Run.Saves.Single(save => save.Name == "Reef")];
        Load(() => Profile.EndRun());
        foreach (var save in saves)
        {
            File.WriteAllBytes(save.Path, File.ReadAllBytes(save.Path)[..^1000]);
            Game.Click("Continue");
            Assert.False(LoadingScreen.IsLoading);
            Assert.Contains($"Reef, “{save.Name}”: Damaged.", ShownTexts);
            Assert.Equal(save == saves[^1], ShownTexts.Contains("No save can be loaded"));
            Game.Run(0.5f);
            Game.Click("OK");
            Game.Run(0.5f);
        }
        TakeLog();
    }

    [Fact]
    public void The_title_names_all_damaged_saves_that_Continue_passes_over()
    {
        StartTown();
        string[] damaged = [.. new[] { SaveAs("Evening"), SaveAs("Night") }.Select(save => save.Path)];
        foreach (var path in damaged) File.WriteAllBytes(path, File.ReadAllBytes(path)[..^1000]);
        OpenProfile();
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Step(10);
        Assert.Contains("Reef, “Night”: Damaged.\nReef, “Evening”: Damaged.", ShownTexts);
        TakeLog();
    }

    [Theory]
    [InlineData("Night", true)]
    [InlineData("Evening", false)]
    public void A_save_that_lost_its_head_keeps_its_place_whatever_the_clocks_say_and_is_told_of_once(
        string lost, bool isNewest)
    {
        StartTown();
        var now = Clock.WallTime;
        Clock.WallTime = now.AddDays(10);
        SaveAs("Evening");
        SaveAs("Dusk");
        Clock.WallTime = now;
        SaveAs("Night");
        var path = SavePath($"Reef/{lost}.wv");
        File.WriteAllBytes(path, new byte[1000]);
        foreach (var isFirst in new[] { true, false })
        {
            // Copied by a program that synchronises folders.
            File.SetLastWriteTimeUtc(path, now.AddYears(isNewest ? -1 : 1).AddDays(isFirst ? 0 : 1));
            Restart();
            Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
            Game.Run(0.5f);
            Assert.Equal(isNewest && isFirst, ShownTexts.Contains(Texts.Get("Dialog_NewestUnreadable")));
        }
        TakeLog();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Continue_passes_over_a_save_damaged_on_disk_and_over_a_town_whose_newest_save_was_deleted(bool isCut)
    {
        // The disk's times don't tell which save is the newest.
        Clock.WallTime = Clock.WallTime.AddYears(20);
        StartTown("Reef");
        StartTown("Drift");
        Load(() => Profile.Runs.Single(run => run.CommunityName == "Reef").Continue());
        Pass();
        // The other town was saved between these two.
        var (first, night) = (Run.MostRecentSave!, SaveAs("Night"));
        var bytes = File.ReadAllBytes(night.Path);
        bytes[^1] ^= 1;
        File.WriteAllBytes(night.Path, isCut ? bytes[..^1000] : bytes);
        OpenProfile();
        Assert.Single(TakeLog());
        Assert.True(Session.TryGetMostRecentlySavedRun(out var run));
        Assert.Equal(first.Path, run.MostRecentSave!.Path);
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Step(10);
        Assert.Contains("Reef, “Night”: Damaged.\n\n“Continue” leads back to Reef: day 1", ShownTexts);

        // Who starts the game with --continue reads it first.
        var agenda = new WrackleDesktop.Agenda(new() { Continue = true });
        Follow(agenda);
        Assert.False(LoadingScreen.IsLoading);
        Game.Click("OK");
        Load(() => Follow(agenda));
        Assert.Equal("Reef", Run.LoadedSave!.Name);
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        TakeLog();

        run.RemoveSave(run.Saves.Single(save => save.Name == "Night"));
        Assert.True(Session.TryGetMostRecentlySavedRun(out run));
        Assert.Equal("Drift", run.CommunityName);
    }

    [Theory]
    [InlineData("Evening", "cut")]
    [InlineData("Evening", "all zeros")]
    [InlineData("Autosave Day 2", "cut", "Evening")]
    public void Continue_leads_back_along_the_attempt_that_was_played_when_its_last_save_is_damaged(
        string expected, string damage, string? alsoDamaged = null)
    {
        StartTown();
        Time.NextDay();
        Pass();
        var (first, evening) = (Run.Saves.Single(save => save.Name == "Reef"), SaveAs("Evening"));
        Load(() => Run.Continue(first));
        SaveAs("Tried");
        Load(() => Run.Continue(evening));
        Run.EndLook();
        Game.Step();
        Time.NextDay();
        Pass();
        foreach (var save in Run.Saves.Where(save => save == Run.LastKept || save.Name == alsoDamaged).ToArray())
        {
            var file = File.ReadAllBytes(save.Path);
            File.WriteAllBytes(save.Path, damage == "cut" ? file[..^1000] : new byte[file.Length]);
        }
        Restart();
        Assert.Equal(expected, Profile.Runs.Single().SaveToContinue!.Name);
        TakeLog();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Continue_leads_back_to_the_save_that_the_player_had_copied_when_its_copy_is_damaged_or_gone(bool isGone)
    {
        StartTown();
        Time.NextDay();
        Pass();
        File.Copy(SavePath("Reef/Autosaves/Autosave Day 2.wv"), SavePath("Reef/Copy.wv"));
        Profile.FindSaves();
        SaveAs("Other way");
        var played = Run.Saves.Single(save => save.Name == "Copy");
        Load(() => Run.Continue(played));
        if (isGone)
        {
            Run.RemoveSave(played);
            var dusk = SaveAs("Dusk");
            played = SaveAs("Night");
            Run.RemoveSave(dusk);
            Load(() => Run.Continue(Run.Saves.Single(save => save.Name == "Other way")));
            SaveAs("Later");
            Load(() => Run.Continue(played));
        }
        Run.EndLook();
        Game.Step();
        File.WriteAllBytes(played.Path, new byte[1000]);
        Restart();
        Assert.Equal("Autosave Day 2", Profile.Runs.Single().SaveToContinue!.Name);
        TakeLog();
    }

    [Theory]
    [InlineData("Evening")]
    [InlineData("Drift")]
    public void A_broken_copy_from_elsewhere_does_not_lead_Continue_away_from_what_was_played_last(string played)
    {
        StartTown();
        StartTown("Drift");
        SaveAs("Evening");
        Load(() => Run.Continue(Run.Saves.Single(save => save.Name == played)));
        Run.EndLook();
        Game.Step();
        File.WriteAllBytes(SavePath("Reef/Fetched.wv"), new byte[1000]);
        File.SetLastWriteTimeUtc(SavePath("Reef/Fetched.wv"), Clock.WallTime.AddDays(1));
        Restart();
        Assert.True(Session.TryGetMostRecentlySavedRun(out var run));
        Assert.Equal(("Drift", played), (run.CommunityName, run.SaveToContinue!.Name));
        TakeLog();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_starts_with_continue_and_has_no_save_to_go_on_from_reads_so_once(bool areOld)
    {
        StartTown();
        var night = SaveAs("Night");
        if (areOld)
        {
            File.Move(SavePath("Reef/Reef.wv"), SavePath("Reef.wv"));
            Directory.Delete(SavePath("Reef"), recursive: true);
        }
        else File.WriteAllBytes(night.Path, File.ReadAllBytes(night.Path)[..^1000]);
        OpenProfile();
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        var agenda = new WrackleDesktop.Agenda(new() { Continue = true });
        Follow(agenda);
        if (areOld) Scenes.FindFirst<SaveMigrationPanel>()!.Disable();
        else
        {
            Directory.Delete(SavePath("Reef"), recursive: true);
            Game.Click("OK");
            Follow(agenda);
            Assert.Contains(Texts.Get("Dialog_NothingSaved_Text"), ShownTexts);
            Game.Run(0.5f);
            Game.Click("OK");
        }
        Follow(agenda);
        Assert.True(PopUpDialog.CanPopup, ShownTexts);
        TakeLog();
    }

    void Follow(WrackleDesktop.Agenda agenda)
    {
        for (var frame = 0; frame < 10; frame++)
        {
            Game.Step();
            agenda.Follow(0, null!, null!);
        }
    }
}
