using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Saves that are copied, renamed, damaged or deleted outside the game.</summary>
public sealed class SaveFolderTests : SaveScreenTest
{
    [Fact]
    public void What_the_player_does_in_the_folder_of_saves_shows_when_a_list_of_them_opens()
    {
        StartTown();
        SaveAs("First");
        Directory.CreateDirectory(SavePath("Atoll"));
        File.Copy(SavePath("Reef/Reef.wv"), SavePath("Atoll/Here.wv"));
        File.Move(SavePath("Reef/First.wv"), SavePath("Reef/Kept.wv"));
        AssertListed("Atoll", "Reef");
        OpenSaveWindow();
        Assert.Equal(["Kept", "Reef"], Scenes.FindAll<SaveAsSlot>().Select(slot => slot.Save.Name).Order());
        Scenes.FindFirst<SaveAsWindow>()!.Disable();
        Directory.Delete(SavePath("Atoll"), recursive: true);
        AssertListed("Reef");

        void AssertListed(params string[] towns)
        {
            OpenMenu();
            Press("Load");
            Assert.Equal(towns, Scenes.FindAll<CommunitySavesOverviewSlot>()
                .Select(slot => slot.GetInChildren<Label>()!.PlainText).Order());
            Scenes.FindFirst<LoadWindow>()!.Disable();
        }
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
