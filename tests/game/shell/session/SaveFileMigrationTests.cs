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

    [Fact]
    public void A_save_that_a_player_puts_into_the_folder_of_saves_joins_the_town_that_it_names()
    {
        Lay("Reef/One.wv", "Reef");
        OpenProfile();
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Lay("One.wv", "Reef");
        Lay("From Anna.wv", "Shoal");
        Profile.FindSaves();
        Assert.Equal(["Reef/One (2).wv", "Reef/One.wv", "Shoal/From Anna.wv"], Files());
        Assert.Equal([2, 1], Profile.Runs.OrderBy(run => run.CommunityName).Select(run => run.Saves.Count));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Continue_leads_to_a_backup_that_was_laid_beside_the_towns_before_the_start(bool hasOtherTown)
    {
        Settings.Instance!.HasMigratedSaves = true;
        if (hasOtherTown) Lay("Reef/Reef.wv", "Reef");
        Clock.WallTime = Clock.WallTime.AddDays(1);
        Lay("Backup.wv", "Shoal");
        OpenProfile();
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Run(0.5f);
        Assert.Contains(Scenes.FindAll<Label>(), label => label.Text.StartsWith("Shoal: ", StringComparison.Ordinal));
        Assert.Contains(Scenes.FindAll<Button>(), button => button.Name == "Load");
    }

    [Theory]
    [InlineData("Damaged.wv", "Damaged.wv")]
    [InlineData("Autosaves/Damaged.wv", "Autosaves/Damaged.wv")]
    [InlineData("Saves/Shoal/Shoal.wv", "Saves/Shoal")]
    [InlineData("Reef/Shoal/Autosaves/Autosave Day 2.wv", "Reef/Shoal/Autosaves")]
    public void What_belongs_to_no_town_is_named_by_the_list_of_towns_or_without_one_by_the_title(string place, string named)
    {
        Settings.Instance!.HasMigratedSaves = true;
        Lay(place, "Shoal");
        if (place.Contains("Damaged")) File.WriteAllText(Path.Combine(SaveFolders.Root, place), "no save");
        var before = Files();
        foreach (var hasTown in new[] { false, true })
        {
            if (hasTown) Lay("Drift/Drift.wv", "Drift");
            OpenProfile();
            Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
            Game.Run(0.5f);
            Assert.Equal(hasTown, PopUpDialog.CanPopup);
            if (hasTown) Scenes.FindAll<Button>().Single(button => button.Name == "Load").Click();
            Game.Run(0.5f);
            Assert.Contains(Scenes.FindAll<Label>(), label => label.PlainText.Contains($"“Saves/{named}”"));
            if (hasTown) continue;
            // Once is enough, also for who starts the game to go on at once.
            Game.Click("OK");
            Scenes.FindFirst<MainMenu>()!.ContinueMostRecentSave();
            Assert.True(PopUpDialog.CanPopup);
        }
        Assert.Equal([.. before.Append("Drift/Drift.wv").Order(StringComparer.Ordinal)], Files());
        TakeLog();
    }
}
