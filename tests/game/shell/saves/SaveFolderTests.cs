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

    [LinuxFact]
    public void A_renamed_folder_is_the_towns_name_as_it_is_written()
    {
        StartTown("Reef");
        Load(() => Profile.EndRun());
        Directory.Move(SaveFolders.Of("Reef"), Path.Combine(SaveFolders.Root, "<b>Cliff"));
        OpenProfile();
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Press("Load");
        Assert.Equal("<b>Cliff", Scenes.FindAll<CommunitySavesOverviewSlot>().Single().GetInChildren<Label>()!.PlainText);
        OpenTown();
        Load(Card("Reef").Get<Button>()!.Click);
        Assert.Equal("bCliff", Community.PlayerCommunity!.Name);
    }
}
