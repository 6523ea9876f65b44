using System.Diagnostics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class BadDiskTests : SaveTest
{
    static string PathOf(string file) => Path.Combine(SaveFolders.Root, file);

    static string Shown => string.Join('\n', Scenes.FindAll<Label>().Select(label => label.Text));

    static Button Button(string name) => Scenes.FindAll<Button>().Last(button => button.Name == name);

    SaveInfo SaveAs(string name)
    {
        Run.Save(name, SaveType.Manual);
        Pass();
        return Run.MostRecentSave!;
    }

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
        File.Copy(PathOf("Reef/Reef.wv"), PathOf("Reef/Old.smi"));
        File.Copy(PathOf("Reef/Reef.wv"), PathOf("Reef/UPPER.WV"));
        File.Copy(PathOf("Reef/Reef.wv"), PathOf("Reef/Huge.wv"));
        using (var huge = File.OpenWrite(PathOf("Reef/Huge.wv"))) huge.SetLength(SaveFrame.LargestFile + 1);
        if (OperatingSystem.IsWindows()) File.WriteAllBytes(PathOf("Reef/Pipe.wv"), []);
        else Process.Start("mkfifo", [PathOf("Reef/Pipe.wv")]).WaitForExit();
        OpenProfile();
        Assert.Equal(["Huge Damaged", "Old None", "Pipe Damaged", "Reef None", "UPPER None"],
            Profile.Runs.Single().Saves.Select(save => $"{save.Name} {save.Problem}").Order());
        Profile.LoadFile(PathOf("Reef/Huge.wv"), result => Assert.False(result.Succes));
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
        File.WriteAllText(PathOf("Reef/Autosaves"), "in the way of the folder");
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
        File.WriteAllText(PathOf("Reef/Autosaves"), "in the way of the folder");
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
        Assert.Equal(hasPlayedOn, Shown.Contains($"what came after day {Run.LastKept!.DayAndHour} is lost"));
        Assert.Equal("Quick save", Run.SaveToContinue!.Name);
        Assert.Single(TakeLog());
    }

    [Fact]
    public void Who_leaves_while_only_the_autosaves_are_locked_finds_his_town_beside_them_and_his_own_saves_as_they_were()
    {
        StartTown();
        Run.QuickSave();
        Pass();
        var own = File.ReadAllBytes(PathOf("Reef/Quick save.wv"));
        Directory.CreateDirectory(PathOf("Reef/Autosaves"));
        if (!TryLock(PathOf("Reef/Autosaves"), true)) return;
        try
        {
            for (var times = 0; times < 2; times++)
            {
                App.SetPaused(true);
                App.SetPaused(false);
            }
            GameManager.QuitToDesktop();
        }
        finally { TryLock(PathOf("Reef/Autosaves"), false); }
        Assert.True(App.QuitRequested);
        Assert.Equal(["Reef/Quick save (2).wv", "Reef/Quick save.wv", "Reef/Reef.wv"], Files());
        Assert.Equal(own, File.ReadAllBytes(PathOf("Reef/Quick save.wv")));
        OpenProfile();
        Assert.Equal("Quick save (2)", Profile.Runs.Single().SaveToContinue!.Name);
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
        File.WriteAllText(PathOf("Reef/Autosaves"), "in the way of the folder");
        GameManager.QuitToDesktop();
        Assert.DoesNotContain("what came after day", Shown);
        Assert.Null(Run.LastKept);
        Assert.Single(TakeLog());
    }

    [Fact]
    public void Room_that_was_made_meanwhile_is_used_and_an_end_by_the_system_tells_that_nothing_was_saved()
    {
        StartTown();
        File.WriteAllText(PathOf("Reef/Autosaves"), "in the way of the folder");
        GameManager.QuitToDesktop();
        Assert.False(App.QuitRequested);
        App.Quit();
        App.TellQuit();
        Assert.True(Session.WasLeftUnsaved);

        File.Delete(PathOf("Reef/Autosaves"));
        GameManager.QuitToDesktop();
        Assert.True(File.Exists(PathOf("Reef/Autosaves/Mobile Resume.wv")));
        Assert.Equal(2, TakeLog().Length);
    }

    [Fact]
    public void Who_comes_back_from_making_room_has_his_town_saved_at_once()
    {
        StartTown();
        File.WriteAllText(PathOf("Reef/Autosaves"), "in the way of the folder");
        Time.NextDay();
        Pass();
        Assert.False(PopUpDialog.CanPopup);
        App.SetFocused(false);
        File.Delete(PathOf("Reef/Autosaves"));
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
        var autosaves = PathOf("Reef/Autosaves");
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
            Assert.Equal(told != "" && isFirst, Shown.Contains(Texts.Get("Dialog_LastUnsaved")));
            if (isFirst) Assert.Contains(told, Shown);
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
            File.WriteAllText(PathOf("Reef/Autosaves"), "in the way of the folder");
        }
        App.Quit();
        App.TellQuit();
        foreach (var isTold in new[] { isLost, false })
        {
            Restart();
            Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
            Game.Run(0.5f);
            Assert.Equal(isTold, Shown.Contains(Texts.Get("Dialog_LastUnsaved")));
            Assert.Equal(isTold, Shown.Contains(Texts.Get("LostPlay_DiskFull")));
        }
        TakeLog();
    }

    [Fact]
    public void A_town_whose_autosave_failed_is_saved_within_minutes_of_room_on_the_disk_and_told_of_it_once()
    {
        StartTown();
        File.WriteAllText(PathOf("Reef/Autosaves"), "in the way of the folder");
        Time.NextDay();
        Pass();
        Game.Tap(Key.Enter);
        // That was on its way to something else: nobody has read the notice yet.
        Assert.Contains(Texts.Get("SaveFault_Failed"), Shown);
        Game.Run(1);
        Game.Tap(Key.Enter);
        Assert.DoesNotContain(Texts.Get("SaveFault_Failed"), Shown);
        Game.Run(200, 0.1f);
        WrackleSaveTask.FinishRunning();
        Assert.Equal(2, TakeLog().Length);
        Assert.DoesNotContain(Texts.Get("SaveFault_Failed"), Shown);

        File.Delete(PathOf("Reef/Autosaves"));
        Game.Run(200, 0.1f);
        WrackleSaveTask.FinishRunning();
        Assert.True(File.Exists(PathOf("Reef/Autosaves/Mobile Resume.wv")));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_failed_save_says_that_the_last_one_is_kept_only_while_it_exists(bool isDeleted)
    {
        StartTown();
        File.WriteAllText(PathOf("Reef/Autosaves"), "in the way of the folder");
        if (isDeleted) File.Delete(PathOf("Reef/Reef.wv"));
        Time.NextDay();
        Pass();
        Assert.Contains(Texts.Get("SaveFault_Failed"), Shown);
        Assert.Equal(!isDeleted, Shown.Contains(Texts.Get("SaveFault_LastIsKept")));
        Assert.Single(TakeLog());
    }

    [Fact]
    public void A_damaged_save_of_the_moment_the_player_left_names_no_day()
    {
        StartTown();
        App.SetPaused(true);
        File.WriteAllText(PathOf("Reef/Autosaves/Mobile Resume.wv"), "no save");
        OpenProfile();
        var damaged = Profile.Runs.Single().Saves.Single(save => save.Problem != SaveProblem.None);
        Assert.DoesNotContain("day", Assets.Get<SaveDialogProperties>("remove_save").ReturnMessage(damaged));
        Assert.Single(TakeLog());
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
        Assert.Contains(Texts.Get("SaveFault_Unnamed"), Shown);
        Assert.DoesNotContain(Texts.Get("Dialog_Leave_Text"), Shown);
        Assert.False(App.QuitRequested || LoadingScreen.IsLoading);
        Game.Click("Leave anyway");
        Assert.True(App.QuitRequested || LoadingScreen.IsLoading);
    }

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

    [Fact]
    public void A_second_game_on_the_same_folder_asks_before_anybody_plays()
    {
        using (var first = new FolderClaim(App.DataFolder))
        using (var second = new FolderClaim(App.DataFolder)) Assert.Equal((false, true), (first.IsTaken, second.IsTaken));
        using (var next = new FolderClaim(App.DataFolder)) Assert.False(next.IsTaken);

        App.IsDataFolderShared = true;
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Run(0.5f);
        Assert.Contains(Texts.Get("Dialog_SecondGame_Text"), Shown);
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
        File.WriteAllText(PathOf("Reef/Autosaves"), "in the way of the folder");
        foreach (var isTold in new[] { true, false })
        {
            Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
            Game.Run(0.5f);
            Assert.Equal(isTold, Shown.Contains($"“{Path.Combine("Saves", "Reef", "Autosaves")}”"));
            Assert.Equal(isTold, Shown.Contains(Texts.Get("Dialog_AutosavingFails")));
            Assert.DoesNotContain(Texts.Get("Dialog_SavingFails"), Shown);
            File.Delete(PathOf("Reef/Autosaves"));
        }
        Assert.False(Directory.Exists(PathOf("Reef/Autosaves")));
        TakeLog();
    }

    [Fact]
    public void The_title_says_at_once_that_nothing_can_be_saved()
    {
        File.WriteAllText(SaveFolders.Root, "in the way of the folder");
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Run(0.5f);
        Assert.Contains(Texts.Get("Dialog_SavingFails"), Shown);
        Assert.Contains(Texts.Get("SaveFault_Failed"), Shown);
        Assert.NotEmpty(TakeLog());

        File.Delete(SaveFolders.Root);
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Run(0.5f);
        Assert.True(PopUpDialog.CanPopup, Shown);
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
        Assert.Contains(Texts.Get("SaveFault_FolderMissing"), Shown);

        // As after a crash.
        OpenProfile();
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Run(0.5f);
        Assert.Contains(Texts.Get("Dialog_LastUnsaved"), Shown);
        Game.Click("OK");
        Game.Run(0.5f);
        Assert.Contains(Texts.Get("Dialog_UnreadableFolders"), Shown);
        Game.Click("OK");
        Game.Run(0.5f);
        // Other towns can still be saved beside the one that is out of reach.
        Assert.Equal(folder == "Saves", Shown.Contains(Texts.Get("Dialog_SavingFails")));
        Assert.Equal(folder == "Saves", Shown.Contains(Texts.Get("SaveFault_FolderMissing")));
        TakeLog();
    }

    [Fact]
    public void A_name_that_another_running_game_took_meanwhile_is_refused()
    {
        StartGame();
        Directory.CreateDirectory(PathOf("Reef"));
        File.WriteAllText(PathOf("Reef/Reef.wv"), "the other game's");
        Assert.False(Run.SetCommunityName("reef"));
        Assert.Equal("the other game's", File.ReadAllText(PathOf("Reef/Reef.wv")));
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
        Assert.Contains(newest.Path, Shown);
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
        Assert.True(PopUpDialog.CanPopup, Shown);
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
            Assert.Contains($"Reef, “{save.Name}”: Damaged.", Shown);
            Assert.Equal(save == saves[^1], Shown.Contains("No save can be loaded"));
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
        Assert.Contains("Reef, “Night”: Damaged.\nReef, “Evening”: Damaged.", Shown);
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
        var path = PathOf($"Reef/{lost}.wv");
        File.WriteAllBytes(path, new byte[1000]);
        foreach (var isFirst in new[] { true, false })
        {
            // Copied by a program that synchronises folders.
            File.SetLastWriteTimeUtc(path, now.AddYears(isNewest ? -1 : 1).AddDays(isFirst ? 0 : 1));
            Restart();
            Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
            Game.Run(0.5f);
            Assert.Equal(isNewest && isFirst, Shown.Contains(Texts.Get("Dialog_NewestUnreadable")));
        }
        TakeLog();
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
        Assert.Contains($"“{folder}”", Shown);
        Game.Run(0.5f);
        File.Delete(path);
        if (Directory.Exists(aside)) Directory.Move(aside, path);
        Game.Click("OK");
        Game.Run(0.5f);
        Assert.True(PopUpDialog.CanPopup);
        Assert.Contains(Scenes.FindAll<Button>(), button => button.Name == "Continue");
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
        Assert.Contains("Reef, “Night”: Damaged.\n\n“Continue” leads back to Reef: day 1", Shown);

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
        File.Copy(PathOf("Reef/Autosaves/Autosave Day 2.wv"), PathOf("Reef/Copy.wv"));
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
        File.WriteAllBytes(PathOf("Reef/Fetched.wv"), new byte[1000]);
        File.SetLastWriteTimeUtc(PathOf("Reef/Fetched.wv"), Clock.WallTime.AddDays(1));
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
            File.Move(PathOf("Reef/Reef.wv"), PathOf("Reef.wv"));
            Directory.Delete(PathOf("Reef"), recursive: true);
        }
        else File.WriteAllBytes(night.Path, File.ReadAllBytes(night.Path)[..^1000]);
        OpenProfile();
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        var agenda = new WrackleDesktop.Agenda(new() { Continue = true });
        Follow(agenda);
        if (areOld) Scenes.FindFirst<SaveMigrationPanel>()!.Disable();
        else
        {
            Directory.Delete(PathOf("Reef"), recursive: true);
            Game.Click("OK");
            Follow(agenda);
            Assert.Contains(Texts.Get("Dialog_NothingSaved_Text"), Shown);
            Game.Run(0.5f);
            Game.Click("OK");
        }
        Follow(agenda);
        Assert.True(PopUpDialog.CanPopup, Shown);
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
