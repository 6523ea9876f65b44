using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Saves that are copied, renamed, damaged or deleted outside the game.</summary>
public sealed class SaveFolderTests : SaveScreenTest
{
    [Fact]
    public void What_the_player_does_in_the_folder_of_saves_shows_when_he_is_back()
    {
        StartTown();
        Run.Save("First", SaveType.Manual);
        Pass();
        string In(string file) => Path.Combine(SaveFolders.Root, file);
        string[] Towns() => [.. Scenes.FindAll<CommunitySavesOverviewSlot>().Select(TextsOf).Order()];
        static string TextsOf(Component slot) => slot.GetInChildren<Label>()!.PlainText;
        void ComeBack()
        {
            App.SetFocused(false);
            App.SetFocused(true);
            Game.Step(2);
        }
        OpenMenu();
        Press("Load");
        Assert.Equal(["Reef"], Towns());
        Directory.CreateDirectory(In("Atoll/Autosaves"));
        File.Copy(In("Reef/Reef.wv"), In("Atoll/Here.wv"));
        ComeBack();
        Assert.Equal(["Atoll", "Reef"], Towns());

        // Copied over, the file is another save; a town without any goes.
        var atoll = Session.Runs.Single(run => run.CommunityName == "Atoll");
        File.Copy(In("Reef/First.wv"), In("Atoll/Here.wv"), overwrite: true);
        File.Move(In("Reef/First.wv"), In("Reef/Kept.wv"));
        ComeBack();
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
        Directory.Move(In("Reef"), In("../Reef"));
        ComeBack();
        Assert.Equal(["Atoll"], Towns());
        Directory.Move(In("../Reef"), In("Reef"));
        ComeBack();
        Assert.Equal(4, Run.Saves.Count);
        App.SetPaused(true);
        App.SetPaused(false);
        Assert.Equal(files, Files());

        Directory.Delete(In("Atoll"), recursive: true);
        ComeBack();
        Assert.Equal(["Reef"], Towns());
    }

    [Fact]
    public void The_list_of_a_running_town_follows_other_programs_while_it_is_open()
    {
        StartTown();
        OpenMenu();
        Press("Load");
        var (reef, atoll) = (Path.Combine(SaveFolders.Root, "Reef"), Path.Combine(SaveFolders.Root, "Atoll"));
        Directory.CreateDirectory(atoll);
        File.Copy(Path.Combine(reef, "Reef.wv"), Path.Combine(atoll, "Here.wv"));
        AssertListed(2);
        Directory.Delete(atoll, recursive: true);
        AssertListed(1);

        void AssertListed(int towns)
        {
            Game.Run(3);
            Assert.Equal(towns, Scenes.FindAll<CommunitySavesOverviewSlot>().Count());
        }
    }

    [Fact]
    public void A_save_that_is_moved_away_while_a_window_lists_it_goes_from_there_and_isnt_called_damaged()
    {
        StartTown();
        var (save, aside) = (SaveAs("Evening").Path, Path.Combine(App.DataFolder, "aside"));
        OpenSaveWindow();
        File.Move(save, aside);
        Game.Run(3);
        Assert.Equal("Reef", Assert.Single(Scenes.FindAll<SaveAsSlot>()).Save.Name);

        File.Move(aside, save);
        Press("Load");
        File.Move(save, aside);
        OpenTown();
        Assert.Equal("Reef", Assert.Single(Scenes.FindAll<CommunitySaveGroupOverviewSlot>()).Save.Name);
    }

    [Fact]
    public void Where_no_file_browser_opens_the_folder_of_saves_the_window_tells_its_path()
    {
        StartTown();
        Extensions.StartProgram.Value = _ => throw new System.ComponentModel.Win32Exception("No such file");
        OpenMenu();
        Press("Load");
        Press("Folder");
        Assert.Contains(Scenes.FindAll<Label>(), label => label.PlainText == Path.GetFullPath(SaveFolders.Root));
        Assert.Single(TakeLog());
    }

    [Fact]
    public void The_title_offers_saves_that_come_and_go_while_it_is_open()
    {
        StartTown();
        Time.NextDay();
        Run.Save("Evening", SaveType.Manual);
        Pass();
        var (root, aside) = (SaveFolders.Root, Path.Combine(App.DataFolder, "aside"));
        Directory.Move(root, aside);
        OpenProfile();
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        void AssertOffered(string? day)
        {
            Game.Run(3);
            var buttons = Scenes.FindAll<Button>().Where(button => button.Name is "Continue" or "Load");
            Assert.Equal(day is null ? 0 : 2, buttons.Count());
            if (day is not null) Assert.Contains(Scenes.FindAll<Label>(), label => label.Text.StartsWith($"Reef: day {day}"));
        }
        AssertOffered(null);
        Directory.CreateDirectory(Path.Combine(root, "Reef"));
        foreach (var (save, day) in new[] { ("Reef.wv", "1"), ("Evening.wv", "2") })
        {
            File.Copy(Path.Combine(aside, "Reef", save), Path.Combine(root, "Reef", save));
            AssertOffered(day);
        }
        File.Delete(Path.Combine(root, "Reef", "Evening.wv"));
        AssertOffered("1");
        Directory.Delete(root, recursive: true);
        AssertOffered(null);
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
        if (!isInTown) Load(() => Profile.EndRun());
        CommunitySaveGroupOverviewSlot Open()
        {
            if (isInTown) OpenMenu();
            else Game.Run(0.3f);
            Scenes.FindFirst<LoadWindow>()?.Disable();
            Press("Load");
            OpenTown();
            return Card("First");
        }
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
            var click = Open().Get<Button>()!.Click;
            File.WriteAllBytes(path, damaged);
            click();
            Game.Run(0.3f);
            Assert.True(PopUpDialog.CanPopup, "nobody is asked to leave the town for it");
            Assert.False(LoadingScreen.IsLoading);
            var card = Scenes.FindAll<CommunitySaveGroupOverviewSlot>().Single(slot => slot.Save.Path == path);
            Assert.NotEqual(SaveProblem.None, card.Save.Problem);
            File.WriteAllBytes(path, good);
        }

        var deleted = Open();
        File.Delete(path);
        deleted.Get<Button>()!.Click();
        Game.Run(0.3f);
        Assert.Contains(Scenes.FindAll<Label>(), label => label.PlainText.Contains("no longer in the save folder"));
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
        static void Damage(string name)
        {
            var path = SaveFolders.FileIn(SaveFolders.Of("Reef"), name, SaveType.Manual);
            var (bytes, writtenAt) = (File.ReadAllBytes(path), File.GetLastWriteTimeUtc(path));
            bytes[bytes.Length * 2 / 3] ^= 1;
            File.WriteAllBytes(path, bytes);
            // A failing disk doesn't touch the time.
            File.SetLastWriteTimeUtc(path, writtenAt);
        }
        static bool IsMarked(string name) =>
            Card(name).GetAllInChildren<Label>().Any(label => label.IsActiveAndEnabled && label.PlainText == "Damaged");

        Damage("First");
        OpenProfile();
        Load(() => Profile.Runs[0].Continue());
        var town = Community.PlayerCommunity;
        OpenMenu();
        Press("Load");
        OpenTown();
        Assert.Equal((true, false), (IsMarked("First"), IsMarked("Second")));
        Card("Second").Get<Button>()!.Click();
        Game.Run(0.3f);
        Damage("Second");
        Press("Ok");
        Assert.False(LoadingScreen.IsShown);
        Assert.True(IsMarked("Second"));
        Assert.Same(town, Community.PlayerCommunity);
        Assert.Equal(2, TakeLog().Length);
    }

    [Fact]
    public void A_renamed_folder_is_the_towns_name_as_it_is_written_and_thousands_of_saves_are_listed_as_they_are_seen()
    {
        StartTown("Reef");
        var (folder, save) = (Path.Combine(SaveFolders.Root, "<b>Cliff"), Run.Saves.Single().Path);
        Load(() => Profile.EndRun());
        Directory.Move(SaveFolders.Of("Reef"), folder);
        for (var copy = 0; copy < 2000; copy++)
            File.Copy(Path.Combine(folder, "Reef.wv"), Path.Combine(folder, $"Copy {copy}.wv"));
        OpenProfile();
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Press("Load");
        Assert.Equal("<b>Cliff", Scenes.FindAll<CommunitySavesOverviewSlot>().Single().GetInChildren<Label>()!.PlainText);
        Scenes.FindAll<CommunitySavesOverviewSlot>()[0].Get<Button>()!.Click();
        Game.Run(0.5f);
        Assert.InRange(Scenes.FindAll<CommunitySaveGroupOverviewSlot>().Count, 10, 60);
        var view = Scenes.FindAll<CommunitySaveGroupOverviewSlot>()[0].GetInParents<ScrollView>()!;
        while (Scenes.FindAll<CommunitySaveGroupOverviewSlot>().Count < 200)
        {
            view.NormalizedPosition = default;
            Game.Step();
        }
        Load(Scenes.FindAll<CommunitySaveGroupOverviewSlot>()[150].Get<Button>()!.Click);
        Assert.Equal("bCliff", Community.PlayerCommunity!.Name);
    }
}
