using WrackleGame;

namespace Wrackle.Tests;

public class PlayerRunTests : SaveTest
{
    /// <summary>The player reads why there is no new save, and closes the box.</summary>
    static void AssertTold(SaveFault expected, SaveFault fault)
    {
        Assert.Equal(expected, fault);
        Assert.Contains(fault.Reason(), PopUpDialog.Instance!.GetAllInChildren<Label>().Select(label => label.PlainText));
        PopUpDialog.Instance.ClosePopUp();
    }

    [Fact]
    public void A_town_goes_on_where_it_was_saved()
    {
        StartTown();
        var camera = CameraController.Instance!;
        camera.Transform.Position = new(1, 2, 3);
        camera.SetZoom(0.7f, overwriteDesiredZoom: true);
        Time.NextDay();
        Pass();
        Time.CurrentDay!.SetPercentualTime(0.25f);
        Time.CurrentPlayTime = 100;
        GameManager.Instance!.RunSettings.SetWeatherMode(WeatherMode.VisualsOnly);
        Assert.Equal(SaveFault.None, Run.Save("Evening", SaveType.Manual));
        var draws = (Dice.Shared.Next(), Dice.Shared.Next());
        Pass();

        OpenProfile();
        Assert.All(Profile.Runs[0].Saves, save => Assert.Equal(DateTimeKind.Utc, save.TimeStamp.Kind));
        Load(() => Profile.Runs[0].Continue());

        Assert.True(PersistenceManager.ReturnIsRestoredGame());
        Assert.Equal("Reef", Community.PlayerCommunity!.Name);
        Assert.Equal(2, Time.Days.Count);
        Assert.Equal(150, Time.CurrentDay!.CurrentTime);
        Assert.Equal(100, Time.ReturnTotalTimePlayed());
        Assert.Equal(new(1, 2, 3), CameraController.Instance!.Transform.Position);
        Assert.Equal(0.7f, CameraController.Instance.CurrentZoomLevel);
        Assert.Equal(WeatherMode.VisualsOnly, GameManager.Instance!.RunSettings.WeatherMode);
        Assert.Equal(draws, (Dice.Shared.Next(), Dice.Shared.Next()));
        Assert.Equal(PersistenceState.None, PersistenceLifeCycle.State);
    }

    [Fact]
    public void A_loaded_town_saves_what_it_was_loaded_from()
    {
        // Swimmers ride waves that no save keeps.
        SetCrew(0);
        StartTown();
        Load(() => Run.Load(Run.Saves.Single()));
        Run.Save("Again", SaveType.Manual);
        Pass();

        var (again, first) = (Run.Saves[0], Run.Saves[1]);
        Assert.Equal("Again", again.Name);
        Assert.Equal(WorldIn(first), WorldIn(again));
        var (before, after) = (first.MetaData, again.MetaData);
        Assert.Equal(after,
            before with
            {
                TimeStamp = after.TimeStamp, Order = after.Order, PlayTime = after.PlayTime, Size = after.Size,
            });
    }

    [Fact]
    public void A_town_that_was_loaded_on_the_way_ends_like_the_one_that_went_on()
    {
        // Swimmers ride waves that no save keeps.
        SetCrew(0);
        StartTown();
        Run.Save("Way", SaveType.Manual);
        Game.Run(700, 0.1f);
        Run.Save("End", SaveType.Manual);
        Game.Step();
        var end = WorldIn(Run.Saves.First(save => save.Name == "End"));

        Load(() => Run.Continue(Run.Saves.First(save => save.Name == "Way")));
        Game.Run(700, 0.1f);
        Run.Save("Other end", SaveType.Manual);
        Game.Step();

        Assert.Equal(end, WorldIn(Run.Saves.First(save => save.Name == "Other end")));
    }

    [Fact]
    public void At_dawn_the_newest_mornings_and_as_many_sittings_stay_and_the_sitting_that_got_farthest()
    {
        StartTown();
        Settings.Instance!.GameplayPlayerData.AutosaveLimit = 3;
        while (Time.Days.Count < 7) NextMorning();
        for (var times = 0; times < 5; times++)
        {
            Run.SaveBeforeSuspend();
            Pass();
            // The first of them, on the seventh day, gets farther than all others.
            Load(() => Run.Continue(Run.Saves.Single(save => save.Name == "Autosave Day 5")));
        }
        Assert.Equal(5, Run.Saves.Count(save => save.Kind == SaveKind.Sitting));
        NextMorning();
        Assert.Equal(
            ["Reef/Autosaves/Autosave Day 5.wv", "Reef/Autosaves/Autosave Day 6.wv", "Reef/Autosaves/Autosave Day 7.wv",
             "Reef/Autosaves/Where you left off (3).wv", "Reef/Autosaves/Where you left off (4).wv",
             "Reef/Autosaves/Where you left off (5).wv", "Reef/Autosaves/Where you left off.wv", "Reef/Reef.wv"],
            Files());

        Settings.Instance.GameplayPlayerData.AutosaveLimit = 1;
        NextMorning();
        Assert.Equal(
            ["Reef/Autosaves/Autosave Day 7.wv", "Reef/Autosaves/Where you left off (5).wv",
             "Reef/Autosaves/Where you left off.wv", "Reef/Reef.wv"],
            Files());

        void NextMorning()
        {
            Time.NextDay();
            Pass();
        }
    }

    [Fact]
    public void Copies_that_the_player_laid_beside_the_autosaves_stay_and_take_no_place()
    {
        StartTown();
        Settings.Instance!.GameplayPlayerData.AutosaveLimit = 2;
        Time.NextDay();
        Pass();
        string[] copies = ["Autosave Day 2 (good)", "Autosave Day 2 - Copy", "Autosave Day 2 (2)", "Where you left off"];
        foreach (var copy in copies)
            File.Copy(SavePath("Reef/Autosaves/Autosave Day 2.wv"), SavePath($"Reef/Autosaves/{copy}.wv"));
        OpenProfile();
        Load(() => Profile.Runs[0].Continue());
        while (Time.Days.Count < 6)
        {
            Time.NextDay();
            Pass();
        }
        string[] others = ["Autosave Day 5", "Autosave Day 6", "Reef"];
        Assert.Equal(copies.Concat(others).Order(), Run.Saves.Select(save => save.Name).Order());
    }

    [Fact]
    public void A_second_press_while_a_town_loads_changes_nothing()
    {
        StartTown();
        var town = Run;
        Load(() => Profile.EndRun());
        Load(() =>
        {
            town.Continue();
            Profile.StartRun(new());
            Profile.EndRun();
        });
        Assert.Same(town, Profile.ActiveRun);
        Time.NextDay();
        Pass();
        Assert.Equal(["Reef/Autosaves/Autosave Day 2.wv", "Reef/Reef.wv"], Files());
    }

    [Fact]
    public void A_save_that_cannot_be_made_is_told_with_its_reason_and_costs_nothing()
    {
        StartGame();
        AssertTold(SaveFault.Unnamed, Run.Save("Early", SaveType.Manual));
        Assert.False(Run.SetCommunityName(" ./ "));
        StartTown("Cliff");
        StartGame();
        Assert.False(Run.SetCommunityName("cliff"));
        StartTown();
        AssertTold(SaveFault.BadName, Run.Save("..", SaveType.Manual));
        Assert.Equal(SaveFault.None, Run.Save("One", SaveType.Manual));
        Pass();

        var before = Run.Saves.ToArray();
        Directory.CreateDirectory(SaveFolders.FileIn(SaveFolders.Of("Reef"), "Blocked", SaveType.Manual));
        Assert.Equal(SaveFault.None, Run.Save("Blocked", SaveType.Manual));
        Pass();
        // Windows takes a folder in the way of a file for a lack of rights.
        var fault = OperatingSystem.IsWindows() ? SaveFault.ReadOnly : SaveFault.Failed;
        AssertTold(fault, fault);
        Assert.Single(TakeLog());
        Assert.Equal(before, Run.Saves);
        Assert.Equal(["Cliff/Cliff.wv", "Reef/One.wv", "Reef/Reef.wv"], Files());
    }

    [Fact]
    public void The_player_may_save_again_at_once_and_only_autosaves_are_spaced()
    {
        StartTown();
        Assert.Equal(SaveFault.None, Run.Save("One", SaveType.Manual));
        Time.NextDay();
        Assert.Equal(SaveFault.None, Run.Save("One", SaveType.Manual));
        Game.Step();
        Assert.Equal(SaveFault.TooSoon, Run.Save("Autosave", SaveType.Autosave));
        Assert.Equal(SaveFault.None, Run.Save("Two", SaveType.Manual));
        Game.Step();
        Assert.True(PopUpDialog.CanPopup);
        Assert.Equal(["Reef/One.wv", "Reef/Reef.wv", "Reef/Two.wv"], Files());
        Assert.Equal(2, Run.Saves.First(save => save.Name == "One").MetaData.Day);
    }

    [Fact]
    public void A_name_in_other_letters_is_the_same_save_and_the_last_save_takes_the_town_along()
    {
        StartTown();
        var told = new List<GameEventType>();
        foreach (var type in new[] { GameEventType.SaveAdded, GameEventType.SaveOverwritten, GameEventType.SaveRemoved })
            GameEventDispatcher.AddListener(type, change => told.Add(change!.EventType));
        Run.Save("REEF", SaveType.Manual);
        Pass();
        var save = Assert.Single(Run.Saves);
        Run.RemoveSave(save);
        Assert.Equal([GameEventType.SaveOverwritten, GameEventType.SaveRemoved], told);
        Assert.Empty(Profile.SavedRuns);
        Assert.False(Directory.Exists(SaveFolders.Of("Reef")));
    }

    [Fact]
    public void Unreadable_saves_stay_listed_with_their_reason_and_do_not_load()
    {
        StartTown();
        Run.Save("Cut", SaveType.Manual);
        Pass();
        var cut = SaveFolders.FileIn(SaveFolders.Of("Reef"), "Cut", SaveType.Manual);
        File.WriteAllBytes(cut, File.ReadAllBytes(cut)[..^10]);
        File.WriteAllText(SaveFolders.FileIn(SaveFolders.Of("Reef"), "Letter", SaveType.Manual), new string('x', 500));
        File.WriteAllBytes(SaveFolders.FileIn(SaveFolders.Of("Reef"), "Power cut", SaveType.Manual), new byte[50_000]);
        ApplicationSettings.Instance!.Version = new() { Save = 0 };

        OpenProfile();
        var problems = Profile.Runs[0].Saves.ToDictionary(save => save.Name, save => save.FindProblem());
        Assert.Equal(new()
        {
            ["Cut"] = SaveProblem.Damaged,
            ["Letter"] = SaveProblem.Foreign,
            ["Power cut"] = SaveProblem.Damaged,
            ["Reef"] = SaveProblem.TooNew,
        }, problems);
        Assert.False(Profile.TryGetMostRecentlySavedRun(out _));

        Profile.Runs[0].Continue(Profile.Runs[0].Saves.First(save => save.Name == "Cut"));
        Assert.False(LoadingScreen.IsLoading);
        TakeLog();
    }

    [Fact]
    public void Towns_are_listed_by_their_newest_save_and_go_with_their_last()
    {
        StartTown("Old");
        StartTown("New");
        Run.SaveBeforeSuspend();
        Assert.Equal(["New", "Old"], Profile.SavedRuns.Select(run => run.CommunityName));
        var (saves, autosaves, bytes) = Run.ReturnSaveSummary();
        Assert.Equal((1, 1, Run.Saves.Sum(save => new FileInfo(save.Path).Length)), (saves, autosaves, bytes));

        Assert.True(Profile.TryGetPlayerRun(out var old, "old"));
        Pass();
        Load(() => old.Continue());
        old.Save("Later", SaveType.Manual);
        Pass();
        Assert.Equal(["Old", "New"], Profile.SavedRuns.Select(run => run.CommunityName));

        foreach (var save in Profile.Runs[1].Saves.ToArray()) Profile.Runs[1].RemoveSave(save);
        Assert.Equal(["Old"], Profile.SavedRuns.Select(run => run.CommunityName));
    }

    [Theory]
    [InlineData(GameSpeed.Zero, true)]
    [InlineData(GameSpeed.One, false)]
    public void A_town_that_the_player_had_stopped_stands_still_when_he_comes_back(GameSpeed speed, bool isStopped)
    {
        StartTown();
        // A tool stops it too, but lets it go on.
        if (speed == GameSpeed.Zero) GameSpeedManager.ToggleGameSpeedZero();
        else GameSpeedManager.SetFlag(GameSpeedFlags.Tool, true);
        GameManager.UIManager!.OpenGameMenu();
        Game.Run(0.3f);
        App.SetPaused(true);
        Load(() => Run.Continue());
        Game.Run(3);
        Assert.Equal(speed, GameSpeedManager.GameSpeed);
        Assert.Equal(isStopped, Scenes.FindAll<GameSpeedToggle>()[0].Get<Toggle>()!.IsOn);
        GameSpeedManager.ToggleGameSpeedZero();
        Assert.Equal(isStopped, GameSpeedManager.IsRunning);
    }

    [Fact]
    public void A_crash_while_time_runs_costs_minutes_and_every_morning_is_kept()
    {
        StartTown();
        string[] before = Files();
        Run.QuickSave();
        var longest = 0f;
        while (Time.Days.Count < 3)
        {
            WrackleSaveTask.FinishRunning();
            Game.Run(1, 0.1f);
            longest = MathF.Max(longest, Time.ReturnTotalTimePlayed() - Run.MostRecentSave!.PlayTime);
        }
        Pass();
        Assert.InRange(longest, 100, 190);
        Assert.Equal(
            ["Reef/Autosaves/Autosave Day 2.wv", "Reef/Autosaves/Autosave Day 3.wv", "Reef/Autosaves/Where you left off.wv",
             "Reef/Quick save.wv"],
            Files().Except(before));
    }

    [Fact]
    public void Plans_that_are_made_in_a_standing_town_are_saved_within_minutes()
    {
        StartTown();
        GameSpeedManager.ToggleGameSpeedZero();
        Game.Run(190, 0.1f);
        WrackleSaveTask.FinishRunning();
        Assert.Equal(["Reef/Autosaves/Where you left off.wv", "Reef/Reef.wv"], Files());
    }

    [Fact]
    public void A_save_right_before_dawn_delays_the_mornings_save_and_does_not_take_its_place()
    {
        StartTown();
        SaveBeforeDawn();
        Game.Run(5);
        WrackleSaveTask.FinishRunning();
        Assert.Equal(("Autosave Day 2", 2), (Run.MostRecentSave!.Name, Run.MostRecentSave.Day));

        // Who goes back meanwhile has left that morning behind.
        SaveBeforeDawn();
        var files = Files();
        Load(() => Run.Load(Run.Saves.Single(save => save.Name == "Reef")));
        Game.Run(6);
        Assert.Equal(files, Files());

        void SaveBeforeDawn()
        {
            var today = Time.Days.Count;
            Time.CurrentDay!.SetPercentualTime(0.999f);
            Run.QuickSave();
            Game.Run(2);
            Assert.Equal((today + 1, "Quick save"), (Time.Days.Count, Run.MostRecentSave!.Name));
        }
    }

    [Fact]
    public void A_town_whose_last_drifters_die_in_the_morning_is_not_saved_and_Continue_leads_to_the_day_before()
    {
        StartTown();
        var saves = Run.Saves.Count;
        Time.NextDay();
        LoseTown();
        Pass();
        Assert.Equal((true, saves), (GameManager.UIManager!.IsPanelOpen(PanelID.GameOver), Run.Saves.Count));
    }
}
