using System.Diagnostics;
using System.Reflection;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Disks that are full, locked or gone, and what the player is told of them.</summary>
public sealed class BadDiskTests : SaveTest
{
    /// <summary>A file whose disk answers nothing any more, not even how long it is.</summary>
    sealed class PulledOut : MemoryStream
    {
        public override long Length => throw new IOException();

        public override void Write(ReadOnlySpan<byte> bytes) => throw new IOException();
    }

    [LinuxFact]
    public void A_log_on_a_full_disk_is_dropped()
    {
        Log.WriteTo("/dev/full");
        Log.Info("no room for this");
        Assert.Null(Log.FilePath);
        Assert.Equal(FileFault.DiskFull, FileFaults.Of(Record.Exception(() => File.WriteAllText("/dev/full", "x"))));
    }

    [Fact]
    public void A_log_on_a_stick_that_was_pulled_out_is_dropped()
    {
        var log = typeof(Log).GetField("File", BindingFlags.Static | BindingFlags.NonPublic)!.GetValue(null);
        ((PerProcess<StreamWriter?>)log!).Value = new(new PulledOut()) { AutoFlush = true };
        Log.Info("nobody writes this down");
        Assert.Null(Log.FilePath);
    }

    [Fact]
    public void A_fault_in_every_frame_of_a_night_does_not_fill_the_disk()
    {
        var log = Path.Combine(App.DataFolder, "night.log");
        Log.WriteTo(log);
        for (var frame = 0; frame < 300; frame++) Log.Info(new('x', 100_000));
        Assert.InRange(new FileInfo(log).Length, 10_000_000, 25_000_000);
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
            Profile.Runs.Single().Saves.Select(save => $"{save.Name} {save.FindProblem()}").Order());
        Profile.LoadFile(SavePath("Reef/Huge.wv"), result => Assert.False(result.Succes));
        Assert.Equal(3, TakeLog().Length);
    }

    [Fact]
    public void A_town_whose_autosave_failed_is_saved_within_minutes_of_room_on_the_disk_and_told_of_it_once()
    {
        StartTown();
        File.WriteAllText(SavePath("Reef/Autosaves"), "in the way of the folder");
        Time.NextDay();
        Pass();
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
        Assert.True(File.Exists(SavePath("Reef/Autosaves/Where you left off.wv")));
    }

    [Fact]
    public void Achievements_that_found_no_room_on_the_disk_are_written_when_the_game_ends()
    {
        StartTown();
        var path = Path.Combine(App.DataFolder, PlayerProfile.StatisticsFileName);
        File.Delete(path);
        Directory.CreateDirectory(path);
        Profile.UnlockAchievement(Assets.Get<AchievementBase>("budge_up"));
        Directory.Delete(path);
        App.TellQuit();
        Assert.True(PlayerStatistics.TryRead(new(path, true, File.ReadAllBytes(path)), out var written));
        Assert.Equal([AchievementId.Rescue_Drifter], written.Achievements.Unlocked);
        TakeLog();
    }

    [LinuxTheory]
    [InlineData("Saves")]
    [InlineData("Saves/Reef")]
    public void A_folder_that_the_player_keeps_elsewhere_and_links_to_is_saved_to_until_its_drive_is_gone(string folder)
    {
        StartTown();
        var (path, aside) = (Path.Combine(App.DataFolder, folder), Path.Combine(App.DataFolder, "aside"));
        Directory.Move(path, aside);
        Directory.CreateSymbolicLink(path, aside);
        OpenProfile();
        Load(() => Profile.Runs.Single().Continue());
        Assert.Equal(SaveFault.None, Run.SaveBeforeSuspend());
        Directory.Delete(aside, recursive: true);
        Assert.Equal(SaveFault.FolderMissing, Run.SaveBeforeSuspend());
        TakeLog();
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

    [LinuxFact]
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
    public void A_name_that_another_running_game_took_meanwhile_is_refused()
    {
        StartGame();
        Directory.CreateDirectory(SavePath("Reef"));
        File.WriteAllText(SavePath("Reef/Reef.wv"), "the other game's");
        Assert.False(Run.SetCommunityName("reef"));
        Assert.Equal("the other game's", File.ReadAllText(SavePath("Reef/Reef.wv")));
        TakeLog();
    }
}
