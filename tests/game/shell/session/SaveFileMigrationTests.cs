using WrackleGame;

namespace Wrackle.Tests;

public class SaveFileMigrationTests : SaveTest
{
    static void Lay(string place, string town)
    {
        var facts = new SaveInfoMetaData(town, 3, 10, 2, Clock.WallTime, 0, default, 0);
        var name = Path.GetFileNameWithoutExtension(place);
        var metadata = new SaveMetaInfo(name, SaveType.Manual, facts).Serialize();
        SafeFile.Write(Path.Combine(SaveFolders.Root, place), SaveFrame.Pack(metadata, [1]));
    }

    [Fact]
    public void Old_saves_move_into_their_towns_folders_and_never_out_of_the_saves()
    {
        Assert.False(SaveFileMigration.ReturnRequiresMigration());
        Lay("One.wv", "Reef");
        Lay("Two.wv", "../../Reef");
        Lay("Three.wv", "..");
        Lay("Autosaves/Autosave Day 2.wv", "Reef");
        Lay("Reef/One.wv", "Reef");
        Assert.True(SaveFileMigration.ReturnRequiresMigration());
        Assert.Equal(4, SaveFileMigration.ReturnSaveRequiredMigrationAmount());

        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        var panel = Scenes.FindFirst<SaveMigrationPanel>()!;
        panel.Migrate();

        Assert.Equal("Found <b>4</b> saves that require migration.", panel.SceneObject.Find("Content/Found")!.Get<Label>()!.Text);
        Assert.Contains("<b>2/4</b>", panel.SceneObject.Find("Content/Moved")!.Get<Label>()!.Text);
        Assert.Equal(2, TakeLog().Length);
        Assert.Equal(["One.wv", "Reef/Autosaves/Autosave Day 2.wv", "Reef/One.wv", "Reef/Two.wv", "Three.wv"], Files());
        Assert.Equal(3, Assert.Single(Profile.Runs).Saves.Count);
        Assert.False(Directory.Exists(SaveFolders.OldAutosaves));
        Assert.False(SaveFileMigration.ReturnRequiresMigration());
    }

}
