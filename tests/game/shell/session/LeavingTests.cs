using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Whoever leaves a town finds it again as it was, and beside it what he had left before.</summary>
public sealed class LeavingTests : SaveScreenTest
{
    const string LeftOff = "Reef/Autosaves/Where you left off.wv";

    /// <summary>Something that only a save made after it can hold.</summary>
    static float Play() => Time.CurrentPlayTime += 600;

    static void Minimise()
    {
        App.SetPaused(true);
        App.SetPaused(false);
    }

    void Load(string save) => Load(() => Run.Continue(Run.Saves.Single(found => found.Name == save)));

    void PressInMenu(string button)
    {
        OpenMenu();
        Press(button);
    }

    void PickFromList(int town, string save)
    {
        PressInMenu("Load");
        OpenTown(town);
        Load(Card(save).Get<Button>()!.Click);
    }

    [Theory]
    [InlineData("main menu")]
    [InlineData("desktop")]
    [InlineData("window closed")]
    [InlineData("window minimised")]
    [InlineData("ended by the system")]
    [InlineData("Continue")]
    [InlineData("an older save")]
    [InlineData("another town")]
    [InlineData("a full disk")]
    public void Continue_leads_to_the_last_moment_in_the_town_whatever_way_it_was_left(string way)
    {
        StartTown("Drift");
        StartTown("Reef");
        var played = Play();
        switch (way)
        {
            case "main menu": Load(() => PressInMenu("MainMenu")); break;
            case "desktop": PressInMenu("Quit"); break;
            case "window closed": GameManager.QuitToDesktop(); break;
            case "window minimised": Minimise(); break;
            case "ended by the system": App.TellQuit(); break;
            case "Continue": Load(() => Run.Continue()); break;
            case "an older save": PickFromList(0, "Reef"); break;
            case "another town": PickFromList(1, "Drift"); break;
            case "a full disk":
                File.WriteAllText(SavePath("Reef/Autosaves"), "in the way of the folder");
                for (var presses = 0; presses < 3; presses++) GameManager.QuitToDesktop();
                Assert.False(App.QuitRequested);
                Assert.Contains(Texts.Get("Dialog_LeaveUnsaved_Text"), ShownTexts);
                Game.Click("Stay");
                File.Delete(SavePath("Reef/Autosaves"));
                GameManager.QuitToDesktop();
                Assert.True(App.QuitRequested);
                TakeLog();
                break;
        }
        Assert.True(PopUpDialog.CanPopup, "nothing is lost, and nothing is asked");
        Restart();
        Assert.True(Session.TryGetMostRecentlySavedRun(out var run));
        Assert.Equal(("Reef", "Where you left off"), (run.CommunityName, run.MostRecentSave!.Name));
        Assert.InRange(run.MostRecentSave.PlayTime, played, played + 5);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    public void Who_loads_what_he_left_minutes_ago_finds_that_and_what_he_did_since(int daysOfClock)
    {
        StartTown();
        Play();
        Run.SaveMeanwhile();
        Pass();
        var before = File.ReadAllBytes(SavePath(LeftOff));
        Clock.WallTime = Clock.WallTime.AddDays(daysOfClock);
        var mistake = Play();
        Load("Where you left off");
        Assert.Equal(before, File.ReadAllBytes(SavePath(LeftOff)));
        Assert.InRange(Time.ReturnTotalTimePlayed(), mistake - 605, mistake - 595);
        Assert.Equal("Where you left off (2)", Run.MostRecentSave!.Name);
        Assert.InRange(Run.MostRecentSave.PlayTime, mistake, mistake + 5);

        // He plays on beside both.
        Minimise();
        Assert.Equal(before, File.ReadAllBytes(SavePath(LeftOff)));
        Assert.Equal("Where you left off (3)", Run.MostRecentSave.Name);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    public void Who_only_looks_at_an_old_save_finds_it_behind_Continue_and_his_town_in_the_list(int daysOfClock)
    {
        StartTown();
        while (Time.Days.Count < 4)
        {
            Time.NextDay();
            Pass();
        }
        var farthest = Play();
        Load(() => PressInMenu("MainMenu"));
        Clock.WallTime = Clock.WallTime.AddDays(daysOfClock);
        Press("Load");
        OpenTown();
        Load(Card("Autosave Day 2").Get<Button>()!.Click);
        Load(() => PressInMenu("MainMenu"));
        Assert.Contains("Reef: day 2", ShownTexts);
        Load(Shown<Button>("Continue").Click);
        Assert.Equal(2, TimeManager.DayCount);

        // It is still there at the next dawns, however few are kept.
        Settings.Instance!.GameplayPlayerData.AutosaveLimit = 1;
        Time.NextDay();
        Pass();
        Load("Where you left off");
        Assert.Equal(4, TimeManager.DayCount);
        Assert.InRange(Time.ReturnTotalTimePlayed(), farthest, farthest + 5);
    }

    [Fact]
    public void A_sitting_goes_on_with_the_file_of_the_one_before_it_and_writes_over_no_other()
    {
        StartTown();
        Minimise();
        Play();
        Minimise();
        Load(() => PressInMenu("MainMenu"));
        Load(Shown<Button>("Continue").Click);
        Play();
        Minimise();
        Assert.Equal([LeftOff, "Reef/Reef.wv"], Files());

        // Two games on the folder have been warned, but a file that the player renamed is his.
        File.Move(SavePath(LeftOff), SavePath("Reef/Autosaves/Good.wv"));
        Restart();
        Load(() => Profile.Runs.Single().Continue());
        Minimise();
        Assert.Equal(["Reef/Autosaves/Good.wv", LeftOff, "Reef/Reef.wv"], Files());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_town_without_a_name_or_without_drifters_is_left_without_a_save_or_a_question(bool hasName)
    {
        StartGame();
        if (hasName)
        {
            Assert.True(Run.SetCommunityName("Reef"));
            Pass();
            LoseTown();
        }
        var before = Directory.Exists(SaveFolders.Root) ? Files() : [];
        Minimise();
        GameManager.QuitToDesktop();
        Assert.Equal((true, true), (App.QuitRequested, PopUpDialog.CanPopup));
        Assert.Equal(before, Directory.Exists(SaveFolders.Root) ? Files() : []);
    }

    [Fact]
    public void Files_of_earlier_versions_are_never_written_over_or_deleted()
    {
        StartTown();
        while (Time.Days.Count < 4)
        {
            Time.NextDay();
            Pass();
        }
        // They said nothing of what a save was made for.
        foreach (var save in Run.Saves)
        {
            var old = new SaveMetaInfo(save.Name, save.Type, save.MetaData);
            File.WriteAllBytes(save.Path, SaveFrame.Pack(old.Serialize(), WorldIn(save)));
        }
        File.Copy(SavePath("Reef/Autosaves/Autosave Day 4.wv"), SavePath("Reef/Quick save.wv"));
        File.Copy(SavePath("Reef/Autosaves/Autosave Day 4.wv"), SavePath("Reef/Autosaves/Mobile Resume.wv"));
        var left = Files().ToDictionary(file => file, file => File.ReadAllBytes(SavePath(file)));

        Restart();
        Settings.Instance!.GameplayPlayerData.AutosaveLimit = 1;
        Load(() => Profile.Runs.Single().Continue(Profile.Runs.Single().Saves.Single(save => save.Name == "Autosave Day 2")));
        for (var morning = 0; morning < 3; morning++)
        {
            Run.QuickSave();
            Minimise();
            Time.NextDay();
            Pass();
        }
        Assert.All(left, file => Assert.Equal(file.Value, File.ReadAllBytes(SavePath(file.Key))));
        Assert.Equal(["Reef/Autosaves/Autosave Day 5.wv", LeftOff, "Reef/Quick save (2).wv"], Files().Except(left.Keys));
    }
}
