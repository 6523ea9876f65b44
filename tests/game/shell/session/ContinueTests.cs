using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Where Continue leads when saves are damaged or gone, and what it says first.</summary>
public sealed class ContinueTests : SaveTest
{
    static Button Button(string name) => Scenes.FindAll<Button>().Last(button => button.Name == name);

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
        Assert.Contains(newest.Path, ShownTexts);
        Game.Tap(Key.Escape);
        Assert.False(GameManager.UIManager!.IsPanelOpen(PanelID.GameMenu));
        Load(Button("MainMenu").Click);
        Load(Button("Continue").Click);
        Assert.Equal((SaveProblem.Damaged, "Where you left off"), (newest.FindProblem(), Run.LoadedSave!.Name));
    }

    [Theory]
    [InlineData(false, "Reef, “Night”: Damaged.")]
    [InlineData(true, "Reef, “Night”: Can't be read.")]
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

        // The damaged file gives way to a new one.
        Run.Save("Night", SaveType.Manual);
        Pass();
        Load(() => Profile.EndRun());
        Game.Run(0.5f);
        Assert.True(PopUpDialog.CanPopup, ShownTexts);
        TakeLog();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_title_says_that_the_newest_save_is_damaged_and_to_which_day_Continue_leads(bool isCut)
    {
        // The disk's times don't tell which save is the newest.
        Clock.WallTime = Clock.WallTime.AddYears(20);
        StartTown("Drift");
        StartTown("Reef");
        var night = SaveAs("Night");
        var bytes = File.ReadAllBytes(night.Path);
        bytes[^1] ^= 1;
        File.WriteAllBytes(night.Path, isCut ? bytes[..^1000] : bytes);
        Restart();
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Step(10);
        Assert.Contains("Reef, “Night”: Damaged.\n\n“Continue” leads back to Reef: day 1",
            Scenes.FindAll<Label>().Select(label => label.PlainText).Aggregate((all, text) => all + text));

        // Who starts the game with --continue reads it first.
        var agenda = new WrackleDesktop.Agenda(new() { Continue = true });
        Follow(agenda);
        Assert.False(LoadingScreen.IsLoading);
        Game.Click("OK");
        Load(() => Follow(agenda));
        Assert.Equal("Reef", Run.LoadedSave!.Name);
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
