using System.Diagnostics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Disks that are full, locked or gone, and what the player is told of them.</summary>
public sealed class BadDiskTests : SaveTest
{
    [Fact]
    public void A_log_on_a_full_disk_is_dropped()
    {
        if (!File.Exists("/dev/full")) return;
        Log.WriteTo("/dev/full");
        Log.Info("no room for this");
        Assert.Null(Log.FilePath);
        Assert.Equal(FileFault.DiskFull, FileFaults.Of(Record.Exception(() => File.WriteAllText("/dev/full", "x"))));
    }

    [Fact]
    public void Pipes_and_huge_files_are_listed_as_damaged_without_being_read_and_old_endings_like_any_save()
    {
        StartTown();
        File.Copy(SavePath("Reef/Reef.wv"), SavePath("Reef/Old.smi"));
        File.Copy(SavePath("Reef/Reef.wv"), SavePath("Reef/UPPER.WV"));
        File.Copy(SavePath("Reef/Reef.wv"), SavePath("Reef/Huge.wv"));
        using (var huge = File.OpenWrite(SavePath("Reef/Huge.wv"))) huge.SetLength(SaveFrame.LargestFile + 1);
        if (OperatingSystem.IsWindows()) File.WriteAllBytes(SavePath("Reef/Pipe.wv"), []);
        else Process.Start("mkfifo", [SavePath("Reef/Pipe.wv")]).WaitForExit();
        OpenProfile();
        Assert.Equal(["Huge Damaged", "Old None", "Pipe Damaged", "Reef None", "UPPER None"],
            Profile.Runs.Single().Saves.Select(save => $"{save.Name} {save.Problem}").Order());
        Profile.LoadFile(SavePath("Reef/Huge.wv"), result => Assert.False(result.Succes));
        Assert.Equal(3, TakeLog().Length);
    }

    [Fact]
    public void A_file_that_could_not_be_read_is_kept_beside_the_one_that_replaces_it()
    {
        var path = Path.Combine(App.DataFolder, "achievements");
        using (var tooLarge = File.Create(path)) tooLarge.SetLength(SaveFrame.LargestFile + 1);
        var user = new DefaultUser();
        user.LoadFile("achievements", result => Assert.False(result.Succes));
        user.SaveFile("achievements", [1], null);
        user.SaveFile("achievements", [1, 2], null);
        Assert.Equal((2, SaveFrame.LargestFile + 1), (new FileInfo(path).Length, new FileInfo(path + ".unread").Length));
        Assert.Single(TakeLog());
    }

    [Fact]
    public void Closing_the_window_without_a_pause_save_asks_first_however_often_it_is_closed()
    {
        StartTown();
        File.WriteAllText(SavePath("Reef/Autosaves"), "in the way of the folder");
        // A question is up, and behind it waits the notice of a failed autosave.
        PopUpDialog.Instance!.TryOpenPopUpDialog(Assets.Get<DialogProperties>("architect_revert"));
        Time.NextDay();
        Pass();
        GameManager.QuitToDesktop();
        Game.Click("Stay");
        Assert.Equal((false, true), (App.QuitRequested, PopUpDialog.CanPopup));

        // He was leaving for the main menu.
        UIManager.QuitToMainMenu();
        for (var presses = 0; presses < 3; presses++) GameManager.QuitToDesktop();
        Assert.False(App.QuitRequested);
        Game.Click("Leave anyway");
        Assert.Equal((true, false), (App.QuitRequested, LoadingScreen.IsLoading));
        Assert.Equal(6, TakeLog().Length);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_has_saved_by_hand_is_warned_only_of_what_he_played_since(bool hasPlayedOn)
    {
        StartTown();
        File.WriteAllText(SavePath("Reef/Autosaves"), "in the way of the folder");
        GameManager.UIManager!.OpenGameMenu();
        Game.Run(0.5f);
        Run.QuickSave();
        Pass();
        if (hasPlayedOn)
        {
            GameManager.UIManager.OpenGameMenu();
            Game.Run(0.5f);
        }
        GameManager.QuitToDesktop();
        Game.Step();
        Assert.Equal(!hasPlayedOn, App.QuitRequested);
        Assert.Equal(hasPlayedOn, ShownTexts.Contains($"what came after day {Run.LastKept!.DayAndHour} is lost"));
        Assert.Equal("Quick save", Run.SaveToContinue!.Name);
        Assert.Single(TakeLog());
    }

    [Fact]
    public void Who_leaves_while_only_the_autosaves_are_locked_finds_his_town_beside_them_and_his_own_saves_as_they_were()
    {
        StartTown();
        Run.QuickSave();
        Pass();
        var own = File.ReadAllBytes(SavePath("Reef/Quick save.wv"));
        Directory.CreateDirectory(SavePath("Reef/Autosaves"));
        if (!TryLock(SavePath("Reef/Autosaves"), true)) return;
        try
        {
            for (var times = 0; times < 2; times++)
            {
                App.SetPaused(true);
                App.SetPaused(false);
            }
            GameManager.QuitToDesktop();
        }
        finally { TryLock(SavePath("Reef/Autosaves"), false); }
        Assert.True(App.QuitRequested);
        Assert.Equal(["Reef/Quick save (2).wv", "Reef/Quick save.wv", "Reef/Reef.wv"], Files());
        Assert.Equal(own, File.ReadAllBytes(SavePath("Reef/Quick save.wv")));
        OpenProfile();
        Assert.Equal("Quick save (2)", Profile.Runs.Single().SaveToContinue!.Name);
        TakeLog();
    }

    [Fact]
    public void Who_leaves_while_the_folder_of_his_town_is_locked_finds_it_in_one_beside_it()
    {
        StartTown();
        if (!TryLock(SavePath("Reef"), true)) return;
        try
        {
            App.SetPaused(true);
            App.SetPaused(false);
            Time.NextDay();
            Pass();
            GameManager.QuitToDesktop();
        }
        finally { TryLock(SavePath("Reef"), false); }
        Assert.True(App.QuitRequested);
        Assert.Equal(["Reef (2)/Autosaves/Autosave Day 2.wv", "Reef (2)/Autosaves/Mobile Resume.wv", "Reef/Reef.wv"], Files());
        OpenProfile();
        Assert.Equal(["Reef (2)", "Reef"], Profile.Runs.Select(run => run.CommunityName));
        Assert.True(Profile.TryGetMostRecentlySavedRun(out var town));
        Assert.Equal((town.CommunityName, 2), (town.SaveToContinue!.CommunityName, town.SaveToContinue.Day));
        TakeLog();
    }

    // For an administrator only this keeps files out, where the disk knows it at all.
    static bool TryLock(string folder, bool isLocked)
    {
        if (!OperatingSystem.IsLinux()) return false;
        try
        {
            using var change = Process.Start(
                new ProcessStartInfo("chattr", [isLocked ? "+i" : "-i", folder]) { RedirectStandardError = true })!;
            change.WaitForExit();
            return change.ExitCode == 0;
        }
        catch (System.ComponentModel.Win32Exception) { return false; }
    }

    [Fact]
    public void A_save_that_another_program_has_deleted_is_not_told_of_as_kept()
    {
        StartTown();
        foreach (var save in Run.Saves) File.Delete(save.Path);
        File.WriteAllText(SavePath("Reef/Autosaves"), "in the way of the folder");
        GameManager.QuitToDesktop();
        Assert.DoesNotContain("what came after day", ShownTexts);
        Assert.Null(Run.LastKept);
        Assert.Single(TakeLog());
    }

    [Fact]
    public void Room_that_was_made_meanwhile_is_used_and_an_end_by_the_system_tells_that_nothing_was_saved()
    {
        StartTown();
        File.WriteAllText(SavePath("Reef/Autosaves"), "in the way of the folder");
        GameManager.QuitToDesktop();
        Assert.False(App.QuitRequested);
        App.Quit();
        App.TellQuit();
        Assert.True(Session.WasLeftUnsaved);

        File.Delete(SavePath("Reef/Autosaves"));
        GameManager.QuitToDesktop();
        Assert.True(File.Exists(SavePath("Reef/Autosaves/Mobile Resume.wv")));
        Assert.Equal(2, TakeLog().Length);
    }

    [Fact]
    public void Who_comes_back_from_making_room_has_his_town_saved_at_once()
    {
        StartTown();
        File.WriteAllText(SavePath("Reef/Autosaves"), "in the way of the folder");
        Time.NextDay();
        Pass();
        Assert.False(PopUpDialog.CanPopup);
        App.SetFocused(false);
        File.Delete(SavePath("Reef/Autosaves"));
        App.SetFocused(true);
        WrackleSaveTask.FinishRunning();
        Assert.Equal(2, Run.LastKept!.Day);
        Assert.Single(TakeLog());
    }

    [Theory]
    [InlineData("playing", "Reef was last saved on day 1")]
    [InlineData("minimised", "Reef was last saved on day 1")]
    [InlineData("killed", "Reef was last saved on day 1")]
    [InlineData("killed after room was made", "")]
    [InlineData("left knowingly", "")]
    [InlineData("never saved", "Reef had not been saved before")]
    [InlineData("saved", "")]
    public void The_next_start_tells_once_what_was_lost_when_a_game_that_could_not_be_saved_ended_by_itself(
        string state, string told)
    {
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        if (state == "never saved")
        {
            StartGame();
            File.WriteAllText(SaveFolders.Root, "in the way of the folder");
            Assert.True(Run.SetCommunityName("Reef"));
            Pass();
        }
        else StartTown();
        var autosaves = SavePath("Reef/Autosaves");
        if (state is not ("never saved" or "saved")) File.WriteAllText(autosaves, "in the way of the folder");
        if (state == "minimised") App.SetPaused(true);
        if (state.StartsWith("killed"))
        {
            Time.NextDay();
            Pass();
            if (told == "")
            {
                File.Delete(autosaves);
                Time.NextDay();
                Pass();
            }
        }
        else
        {
            if (state == "left knowingly")
            {
                GameManager.QuitToDesktop();
                Game.Click("Leave anyway");
            }
            else App.Quit();
            App.TellQuit();
            Assert.Equal(told != "", Session.WasLeftUnsaved);
        }
        // Or the next start warns of it, too.
        if (File.Exists(autosaves)) File.Delete(autosaves);
        TakeLog();

        Restart();
        foreach (var isFirst in new[] { true, false })
        {
            Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
            Game.Run(0.5f);
            Assert.Equal(told != "" && isFirst, ShownTexts.Contains(Texts.Get("Dialog_LastUnsaved")));
            if (isFirst) Assert.Contains(told, ShownTexts);
        }
        TakeLog();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_town_lost_on_a_disk_without_room_for_its_name_is_told_of_and_no_other(bool isLost)
    {
        if (!File.Exists("/dev/full")) return;
        var note = Path.Combine(App.DataFolder, "unsaved.txt");
        File.CreateSymbolicLink(note, "/dev/full");
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Assert.False(Path.Exists(note));
        StartTown();
        if (isLost)
        {
            File.CreateSymbolicLink(note, "/dev/full");
            File.WriteAllText(SavePath("Reef/Autosaves"), "in the way of the folder");
        }
        App.Quit();
        App.TellQuit();
        foreach (var isTold in new[] { isLost, false })
        {
            Restart();
            Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
            Game.Run(0.5f);
            Assert.Equal(isTold, ShownTexts.Contains(Texts.Get("Dialog_LastUnsaved")));
            Assert.Equal(isTold, ShownTexts.Contains(Texts.Get("LostPlay_DiskFull")));
        }
        TakeLog();
    }

    [Fact]
    public void A_town_whose_autosave_failed_is_saved_within_minutes_of_room_on_the_disk_and_told_of_it_once()
    {
        StartTown();
        File.WriteAllText(SavePath("Reef/Autosaves"), "in the way of the folder");
        Time.NextDay();
        Pass();
        Game.Tap(Key.Enter);
        // That was on its way to something else: nobody has read the notice yet.
        Assert.Contains(Texts.Get("SaveFault_Failed"), ShownTexts);
        Game.Run(1);
        Game.Tap(Key.Enter);
        Assert.DoesNotContain(Texts.Get("SaveFault_Failed"), ShownTexts);
        Game.Run(200, 0.1f);
        WrackleSaveTask.FinishRunning();
        Assert.Equal(2, TakeLog().Length);
        Assert.DoesNotContain(Texts.Get("SaveFault_Failed"), ShownTexts);

        File.Delete(SavePath("Reef/Autosaves"));
        Game.Run(200, 0.1f);
        WrackleSaveTask.FinishRunning();
        Assert.True(File.Exists(SavePath("Reef/Autosaves/Mobile Resume.wv")));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_failed_save_says_that_the_last_one_is_kept_only_while_it_exists(bool isDeleted)
    {
        StartTown();
        File.WriteAllText(SavePath("Reef/Autosaves"), "in the way of the folder");
        if (isDeleted) File.Delete(SavePath("Reef/Reef.wv"));
        Time.NextDay();
        Pass();
        Assert.Contains(Texts.Get("SaveFault_Failed"), ShownTexts);
        Assert.Equal(!isDeleted, ShownTexts.Contains(Texts.Get("SaveFault_LastIsKept")));
        Assert.Single(TakeLog());
    }

    [Fact]
    public void A_damaged_save_of_the_moment_the_player_left_names_no_day()
    {
        StartTown();
        App.SetPaused(true);
        File.WriteAllText(SavePath("Reef/Autosaves/Mobile Resume.wv"), "no save");
        OpenProfile();
        var damaged = Profile.Runs.Single().Saves.Single(save => save.Problem != SaveProblem.None);
        Assert.DoesNotContain("day", Assets.Get<SaveDialogProperties>("remove_save").ReturnMessage(damaged));
        Assert.Single(TakeLog());
    }

    [Fact]
    public void An_achievement_that_found_no_room_on_the_disk_is_written_with_the_next_save()
    {
        StartTown();
        var path = Path.Combine(App.DataFolder, PlayerProfile.StatisticsFileName);
        File.Delete(path);
        Directory.CreateDirectory(path);
        Profile.UnlockAchievement(Assets.Get<AchievementBase>("budge_up"));
        Directory.Delete(path);
        SaveAs("Evening");
        Assert.True(PlayerStatistics.TryRead(new(path, true, File.ReadAllBytes(path)), out var written));
        Assert.Equal([AchievementId.Rescue_Drifter], written.Achievements.Unlocked);
        TakeLog();
    }

    [Fact]
    public void What_found_no_room_on_the_disk_is_written_when_the_game_ends()
    {
        StartTown();
        string[] files = [PlayerProfile.StatisticsFileName, Settings.FILENAME];
        string[] paths = [.. files.Select(file => Path.Combine(App.DataFolder, file))];
        foreach (var path in paths)
        {
            File.Delete(path);
            Directory.CreateDirectory(path);
        }
        Profile.Save();
        Assert.NotNull(Settings.Instance!.Save());
        foreach (var path in paths) Directory.Delete(path);
        App.Quit();
        App.TellQuit();
        Assert.All(paths, path => Assert.True(File.Exists(path)));
        TakeLog();
    }

    [Theory]
    [InlineData("Quit")]
    [InlineData("Main menu")]
    public void A_town_without_a_name_is_left_only_by_who_knows_that_it_is_lost(string way)
    {
        StartGame();
        GameManager.UIManager!.OpenGameMenu();
        Game.Run(0.5f);
        Game.Click(way);
        Assert.Contains(Texts.Get("SaveFault_Unnamed"), ShownTexts);
        Assert.DoesNotContain(Texts.Get("Dialog_Leave_Text"), ShownTexts);
        Assert.False(App.QuitRequested || LoadingScreen.IsLoading);
        Game.Click("Leave anyway");
        Assert.True(App.QuitRequested || LoadingScreen.IsLoading);
    }

    [Fact]
    public void A_second_game_on_the_same_folder_asks_before_anybody_plays()
    {
        using (var first = new FolderClaim(App.DataFolder))
        using (var second = new FolderClaim(App.DataFolder)) Assert.Equal((false, true), (first.IsTaken, second.IsTaken));
        using (var next = new FolderClaim(App.DataFolder)) Assert.False(next.IsTaken);

        App.IsDataFolderShared = true;
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Run(0.5f);
        Assert.Contains(Texts.Get("Dialog_SecondGame_Text"), ShownTexts);
        Game.Click("Play anyway");
        Assert.Equal((false, false), (App.IsDataFolderShared, App.QuitRequested));
    }

    [Fact]
    public void A_second_game_leaves_the_logs_of_the_first_and_of_the_game_before_it_alone()
    {
        var folder = Path.Combine(App.DataFolder, "logs");
        foreach (var (game, isSecond) in new[] { ("before", false), ("first", false), ("second", true) })
        {
            _ = new WrackleDesktop.CrashLog(folder, isSecond);
            Log.Info($"Went wrong: {game}");
        }
        Assert.Contains("before", File.ReadAllText(Path.Combine(folder, "wrackle-before.log")));
        Assert.Contains("first", File.ReadAllText(Path.Combine(folder, "wrackle.log")));
        Assert.Contains("second", File.ReadAllText(Log.FilePath!));
    }

    [Fact]
    public void The_title_says_that_the_town_where_Continue_leads_cannot_be_saved_by_itself()
    {
        StartTown();
        File.WriteAllText(SavePath("Reef/Autosaves"), "in the way of the folder");
        foreach (var isTold in new[] { true, false })
        {
            Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
            Game.Run(0.5f);
            Assert.Equal(isTold, ShownTexts.Contains($"“{Path.Combine("Saves", "Reef", "Autosaves")}”"));
            Assert.Equal(isTold, ShownTexts.Contains(Texts.Get("Dialog_AutosavingFails")));
            Assert.DoesNotContain(Texts.Get("Dialog_SavingFails"), ShownTexts);
            File.Delete(SavePath("Reef/Autosaves"));
        }
        Assert.False(Directory.Exists(SavePath("Reef/Autosaves")));
        TakeLog();
    }

    [Fact]
    public void The_title_says_at_once_that_nothing_can_be_saved()
    {
        File.WriteAllText(SaveFolders.Root, "in the way of the folder");
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Run(0.5f);
        Assert.Contains(Texts.Get("Dialog_SavingFails"), ShownTexts);
        Assert.Contains(Texts.Get("SaveFault_Failed"), ShownTexts);
        Assert.NotEmpty(TakeLog());

        File.Delete(SaveFolders.Root);
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Run(0.5f);
        Assert.True(PopUpDialog.CanPopup, ShownTexts);
        Assert.False(Directory.Exists(SaveFolders.Root));
    }

    [Theory]
    [InlineData("Saves")]
    [InlineData("Saves/Reef")]
    public void A_save_folder_whose_drive_is_gone_is_the_reason_told_with_a_failed_save_and_at_the_title(string folder)
    {
        if (OperatingSystem.IsWindows()) return;
        StartTown();
        var path = Path.Combine(App.DataFolder, folder);
        Directory.Delete(path, recursive: true);
        File.CreateSymbolicLink(path, "gone");
        Time.NextDay();
        Pass();
        Assert.Contains(Texts.Get("SaveFault_FolderMissing"), ShownTexts);

        // As after a crash.
        OpenProfile();
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Run(0.5f);
        Assert.Contains(Texts.Get("Dialog_LastUnsaved"), ShownTexts);
        Game.Click("OK");
        Game.Run(0.5f);
        Assert.Contains(Texts.Get("Dialog_UnreadableFolders"), ShownTexts);
        Game.Click("OK");
        Game.Run(0.5f);
        // Other towns can still be saved beside the one that is out of reach.
        Assert.Equal(folder == "Saves", ShownTexts.Contains(Texts.Get("Dialog_SavingFails")));
        Assert.Equal(folder == "Saves", ShownTexts.Contains(Texts.Get("SaveFault_FolderMissing")));
        TakeLog();
    }

    [Fact]
    public void A_name_that_another_running_game_took_meanwhile_is_refused()
    {
        StartGame();
        Directory.CreateDirectory(SavePath("Reef"));
        File.WriteAllText(SavePath("Reef/Reef.wv"), "the other game's");
        Assert.False(Run.SetCommunityName("reef"));
        Assert.Equal("the other game's", File.ReadAllText(SavePath("Reef/Reef.wv")));
    }

    [Theory]
    [InlineData("Saves")]
    [InlineData("Saves/Reef")]
    public void A_folder_that_the_player_keeps_elsewhere_and_links_to_is_no_fault(string folder)
    {
        if (OperatingSystem.IsWindows()) return;
        StartTown();
        SaveAs("Evening");
        var (path, aside) = (Path.Combine(App.DataFolder, folder), Path.Combine(App.DataFolder, "aside"));
        Directory.Move(path, aside);
        Directory.CreateSymbolicLink(path, aside);
        Assert.Empty(SaveFolders.FindUnreadable().Concat(SaveFolders.FindStrays()));
        Assert.Single(SaveFolders.OfAllTowns());
        TakeLog();
    }

    [Theory]
    [InlineData("Saves")]
    [InlineData("Saves/Reef/Autosaves")]
    [InlineData("Saves", "gone")]
    [InlineData("Saves/Reef", "gone")]
    public void The_title_names_a_folder_that_cannot_be_read_and_offers_its_saves_once_it_can(string folder, string? drive = null)
    {
        if (OperatingSystem.IsWindows()) return;
        StartTown();
        // Nobody can read a link to itself, whatever his rights.
        var (path, aside) = (Path.Combine(App.DataFolder, folder), Path.Combine(App.DataFolder, "aside"));
        if (Directory.Exists(path)) Directory.Move(path, aside);
        File.CreateSymbolicLink(path, drive ?? path);
        OpenProfile();
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Step(10);
        Assert.Contains($"“{folder}”", ShownTexts);
        Game.Run(0.5f);
        File.Delete(path);
        if (Directory.Exists(aside)) Directory.Move(aside, path);
        Game.Click("OK");
        Game.Run(0.5f);
        Assert.True(PopUpDialog.CanPopup);
        Assert.Contains(Scenes.FindAll<Button>(), button => button.Name == "Continue");
        TakeLog();
    }
}
